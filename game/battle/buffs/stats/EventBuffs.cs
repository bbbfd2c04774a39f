namespace Lampwarden.Game;

// What the weather and the story of a mission do to the ships in it, for their whole lives.

public class BuffEventAttackDown : StatBuff
{
    protected override void Measure() => attackPercent = -50;
}

public class BuffEventDefenceDown : StatBuff
{
    protected override void Measure() => defence = -(int)(unitOn.defence * 0.75f);
}

/// <summary>No ship gets this buff at present.</summary>
public class BuffEventDefenceUp : StatBuff
{
    protected override void Measure() => defence = 2 * unitOn.defence;
}

public class BuffEventSpeedUp : StatBuff
{
    protected override void Measure() => speed = MoveSpeed * (int)Attr("speedUpPercent") / 100;
}

public class BuffEventSpeedDown : StatBuff
{
    protected override void Measure() => speed = -(MoveSpeed * (int)Attr("speedDownPercent") / 100);
}

/// <summary>The player's ships are heavy with people.</summary>
public class BuffEventLeave : BuffEventSpeedDown
{
    protected override void Measure()
    {
        base.Measure();
        duration = 999;
    }
}

/// <summary>The raiders are heavy with loot.</summary>
public class BuffEventPirate : BuffEventLeave;

/// <summary>Burns three percent of the hull a second.</summary>
public class BuffEventDamageDPC : TickingBuff
{
    protected override void OnTick() => unitOn.curHp -= 3 * (unitOn.hp / 100) / 10;
}
