using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The ships as they leave the yard: numbers that battles were balanced with.</summary>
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

    [Theory]
    [InlineData("Human_Fighter", 1, 310, 10, 130, 0)]
    [InlineData("Human_Fighter", 11, 620, 20, 130, 0)]          // a tenth more with each level
    [InlineData("Human_Carrier", 1, 1050, 40, 45, 340)]
    [InlineData("Human_Tank_Elite", 1, 5940, 40, 50, 0)]        // three times the hull
    [InlineData("Alien_Tank", 1, 1580, 40, 55, 300)]            // four fifths of the hull, the rest comes as a shield
    [InlineData("Alien_Boss1", 1, 5000, 50, 40, 0)]
    [InlineData("Human_Base", 1, 11000, 90, 0, 0)]
    public void Hulls_are_as_strong_as_planned(string name, int level, int hull, int defence, int speed, int shield) =>
        Assert.Equal((hull, defence, speed, shield), With(name, level, u => (u.hp, u.defence, (int)u.engineInfo.moveSpeed.total, u.shieldInfo.shieldHp.total)));

    // Barrels are counted on the model, so a new picture may change a ship's strength.
    [Theory]
    [InlineData("Human_Fighter", 30.8f)]
    [InlineData("Human_Frigate", 49.2f)]
    [InlineData("Human_Cruiser", 48)]
    [InlineData("Human_Shootgun", 98.4f)]
    [InlineData("Human_Fortress", 60)]
    [InlineData("Human_Carry", 46.4f)]
    [InlineData("Human_Flash_Elite", 60)]
    [InlineData("Human_Boss3", 90)]
    [InlineData("Human_Boss5", 115.2f)]
    [InlineData("Alien_Boss1", 240)]                            // its skill costs it a fifth of its rate
    [InlineData("Human_TurretMissile", 72)]
    public void Guns_do_the_damage_that_was_planned(string name, float damageASecond) =>
        Assert.Equal(damageASecond, With(name, 1, u => u.weapon.attackInfo.attack * u.weapon.attackCount * u.weapon.weaponInfo.fireRateAttr.total), 0.1f);
}
