namespace Lampwarden.Game;

/// <summary>
/// What the environment does to ships. Such a skill is passive, so it acts the moment it is made. Any hit points that
/// it takes come straight off the hull, past shields and armour.
/// </summary>
public abstract class SkillEvent : Skill
{
    /// <summary>Makes the skill, which starts it; null when the table of skills has no such row.</summary>
    public static Skill Create(string name, Unit caster, Part part) =>
        SkillFactory.Create(new SkillInfo(name, new VirtualPartProperty(1, 0), 0, 0, -1, ""), caster, part, true);

    protected override void OnNew() => mode = SkillMode.Passive;

    /// <summary>This many hundredths of the unit's hit points, each rounded down.</summary>
    protected static int Hundredths(Unit unit, int count) => unit.hp / 100 * count;
}

/// <summary>Touches every unit that enters the battle from now on, or only those of one hull.</summary>
public abstract class SkillEventWatcher(DefenceType? hull = null) : SkillEvent
{
    protected abstract void Touch(Unit unit, int lane);

    protected override void OnStartCast()
    {
        KzBattle.onUnitCreatedPlayer0 += OnUnitCreated;
        KzBattle.onUnitCreatedEnemy1 += OnUnitCreated;
    }

    protected override void OnEndCast()
    {
        KzBattle.onUnitCreatedPlayer0 -= OnUnitCreated;
        KzBattle.onUnitCreatedEnemy1 -= OnUnitCreated;
    }

    void OnUnitCreated(Unit unit, int lane)
    {
        if (hull == null || unit.defenceType == hull) Touch(unit, lane);
    }
}

/// <summary>Gives a buff to every unit that it touches.</summary>
public abstract class SkillEventBuffing<TBuff>(string buffName, DefenceType? hull = null) : SkillEventWatcher(hull) where TBuff : Buff, new()
{
    protected override void Touch(Unit unit, int lane) => Buff.CreateAndAdd<TBuff>(unit, this, buffName);
}

[GivesBuffs(typeof(BuffEventSpeedUp))]
public class SkillEventDistortion() : SkillEventBuffing<BuffEventSpeedUp>("EventDistortion");

[GivesBuffs(typeof(BuffEventSpeedDown))]
public class SkillEventDust() : SkillEventBuffing<BuffEventSpeedDown>("EventSpeedDown");

public class SkillEventMagnetic() : SkillEventBuffing<BuffEventAttackDown>("EventMagnetic");
public class SkillEventNeutron() : SkillEventBuffing<BuffEventDefenceDown>("EventNeutron");
public class SkillEventEle() : SkillEventBuffing<BuffEventDefenceDown>("EventEle", DefenceType.Middle);
public class SkillEventProton() : SkillEventBuffing<BuffEventDefenceDown>("EventProton", DefenceType.Heavy);
public class SkillEventOmega() : SkillEventBuffing<BuffEventDamageDPC>("EventOmega");
public class SkillEventX() : SkillEventBuffing<BuffEventDamageDPC>("EventX", DefenceType.Middle);
public class SkillEventGamma() : SkillEventBuffing<BuffEventDamageDPC>("EventGamma", DefenceType.Heavy);

public class SkillEventRay : SkillEventWatcher
{
    protected override void Touch(Unit unit, int lane) => unit.curHp -= Hundredths(unit, 60);
}

public abstract class SkillEventWind(DefenceType hull) : SkillEventWatcher(hull)
{
    protected override void Touch(Unit unit, int lane) => unit.curHp -= (int)(unit.hp * 0.01f * 60);
}

public class SkillEventWind0() : SkillEventWind(DefenceType.Light);
public class SkillEventWind1() : SkillEventWind(DefenceType.Middle);
public class SkillEventWind2() : SkillEventWind(DefenceType.Heavy);

/// <summary>A current that runs up the left lane and down the right one.</summary>
[GivesBuffs(typeof(BuffEventSpeedUp), typeof(BuffEventSpeedDown))]
public class SkillEventStar : SkillEventWatcher
{
    protected override void Touch(Unit unit, int lane)
    {
        var (withCurrent, againstIt) = unit.playerId == 0 ? (0, 2) : (2, 0);
        if (lane == withCurrent) Buff.CreateAndAdd<BuffEventSpeedUp>(unit, this, "EventStarSpeedUp");
        else if (lane == againstIt) Buff.CreateAndAdd<BuffEventSpeedDown>(unit, this, "EventStarSpeedDown");
    }
}

/// <summary>Slows the player's ships.</summary>
[GivesBuffs(typeof(BuffEventLeave))]
public class SkillEventLeave : SkillEventWatcher
{
    protected override void Touch(Unit unit, int lane)
    {
        if (unit.playerId == 0) Buff.CreateAndAdd<BuffEventLeave>(unit, this, "EventLeave");
    }
}

/// <summary>Speeds the player's ships up and slows the pirates'.</summary>
[GivesBuffs(typeof(BuffEventSpeedUp), typeof(BuffEventPirate))]
public class SkillEventPirate : SkillEventWatcher
{
    protected override void Touch(Unit unit, int lane)
    {
        if (unit.playerId == 0) Buff.CreateAndAdd<BuffEventSpeedUp>(unit, this, "EventSpeedUp");
        else Buff.CreateAndAdd<BuffEventPirate>(unit, this, "EventPirate");
    }
}

/// <summary>Hurts all units that are in the lanes now.</summary>
public abstract class SkillEventStrike : SkillEvent
{
    protected abstract int Loss(Unit unit);

    protected override void OnStartCast()
    {
        foreach (var ai in KzBattle.chlUnits.SelectMany(side => side).SelectMany(lane => lane)) ai.unit.curHp -= Loss(ai.unit);
    }
}

public class SkillEventPulse : SkillEventStrike
{
    protected override int Loss(Unit unit) => !Common.isInBattle ? 0 : unit.playerId == 0 ? Hundredths(unit, 25) : unit.hp / 4;
}

public class SkillEventSuperStar : SkillEventStrike
{
    protected override int Loss(Unit unit) => unit.defenceType == DefenceType.Building ? 0 : Hundredths(unit, 99);
}
