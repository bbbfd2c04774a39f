using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Always crits on what does not move: bases, turrets and towers. No ship gets this buff at present.</summary>
public class BuffDehead : Buff
{
    static readonly string[] critUnitKeys = ["Base", "Turret", "Tower"];

    protected override void OnInit() => attackOnEffect = true;

    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource)
    {
        foreach (var key in critUnitKeys)
            if (pick.ownUnit.unitName.Contains(key)) aeInfo.fCritProb = 100;
    }
}

/// <summary>Some hits of the player's ship knock money loose. No ship gets this buff at present.</summary>
public class BuffGreed : Buff
{
    int money;
    float prob;

    protected override void OnInit()
    {
        attackOnEffect = true;
        money = (int)Attr("money");
        prob = Attr("prob");
    }

    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource)
    {
        if (!unitOn.isAlive || unitOn.playerId != 0) return;
        if (TavoRandom.ChooseInTwoWithPercent(prob)) KzBattle.LootMoney(money, pick.point, pick.ownUnit.boundRadius);
    }
}

/// <summary>The skill's part hits harder on a target with little hull left.</summary>
public class BuffAttackAddTHL : Buff
{
    float attackAddPercent, targetHpLessPerent;

    protected override void OnInit()
    {
        attackOnEffect = true;
        attackAddPercent = (int)Attr("attackAddPercent");
        targetHpLessPerent = Attr("targetHpLessPerent");
    }

    public override void OnAttackOn(TargetPick pick, Vector2 attackFromPos, AttackInfo orignInfo, AttackInfo aeInfo,
        IDamageSource damageSource)
    {
        var isWeak = targetHpLessPerent * pick.ownUnit.hp * 0.01f > pick.ownUnit.curHp;
        if (isWeak && IsFromOwnPart(orignInfo)) aeInfo.attack = (int)((attackAddPercent * 0.01f + 1) * orignInfo.attack);
    }
}
