using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// The ship's parts use more power than it has. Its weapons keep a quarter of their attack, and hull, shield and armour
/// drain down to a fifth: slowly for ten seconds, then three times as fast.
/// </summary>
public class BuffPowerSupplyOverload : Buff
{
    const float firstDrain = 0.5f, drainInterval = 0.1f, firstWarning = 1, warningInterval = 2, mildSeconds = 10;

    readonly float[] armorTimers = new float[3];
    float hpTimer, shHpTimer, msgTimer, timer;

    protected override void OnStart()
    {
        hpTimer = firstDrain;
        shHpTimer = firstDrain;
        msgTimer = firstWarning;
        timer = 0;
        Array.Fill(armorTimers, firstDrain);
    }

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo) =>
        buffedInfo.attack -= (int)MathF.Ceiling(orignInfo.attack * 0.75f);

    protected override void OnUpdate()
    {
        if ((msgTimer -= Clock.Delta) <= 0)
        {
            UnitPop.Bad(unitOn, "PowerSupplyOverLoad", height: 1, crit: true);
            msgTimer += warningInterval;
        }

        Drain(ref unitOn.curHp, unitOn.hp, true, ref hpTimer);
        var shield = unitOn.shield;
        if (shield != null) Drain(ref shield.curHp, shield.hp, shield.IsWork(), ref shHpTimer);
        var slot = 0;
        foreach (var armor in unitOn.armors)
        {
            if (armor != null) Drain(ref armor.curArmorHp, armor.armorHp, armor.IsWork(), ref armorTimers[slot]);
            slot++;
        }
        timer += Clock.Delta;
    }

    void Drain(ref int current, int max, bool works, ref float drainTimer)
    {
        drainTimer -= Clock.Delta;
        var floor = (int)MathF.Ceiling(max * 0.2f);
        if (!works || current <= floor || drainTimer > 0) return;
        var perSecond = max / (timer > mildSeconds ? 3 : 10);
        current = Math.Max(floor, current - (int)MathF.Ceiling(perSecond * drainInterval));
        drainTimer += drainInterval;
    }
}
