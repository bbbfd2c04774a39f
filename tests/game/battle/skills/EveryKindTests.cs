/*
 * Finds the concrete skill and buff classes by reflection and runs each through the same small
 * fight twice on one pooled ship. KindsOf feeds the two theories with class names, and each theory
 * teaches the ship a skill built from one common set of attributes. LiveTwice then sets up the
 * others, lets the theory begin the life, runs the time and frees all ships. The second life shows
 * whether the first left anything behind on the reused ship.
 */
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A new kind is covered here the moment it exists: it lives two lives in a small fight without a word in the log.</summary>
public class EveryKindTests : SkillRange
{
    /// <summary>
    /// One set serves all kinds, so a new kind that reads an attribute not listed here or in words
    /// may need it added.
    /// </summary>
    const string numbers = """
        attack='20' attackCount='3' circleCount='2' lanceCount='2' aoeRadius='200' attackArc='90' fireRate='2' count='2' maxCount='3'
        radius='600' effectTime='1' speedDownPercent='20' speedUpPercent='20' hpRecoverPercent='5' restorePercent='90' speedAdd='20'
        upPercent='10' defenceUpPercent='10' defenceDownPercent='10' buffDuration='1' backSpeed='50' lifeDuration='2'
        """;

    const string words = """
        firePoint='SkillPoint' skillPointName='SkillPoint' delay='0' unitSummonSubType='Fighter' linkName='MedicLink'
        debuff='SpeedDown' bullet2='Shell_S' aoeEffect='AOE'
        """;

    /// <summary>
    /// These kinds need a bullet of their own. A kind without an entry gets null here, which adds
    /// nothing to the settings string.
    /// </summary>
    static readonly Dictionary<string, string> needs = new()
    {
        [nameof(SkillFixAOESustained)] = "bullet='Field'",
        [nameof(SkillFixAOESustainedAngle)] = "bullet='FieldCone'",
        [nameof(SkillEngineTearer)] = "bullet='MissileEngineTearer'",
        [nameof(SkillThorns)] = "bullet='Missile'",
    };

    /// <summary>
    /// IsSubclassOf leaves out T itself, and abstract classes are skipped because they cannot be
    /// created.
    /// </summary>
    static TheoryData<string> KindsOf<T>(params Type[] but) => new(typeof(T).Assembly.GetTypes()
        .Where(kind => kind.IsSubclassOf(typeof(T)) && !kind.IsAbstract && !but.Contains(kind)).Select(kind => kind.Name));

    public static TheoryData<string> Skills => KindsOf<Skill>(typeof(SkillLua), typeof(SkillShowOnly), typeof(SkillGuardModule));

    // The medic link's buff comes with its beam.
    public static TheoryData<string> Buffs => KindsOf<Buff>(typeof(BuffLua), typeof(BuffMedicLink));

    void LiveTwice(SimpleUnit ship, Action begin)
    {
        for (var life = 0; life < 2; life++)
        {
            // The others are taken anew for each life, since they are freed at its end together
            // with the ship.
            SimpleUnit[] others = [lane.Friend(5000, 100, x: 200), lane.Foe(5000), lane.Foe(5000, x: -200)];
            foreach (var other in others[1..]) TestLane.Order(other, KzUnitAI.Hold);
            TestLane.Order(ship, KzUnitAI.Hold);
            ship.curHp = ship.hp / 4;
            begin();
            lane.Step(4.5f);

            foreach (var other in others) other.Free();
            ship.Free();
            // Whatever a buff added to speed or defence must be gone once the ship is freed; a
            // remainder would carry over into the next life.
            Assert.Equal((0, 0, 0), (ship.engine.moveSpeedBuffAdd, ship.defenceBuffAdd, ship.shield.defenceBuffAdd));
            lane.Step(3.1f);
            // Besides checking that the pool gives back the same object, this call starts the next
            // life, so it cannot be dropped as a mere check.
            Assert.Same(ship, lane.Friend(ship.unitName));
        }
    }

    [Theory, MemberData(nameof(Skills))]
    public void Every_skill_lives_twice(string kind)
    {
        var ship = lane.Friend("Alien_Tank");
        foreach (var point in new[] { "SkillPoint", "LancePoint", "Strafe", "AutoFire" }) AddPoints(ship, point, -30, 30);
        // Base skills get no target settings and wait for a Cast, which has to succeed in both
        // lives; the others aim at an enemy within 600 and start by themselves.
        var isBaseSkill = Registry<Skill>.Find(kind).IsSubclassOf(typeof(BaseSkill));
        var aim = isBaseSkill ? "" : "type='SingleEnemy' finder='STFinder_DistanceInAllEnemyNoTB' castDistance='600'";
        var skill = Teach(ship, kind, Triggered(1, 1), $"{words} buff='AttackUp' {needs.GetValueOrDefault(kind)}", numbers, aim);
        skill.name = "BaseLaser";    // a name that has a text
        LiveTwice(ship, () =>
        {
            lane.Step(0.1f);
            if (skill is SkillSummonUnit hangar) Assert.NotNull(hangar.Summon());
            if (isBaseSkill) Assert.True(skill.Cast());
        });
    }

    [Theory, MemberData(nameof(Buffs))]
    public void Every_buff_lives_twice(string kind)
    {
        var ship = lane.Friend("Alien_Tank");
        // The buff's name is the class name without its first four letters, "Buff".
        Teach(ship, nameof(SkillSelfBuffAttackInfo), "duration='2'", $"buff='{kind["Buff".Length..]}'", numbers);
        // This runs before any time has passed, so in both lives the ship must carry exactly one
        // buff from the outset.
        LiveTwice(ship, () => Assert.Equal(kind, ship.buffList.buffs.Single().GetType().Name));
    }
}
