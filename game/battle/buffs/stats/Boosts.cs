namespace Lampwarden.Game;

/// <summary>No ship gets this buff at present.</summary>
public class BuffAttackUp : StatBuff
{
    protected override void Measure()
    {
        attackPercent = Attr("attackUpPercent");
        duration = Attr("attackUpDuration");
        goodText = TextShow("AttackUp");
    }
}

/// <summary>Given by the defence field, for as many seconds as the field stays once it has arrived.</summary>
public class BuffSpeedUp : StatBuff
{
    protected override void Measure()
    {
        speed = Points.PercentUp(Attr("speed"), MoveSpeed);
        duration = Attr("lifeTimeAfterArrive");
    }
}
