namespace Lampwarden.Game;

/// <summary>Mends "hpRecoverPercent" of the hull every second. No ship gets this buff at present.</summary>
public class BuffRestoreHp : TickingBuff
{
    int hpRecoverPercent;

    protected override void OnInit() => hpRecoverPercent = (int)Attr("hpRecoverPercent");
    protected override void OnTick() => Points.Refill(ref unitOn.curHp, unitOn.hp, hpRecoverPercent * unitOn.hp / 1000);
}

/// <summary>Mends "hpRecoverPercent" of the hull over the whole cast of its skill, which also ends it.</summary>
public class BuffBossRestoreHp : TickingBuff
{
    int perTick;

    protected override void OnInit() => perTick = (int)(Attr("hpRecoverPercent") * unitOn.hp / 100 / srcSkill.duration * tick);
    protected override void OnTick() => Points.Refill(ref unitOn.curHp, unitOn.hp, perTick);
}

/// <summary>Keeps a ship of a scripted battle whole. A blow that takes all of the hull at once still kills.</summary>
public class BuffTutorialHpLock : Buff
{
    public bool locked = true;

    protected override void OnInit() => locked = true;

    protected override void OnUpdate()
    {
        damageByEffect = true;
        if (locked) unitOn.curHp = unitOn.hp;
    }
}
