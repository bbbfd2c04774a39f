using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The ships as they leave the yard are what their rows in the rules say.</summary>
public class RosterTests
{
    public RosterTests() => Tables.Load();

    static T With<T>(string name, int level, Func<SimpleUnit, T> look)
    {
        var owner = new PlayerData { faction = name.StartsWith("Alien") ? 2 : 1 };
        var unit = UnitManager.CreateSimpleUnitNoReg(owner, name, level, 0, UnitHideFlag.Normal);
        var seen = look(unit);
        unit.Free();
        return seen;
    }

    static float Planned(string row, string value) =>
        float.Parse(Resources.Load<XmlNode>("Rules/Units").Children.First(unit => unit.Find("name")?.Text == row).Find(value).Text);

    [Theory]
    [InlineData("Human_Fighter", 1, "Fighter", 1, 0)]
    [InlineData("Human_Fighter", 11, "Fighter", 2, 0)]      // a tenth more with each level
    [InlineData("Human_Tank_Elite", 1, "Tank", 3, 0)]
    [InlineData("Alien_Tank", 1, "Tank", 0.8f, 0.15f)]      // the Thren have a part of it as a shield
    [InlineData("Human_Base", 1, "Human_Base", 1, 0)]
    public void Hulls_follow_from_their_rows(string name, int level, string row, float hullShare, float shieldShare)
    {
        const float roundedToTens = 5.1f;
        var (hull, shield) = With(name, level, unit => (unit.hp, unit.shieldInfo.shieldHp.total));
        Assert.Equal(Planned(row, "hp") * hullShare, hull, roundedToTens);
        Assert.Equal(Planned(row, "hp") * shieldShare, shield, roundedToTens);
    }

    // Barrels are counted on the model, so a new picture may change a ship's strength.
    [Theory]
    [InlineData("Human_Fighter", "Fighter", 1)]
    [InlineData("Human_Frigate", "Frigate", 2)]
    [InlineData("Human_Cruiser", "Cruiser", 2)]
    [InlineData("Human_Shootgun", "Shootgun", 8)]
    [InlineData("Human_Fortress", "Fortress", 6)]
    [InlineData("Human_Carry", "Carry", 1)]
    [InlineData("Human_Flash_Elite", "Flash", 2)]           // one barrel, twice the attack
    [InlineData("Human_Boss3", "Human_Boss3", 3)]
    [InlineData("Human_Boss5", "Human_Boss5", 4)]
    [InlineData("Human_TurretMissile", "TurretMissile", 2)]
    public void Guns_have_the_barrels_that_battles_were_balanced_with(string name, string row, int barrels) =>
        Assert.Equal(Planned(row, "attack") * Planned(row, "fireRate") * barrels, DamageASecond(name), 0.1f);

    [Fact]
    public void A_boss_pays_for_its_skill_with_a_fifth_of_its_fire() =>
        Assert.Equal(0.8f * DamageASecond("Alien_Boss_Shootgun_T"), DamageASecond("Alien_Boss_Shootgun"), 0.1f);

    static float DamageASecond(string name) =>
        With(name, 1, unit => unit.weapon.attackInfo.attack * unit.weapon.attackCount * unit.weapon.weaponInfo.fireRateAttr.total);
}
