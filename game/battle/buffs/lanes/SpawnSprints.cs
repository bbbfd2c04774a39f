using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Extra speed that takes a new ship to the front and fades on the way.</summary>
public abstract class SpawnSprint : Buff
{
    int speed;
    protected float timer;

    protected void SetSpeed(float extra)
    {
        unitOn.engine.moveSpeedBuffAdd += (int)extra - speed;
        speed = (int)extra;
    }

    /// <summary>How much of the extra speed is left: 1 for the first third of the time, then falling to 0.</summary>
    protected float Strength(float seconds) => Maths.Clamp01(timer / seconds * 1.5f);

    protected override void OnCancel() => SetSpeed(0);

    // A sprint that never started is not cancelled, but may have given its speed already.
    protected override void OnFree() => SetSpeed(0);
}

/// <summary>The sprint of a lane battle: a share of the ship's own speed. It ends when the fight begins.</summary>
public class BuffKzBattleSpeedUp : SpawnSprint
{
    protected virtual float Seconds => 5;
    protected virtual float Factor => unitOn.playerId == 0 ? 1 : 0.5f;

    protected override void OnInit()
    {
        duration = timer = Seconds;
        SetSpeed(Factor * unitOn.engine.moveSpeed);
    }

    protected override void OnUpdate()
    {
        SetSpeed(Factor * unitOn.engine.moveSpeed * Strength(duration));
        timer -= Clock.Delta;
    }

    public override void OnFire() => unitOn.buffList.CancelBuff(this);

    public override void OnSkillCast(Skill skill)
    {
        if (skill.mode == SkillMode.TriggerCast) unitOn.buffList.CancelBuff(this);
    }
}

/// <summary>The sprint of the largest ships in a lane battle.</summary>
public class BuffKzBattleSpeedUp2 : BuffKzBattleSpeedUp
{
    protected override float Seconds => 7.5f;
    protected override float Factor => 2 * base.Factor;
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffKzBattleSimpleSpeedUp : BuffKzBattleSpeedUp
{
    protected override float Factor => 1.25f;
}

/// <summary>The sprint of a breakthrough: it falls from one fixed amount to another, which stays.</summary>
public abstract class SimpleMissionSprint(int first, int last) : SpawnSprint
{
    const float seconds = 3;

    /// <summary>How much of the fall is behind it, from 0 to 1.</summary>
    protected virtual float Progress => 1 - Strength(seconds);

    protected override void OnInit() => duration = 9999;

    protected override void OnStart()
    {
        timer = seconds;
        SetSpeed(first);
    }

    protected override void OnUpdate()
    {
        SetSpeed(Maths.Lerp(first, last, Progress));
        timer -= Clock.Delta;
    }
}

public class BuffKzBattleSimpleSpeedUpEnemy() : SimpleMissionSprint(230, 30);

public class BuffKzBattleSimpleSpeedUpOurs() : SimpleMissionSprint(600, 0);

/// <summary>The flagship slows down with the distance that it has flown, not with time.</summary>
public class BuffKzBattleSimpleSpeedUpSuper() : SimpleMissionSprint(430, 30)
{
    const float createLine = KzConst.battleSimpleMainUnitCreatePosY, startLine = KzConst.battleSimpleMainUnitStartPosY;

    protected override float Progress => (unitOn.position.Y - createLine) / (startLine - createLine);

    protected override void OnUpdate()
    {
        if (unitOn.position.Y < startLine) base.OnUpdate();
    }
}
