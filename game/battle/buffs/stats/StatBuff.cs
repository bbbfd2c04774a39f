namespace Lampwarden.Game;

/// <summary>
/// A buff that changes numbers of its unit. A kind only measures its amounts, once; they are added at the start and exactly
/// those are taken back at the end, whatever became of the unit's own numbers meanwhile. A loss is a negative amount.
/// </summary>
public abstract class StatBuff : Buff
{
    /// <summary>
    /// What the buff adds to attacks, in percent of the weapons' plain attack, so several buffs add up instead of multiplying.
    /// </summary>
    protected float attackPercent;
    protected int speed, defence, shieldDefence;
    protected float dodge;

    /// <summary>Keys of the battle's texts; one of them rises over the unit at the start.</summary>
    protected string goodText, badText;

    protected int MoveSpeed => unitOn.engine.moveSpeed;
    protected int ShieldDefence => unitOn.shield != null ? unitOn.shield.defence : 0;

    /// <summary>Sets the amounts, the duration and the text.</summary>
    protected abstract void Measure();

    protected sealed override void OnInit()
    {
        attackPercent = 0;
        speed = 0;
        defence = 0;
        shieldDefence = 0;
        dodge = 0;
        duration = 0;
        goodText = badText = null;
        Measure();
    }

    protected override void OnStart()
    {
        Apply(+1);
        if (goodText != null) UnitPop.Good(unitOn, goodText);
        if (badText != null) UnitPop.Bad(unitOn, badText);
    }

    protected override void OnCancel() => Apply(-1);

    protected virtual void Apply(int sign)
    {
        unitOn.engine.moveSpeedBuffAdd += sign * speed;
        unitOn.defenceBuffAdd += sign * defence;
        unitOn.dodgeBuffAdd += sign * dodge;
        if (unitOn.shield != null) unitOn.shield.defenceBuffAdd += sign * shieldDefence;
    }

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo) =>
        buffedInfo.attack += Math.Sign(attackPercent) * Points.PercentUp(Math.Abs(attackPercent), orignInfo.attack);

    /// <summary>The text that the skill's table asks for.</summary>
    protected string TextShow(string usual) => srcSkill?.attr.info.GetStr("textShow", usual) ?? usual;
}
