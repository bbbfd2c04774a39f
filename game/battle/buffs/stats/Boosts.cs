namespace Lampwarden.Game;

public class BuffAttackUp : StatBuff
{
    protected override void Measure()
    {
        attackPercent = Attr("attackUpPercent");
        duration = Attr("attackUpDuration");
        goodText = TextShow("AttackUp");
    }
}

/// <summary>Given by the defence field, for as long as that stays.</summary>
public class BuffSpeedUp : StatBuff
{
    protected override void Measure()
    {
        speed = Points.PercentUp(Attr("speed"), MoveSpeed);
        duration = Attr("lifeTimeAfterArrive");
    }
}
