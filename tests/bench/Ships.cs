using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Bench;

/// <summary>The numbers of the largest flagship: every slot filled, affixes, set, stat points and forty talents.</summary>
static class Ships
{
    public static void Run()
    {
        Registry.Add(typeof(TavoBehaviour).Assembly);
        Registry.Add(typeof(Part).Assembly);
        if (!Common.InitConfigNow()) throw new InvalidOperationException("The tables do not load.");
        var player = new PlayerData { faction = 1, parts = new(), prefabUnits = new() };
        var ship = new SceneObject("Ship").Add<PrefabUnit>();
        ship.Init(player, "Human_S0600", 60, 15, false, UnitHideFlag.Normal);
        foreach (var type in new[] { CharType.HpAddPercent, CharType.WeaponAttackAddPercent, CharType.ShieldHpAddPercent, CharType.SkillLevelAdd })
            for (var i = 0; i < 10; i++)
                player.globalChars.commonChars.Add(new Characteristic(TalentTechCharProvider.inst, type, 1, CharScope.Global, "Tech", -1, ""));

        Goals.Report($"a ship of {ship.allParts.Length} parts computed anew", Bench.Time(ship.Recalc), 0.5, " ms");
        Goals.Report("  bytes for reading all its numbers", Bench.Garbage(() => Read(ship)), 0);
        ship.Object.Destroy();
    }

    static float sum;

    static void Read(AssembleUnit ship)
    {
        foreach (var part in ship.allParts)
        {
            sum += part.genericLevel + part.charList.GetCharGainInt(CharType.HpAdd) + part.charList.GetCharGainFloat(CharType.HpAddPercent);
            if (part.partImp is Weapon weapon)
                sum += weapon.weaponInfo.attackAttr.total + weapon.weaponInfo.fireRateAttr.total + weapon.attackInfo.attack;
        }
        sum += ship.mainInfo.hp.total + ship.engineInfo.moveSpeed.total + ship.shieldInfo.shieldHp.total;
    }
}
