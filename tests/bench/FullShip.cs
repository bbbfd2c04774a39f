using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Bench;

/// <summary>The largest flagship: every slot filled, affixes, set, stat points and forty talents.</summary>
static class FullShip
{
    public static AssembleUnit Make()
    {
        var player = new PlayerData { faction = 1, parts = new(), prefabUnits = new() };
        var ship = new SceneObject("Ship").Add<PrefabUnit>();
        ship.Init(player, "Human_S0600", 60, 15, false, UnitHideFlag.Normal);
        foreach (var type in new[] { CharType.HpAddPercent, CharType.WeaponAttackAddPercent, CharType.ShieldHpAddPercent, CharType.SkillLevelAdd })
            for (var i = 0; i < 10; i++)
                player.globalChars.commonChars.Add(new Characteristic(TalentTechCharProvider.inst, type, 1, CharScope.Global, "Tech", -1, ""));
        return ship;
    }

    /// <summary>Reads what battles and screens ask of a ship again and again.</summary>
    public static float Read(AssembleUnit ship)
    {
        var sum = 0f;
        foreach (var part in ship.allParts)
        {
            sum += part.genericLevel + part.charList.GetCharGainInt(CharType.HpAdd) + part.charList.GetCharGainFloat(CharType.HpAddPercent);
            if (part.partImp is Weapon weapon)
                sum += weapon.weaponInfo.attackAttr.total + weapon.weaponInfo.fireRateAttr.total + weapon.attackInfo.attack;
        }
        return sum + ship.mainInfo.hp.total + ship.engineInfo.moveSpeed.total + ship.shieldInfo.shieldHp.total;
    }
}
