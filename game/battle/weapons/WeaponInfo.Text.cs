namespace Lampwarden.Game;

public partial class WeaponInfo
{
    /// <summary>The lines of the weapon's panel.</summary>
    public void ToInfoText(Weapon weapon, PartShowContentCollector pi, bool showFireDistance)
    {
        pi.Add(new PartAttributeTextDamageType(damageType));
        antiListInfo.ToInfoText(pi);
        pi.AddMainAttr(new PartAttributeIntShow("DPS", dps, 0));
        pi.AddMainAttr(new PartAttributeIntShow("DPH", dph, attackAttr.char_ + attackAttr.sp));
        pi.Add(attackAttr);
        if (weapon.attackMode == AttackMode.Normal)
            pi.Add(new PartAttributeFloatWrapValue("AttackModeDesc" + attackModeDesc, fireRateAttr, "CountPerSecond"));
        else if (weapon.attackMode == AttackMode.Cooldown)
            pi.Add(new PartAttributeFloatWrapValue("AttackModeDescCooldown", cooldownAttr, "SecondShort"));
        else if (damageMode == DamageMode.DPC)
            pi.Add(new PartAttributeFloatWrapTwoValue("AttackModeDescDPC", durationAttr, cooldownAttr, "SecondShort"));
        if (weapon.attackCount > 1) pi.Add(new PartAttributeIntShow("AttackCount", weapon.attackCount, weapon.attackCountChar));
        foreach (var line in RatingLines()) pi.Add(line);
        if (showFireDistance) pi.Add(FireDistance);
        foreach (var ignore in new[] { armorIgnore, shieldIgnore, dodgeIgnore, armorDeflectionIgnore, shieldAbsorptivityIgnore })
            if (ignore.value) pi.Add(ignore);
    }

    public string ToFireDistanceText() => FireDistance.ToTextString();
    PartAttributeIntShow FireDistance => new("FireDistance", (int)fireDistance, 0);
}
