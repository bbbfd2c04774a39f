using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>
/// The game's tables with parts, skills and growth of its own on top, so that whoever balances the game breaks no test.
/// A star is worth two levels, three at quality 4, and 1 % on characteristics; at quality 4 skills and characteristics
/// open at 5, 7 and 9 stars.
/// </summary>
public sealed class Drydock : IDisposable
{
    readonly ContentFolder content = new(onTop: true);

    public Drydock()
    {
        Add("Info/Bullet/T_Shot", """<Bullet><Param damageType="Kinetic" speed="900" distance="600"/></Bullet>""");
        Add("Info/Skill/T_Volley", """
            <Skill><Generic category="Damage" cooldown="20"/><AttrBase attack="40" attackCount="3"/><AttrLevelUp attack="4"/></Skill>
            """);
        Add("Info/Skill/T_Mend", """<Skill><Generic category="Support" duration="5"/><AttrBase hp="10"/><AttrSpecialUp hp="1"/></Skill>""");

        Part("T_Hull", "MainFrame", "MainFrame", """
            <Generic tonnage="8"/><ModelRef name="Hull/Warden"/>
            <Info unitName="Test_Hull" defenceType="Middle"><Engine moveSpeed="100"/>
            <AttrBase hp="1000" defence="10" powerSupply="100"/><AttrLevelUp hp="100"/></Info>
            """);
        Part("T_Gun", "Weapon", "WeaponLight", """
            <Generic powerCost="7" limitMainFrame="T_Hull"/><ModelRef name="Weapon/WL_Gun"/>
            <Info class="TestGun" bullet="T_Shot"><AttrBase attack="100" fireRate="2"/><AttrLevelUp attack="10"/><AttrStarUp attack="5"/></Info>
            """);
        Part("T_Cannon", "Weapon", "WeaponHeavy", """
            <ModelRef name="Weapon/WH_Cannon"/>
            <Info class="TestBeam" damageType="Energy|AntiShield"><AttrBase attack="30" duration="4" cooldown="2.5"/></Info>
            """);
        Part("T_Lamp", "Weapon", "WeaponHeavy", """<ModelRef name="Weapon/WH_Cannon"/><Info class="TestBeam"><AttrBase attack="30"/></Info>""");
        Part("T_Rack", "Weapon", "WeaponHeavy", """<ModelRef name="Weapon/WH_Cannon"/><Info class="TestRack"><AttrBase cooldown="9"/></Info>""");
        Part("T_Shield", "ShieldGen", "ShieldGen", """<Info><AttrBase shieldHp="500"/></Info>""");
        Part("T_Plate", "Armor", "ArmorLeft", """<Info><AttrBase armorHp="300" armor="10"/></Info>""");
        Part("T_Module", "Module", "ModuleNormal", """<Generic powerCost="20"/><Info><AttrBase hp="200"/></Info>""");
        Part("T_Skills", "Module", "ModuleSkill", """<FixSkillList><Skill name="T_Volley"/><Skill name="T_Mend"/></FixSkillList>""");

        content.Write("Data/Info/affix.csv", """
            # Columns as in the game's own table; the switches begin with hull, shield, armour and end with module, skill module.
            1,TH01,,Sturdy1,Q,1,1,10,C,HpAdd,100,Self,DefenceAdd,5,Self,Y,,,,,,,,,,,,,,,Y,
            1,TG01,,Keen1,Q,1,1,10,C,WeaponAttackAddPercent,8,Global,HpAdd,40,Self,,,,,,,,,,,,,,,Y,Y,
            1,TV01,,Salvo1,Q,1,1,10,S,T_Volley,2,,,,,,,,,,,,,,,,,,,,,,Y
            0,TX01,,Old1,Q,1,1,10,C,HpAdd,100,Self,,,,Y,,,,,,,,,,,,,,,,
            """);

        Tables.Load();
        ConfigPartGrowth.powerCostLevelUpAddRate = 0.1f;
        ConfigPartGrowth.powerCostStarUpAddRate = 0.05f;
        ConfigPartGrowth.potentialAttrLevelUpFactor = 0;
        ConfigPartGrowth.qualityStarUpAddFactor = [2, 2, 2, 2, 3, 2, 2, 2, 2, 2];
        Array.Fill(ConfigPartGrowth.qualityStarUpCharBaseAddPercent, 1);
        ConfigPartGrowth._.StarUpUnlockCharValueAddRate[4].value = 1;
        ConfigPartQuality._.StarUpUnlockCharCondition[4] = new() { c1 = 5, c2 = 7, c3 = 9 };
    }

    /// <summary>A document below "Data"; tables see it when they are loaded again.</summary>
    public void Add(string name, string text) => content.Write($"Data/{name}.xml", text);

    public void Part(string name, string type, string sub, string inside, string more = "") =>
        Add("Define/Part/" + name, $"""<Part type="{type}" sub="{sub}" {more}>{inside}</Part>""");

    public void Dispose() => content.Dispose();
}

sealed class TestGun : WeaponNone
{
    public override int attackCount => infoAttackCount;
    public override int attackCountChar => 0;
    public override AttackMode attackMode => AttackMode.Normal;
    public override DamageMode defaulDamageMode => DamageMode.Normal;
}

sealed class TestBeam : WeaponNone
{
    public override int attackCount => 1;
    public override int attackCountChar => 0;
    public override AttackMode attackMode => AttackMode.DPC;
    public override DamageMode defaulDamageMode => DamageMode.DPC;
}

sealed class TestRack : WeaponNone
{
    public override int attackCount => 1;
    public override int attackCountChar => 0;
    public override AttackMode attackMode => AttackMode.Cooldown;
    public override DamageMode defaulDamageMode => DamageMode.Normal;
}
