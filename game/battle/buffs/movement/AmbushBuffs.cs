using System.Numerics;

namespace Lampwarden.Game;

// Buffs that last until their unit joins the fight.

/// <summary>Makes its unit faster, with the sprint flames burning while the ship moves.</summary>
public class BuffRangerModule : StatBuff
{
    protected virtual bool IsSprinting => unitOn.mainFrame.speed > 0;

    protected override void Measure() => speed = (int)Attr("speedAdd");
    protected override void OnUpdate() => ShowFlames(IsSprinting);
    public override void OnFire() => unitOn.buffList.CancelBuff(this);

    protected override void OnCancel()
    {
        base.OnCancel();
        ShowFlames(false);
    }

    void ShowFlames(bool sprint)
    {
        const int mainFlames = 0;
        if (sprint) unitOn.mainFrame.flameCtrl.StartSprint(mainFlames, 0);
        else unitOn.mainFrame.flameCtrl.StopSprint(mainFlames);
    }
}

/// <summary>Makes its unit faster and harder to hit.</summary>
public class BuffRanger : BuffRangerModule
{
    protected override bool IsSprinting => true;

    protected override void Measure()
    {
        base.Measure();
        dodge = Attr("dodge");
    }
}

/// <summary>Makes the next shot a sure, heavy crit that flies twice as far.</summary>
public class BuffRogue : Buff
{
    protected override void OnInit() => attackOnEffect = true;

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo)
    {
        buffedInfo.fCritProb = 100;
        buffedInfo.bulletDistance *= 2;
        buffedInfo.critAttackAddPercent += 100;
    }

    // The buff ends with the hit, not at the order to fire: the gun has still to aim, and the shot to arrive. By now the hit has its
    // own copy of the numbers.
    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource) => unitOn.buffList.CancelBuff(this);
}

/// <summary>Marks a unit, without any effect of its own. No ship gets this buff at present.</summary>
public class BuffStealth : Buff;
