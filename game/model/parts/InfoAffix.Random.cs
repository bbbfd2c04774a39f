using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class InfoAffix
{
    // The affixes to draw from. Every draw fills the list anew, so two draws must not overlap.
    static readonly TavoWeightEvent<InfoAffix> __we = new();

    /// <summary>Draws an affix that fits a living part and that it does not have yet; null when there is none.</summary>
    public static InfoAffix Random(Part part, Category cate)
    {
        __we.Clear();
        var kinds = _GetEnableFlag(part);
        foreach (var affix in _list)
        {
            if (affix.ilvl > part.ilvl) break;
            if (!affix.active || affix.cate != cate || part.dataPart.HasAffix(affix.id) || part.dataPart.HasAffixGroup(affix.id)) continue;

            var weight = affix.weight;
            if ((kinds & affix.enableFlag) == 0)
            {
                if ((kinds & affix.enableHalfFlag) == 0) continue;
                weight *= ConfigPartRandom._.AffixRandom.weightReduceH;
            }
            if (Fits(affix, part)) __we.AddEvent(affix, weight * affix.Reduction(part.quality));
        }
        return __we.Get();
    }

    // Better parts rarely get poor affixes.
    float Reduction(int partQuality) => (partQuality - quality) switch
    {
        2 => ConfigPartRandom._.AffixRandom.weightReduceD2,
        1 => ConfigPartRandom._.AffixRandom.weightReduceD1,
        _ => 1,
    };

    /// <summary>
    /// The affixes that such a part can get, whatever its item level, with their weights. How a weapon fires is not known, so all ways
    /// count.
    /// </summary>
    public static List<(InfoAffix Affix, float Weight)> Of(DataPart part)
    {
        var kinds = _GetEnableFlag(part);
        return [.. _list.Where(affix => affix.active && (kinds & affix.enableFlag) != 0)
            .Select(affix => (affix, affix.weight * affix.Reduction(part.quality)))];
    }

    internal static bool Fits(InfoAffix affix, Part part) => affix.type == Type.Skill
        ? part.skillInfoList.CanAdd(affix.skillName, affix.quality)
        : Fits(affix.charType1, affix.scope1, part) && Fits(affix.charType2, affix.scope2, part);

    static bool Fits(CharType type, CharScope scope, Part part) =>
        type == CharType.None || scope != CharScope.Self || CharAppliable.ApplyCheck(part, type, "");

    // The kinds of a living part. A weapon's come from how it really fires and what it really shoots.
    static int _GetEnableFlag(Part part)
    {
        switch (part.partType)
        {
            case PartType.MainFrame: return enableMainFrame;
            case PartType.ShieldGen: return enableShieldGen;
            case PartType.Armor: return enableArmor;
        }
        if (part.partSub == PartSub.ModuleSkill) return enableModuleSkill;
        if (part.partSub == PartSub.ModuleNormal) return enableModuleNormal;
        if (part.partImp is not Weapon weapon) return 0;

        var kinds = part.partSub switch { PartSub.WeaponHeavy => enableWeaponHeavy, PartSub.WeaponLight => enableWeaponLight, _ => 0 };
        kinds |= weapon.weaponInfo.attackModeDesc switch
        {
            AttackModeDesc.Fast => enableWeaponAttackModeFast,
            AttackModeDesc.Normal => enableWeaponAttackModeNormal,
            AttackModeDesc.Slow => enableWeaponAttackModeSlow,
            AttackModeDesc.DPC => enableWeaponAttackModeDPC,
            AttackModeDesc.Cooldown => enableWeaponAttackModeCooldown,
            _ => 0,
        };
        if (weapon.bulletType == "" || InfoBullet.Get(weapon.bulletType) is not { } bullet) return kinds;
        const int damageKinds = enableWeaponKinetic | enableWeaponEnergy | enableWeaponExplosive | enableWeaponParticle | enableWeaponQuantum;
        return kinds | (int)bullet.param.GetEnumCombin("damageType", DamageType.Normal) & damageKinds;
    }
}
