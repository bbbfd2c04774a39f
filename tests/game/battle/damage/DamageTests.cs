using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Lampwarden.Engine;
using Lampwarden.Game;
using static Lampwarden.Tests.Game.FiringRange;

namespace Lampwarden.Tests.Game;

public sealed class DamageTests : IDisposable
{
    readonly FiringRange range = new();

    public void Dispose() => range.Dispose();

    static AttackInfo Unblockable(int attack, DamageType kind = DamageType.Normal)
    {
        var packet = Packet(attack, kind);
        packet.armorDeflectionIgnore = true;
        return packet;
    }

    // A field that is added to the packet and forgotten there would stay as the last shot has left it.
    [Fact]
    public void A_packet_that_is_filled_anew_takes_every_field()
    {
        var (full, copy) = (new AttackInfo(), new AttackInfo());
        var fields = typeof(AttackInfo).GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        var ship = range.Target(0, 0);
        object[] samples = [7, 7f, "other", Vector2.One, new AntiList(), new AttackInfo(), ship];
        foreach (var field in fields)
            field.SetValue(full, field.GetValue(full) switch
            {
                bool flag => !flag,
                Enum => Enum.ToObject(field.FieldType, 77),
                _ => Array.Find(samples, field.FieldType.IsInstanceOfType) ?? AnyOf(field.FieldType),
            });
        full.CopyTo(copy);
        Assert.Empty(fields.Where(field => !Equals(field.GetValue(full), field.GetValue(copy))).Select(field => field.Name));

        static object AnyOf(Type type) =>
            RuntimeHelpers.GetUninitializedObject(type.Assembly.GetTypes().First(kind => kind.IsAssignableTo(type) && !kind.IsAbstract));
    }

    [Theory]
    [InlineData(100, 0, 0, 0, 0, 100)]
    [InlineData(100, 100, 0, 0, 0, 50)]      // hit strength 100 against defence 100
    [InlineData(100, 100, 100, 0, 0, 66)]    // penetration 100 halves the defence
    [InlineData(100, 0, 0, 100, 0, 50)]
    [InlineData(100, 100, 0, 100, 100, 50)]
    [InlineData(100, 0, 0, 0, -50, 50)]
    [InlineData(1, 500, 0, 0, 0, 1)]         // never less than 1
    [InlineData(0, 0, 0, 0, 0, 1)]           // 0 against 0
    public void A_hull_loses(int attack, int defence, int penetration, int resistance, float anti, int loss)
    {
        var target = range.Target();
        (target.defence, target.resistanceList.resistanceList[0]) = (defence, resistance);
        var packet = Packet(attack, DamageType.Kinetic);
        (packet.defencePenetration, packet.antiList[(int)DefenceType.Mini]) = (penetration, anti);
        Hit(target, packet);
        Assert.Equal(loss, Lost(target));
    }

    [Fact]
    public void One_hit_goes_through_shield_plate_and_hull()
    {
        var target = range.Target(shield: 100, armor: 100, plate: 1000);
        (target.shield.defence, target.defence) = (100, 100);
        var packet = Packet(400);
        packet.armorPenetration = packet.defencePenetration = 100;
        packet.antiList[(int)DefenceType.Armor] = packet.antiList[(int)DefenceType.Mini] = 100;
        Hit(target, packet);

        // Shield: 400 × 400/450 = 355, of which 255 overflow. From there on neither penetration nor bonus counts.
        // Plate: 255 × 400/500 = 204, and 204 × (1 − 100/400) = 153 go on. Hull: 153 × 400/500 = 122.
        Assert.Equal((0, true), (target.shield.curHp, target.shield.inRepiar));
        Assert.Equal(1000 - 204, target.armor.curArmorHp);
        Assert.Equal(122, Lost(target));
    }

    [Fact]
    public void Real_damage_knows_no_defence_or_immunity()
    {
        var target = range.Target(shield: 100);
        target.shield.defence = target.defence = 500;
        Hit(target, Packet(150, DamageType.Real));
        Assert.Equal(50, Lost(target));
    }

    [Theory]
    [InlineData(150, 0, 50)]
    [InlineData(100, 0, 0)]
    [InlineData(60, 40, 0)]
    public void A_shield_of_100_passes_on_what_it_cannot_take(int attack, int left, int passed)
    {
        var target = range.Target(shield: 100);
        Hit(target, Packet(attack));
        Assert.Equal((left, left == 0, passed), (target.shield.curHp, target.shield.inRepiar, Lost(target)));
    }

    [Fact]
    public void What_ignores_a_layer_meets_the_next()
    {
        var target = range.Target(shield: 100, armor: 1000, plate: 100);
        var packet = Packet(30);
        packet.shieldIgnore = packet.armorIgnore = true;
        Hit(target, packet);
        Assert.Equal((100, 100, 30), (target.shield.curHp, target.armor.curArmorHp, Lost(target)));

        packet.ignoreUnitType = target.unitType;
        Hit(target, packet);
        Assert.Equal(30, Lost(target));
    }

    [Fact]
    public void An_invincible_shield_takes_all_and_a_hidden_one_nothing()
    {
        var target = range.Target(shield: 100);
        target.shield.Invincible(true);
        Hit(target, Packet(500));
        Assert.Equal((100, 0), (target.shield.curHp, Lost(target)));
        target.shield.Invincible(false);
        Hit(target, Packet(500));
        Assert.Equal(500, Lost(target));
    }

    [Theory]
    [InlineData(40, 0, 0)]
    [InlineData(39, 0, 71)]
    [InlineData(40, 100, 83)]    // penetration lifts the immunity
    public void Immunity_needs_a_resistance_of_40(int resistance, int penetration, int loss)
    {
        var target = range.Target();
        (target.resistanceList.immuneList[1], target.resistanceList.resistanceList[1]) = (true, resistance);
        var packet = Packet(100, DamageType.Energy);
        packet.resistancePenetration = penetration;
        Hit(target, packet);
        Assert.Equal(loss, Lost(target));
    }

    [Theory]
    [InlineData(10, false, 59)]    // half of 100, less a hair
    [InlineData(90, false, 100)]
    [InlineData(90, true, 40)]
    public void An_absorbing_shield_feeds_on_a_hit(int before, bool ignored, int after)
    {
        var target = range.Target(shield: 100);
        (target.shield.curHp, target.shield.defence, target.shield.resistanceList.absorptivityList[0]) = (before, 100, 10_000_000);
        var packet = Packet(100, DamageType.Kinetic);
        packet.shieldAbsorptivityIgnore = ignored;
        Hit(target, packet);
        Assert.Equal(after, target.shield.curHp);
    }

    [Theory]
    [InlineData(1000, 100, 50, 0)]     // holds
    [InlineData(1000, 400, 320, 240)]
    [InlineData(500, 100, 58, 17)]     // half worn, it is worth 70
    public void A_plate_of_100_splits_a_hit(int plateLeft, int attack, int plateLoss, int hullLoss)
    {
        var target = range.Target(armor: 100, plate: 1000);
        target.armor.curArmorHp = plateLeft;
        Hit(target, Unblockable(attack));
        Assert.Equal((plateLoss, hullLoss), (plateLeft - target.armor.curArmorHp, Lost(target)));
    }

    [Theory]
    [InlineData(0, 0.25)]
    [InlineData(20, (1 - 25 / 120.0) * (1 - 95 / 120.0))]
    public void A_plate_that_holds_turns_most_hits_away(int deflection, double landing)
    {
        var target = range.Target(armor: 1000, plate: Hull);
        target.armor.resistanceList.deflectionList[0] = deflection;
        for (var i = 0; i < 4000; i++) Hit(target, Packet(1, DamageType.Kinetic));
        Assert.InRange((Hull - target.armor.curArmorHp) / 4000.0, landing - 0.02, landing + 0.02);
        Assert.Equal(0, Lost(target));
    }

    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(100, 0, 0.5, 400)]
    [InlineData(300, 200, 0.375, 300)]    // resistance halves the chance, and the bonus above 100 %
    public void Critical_hits(int rating, int resistance, double chance, int damage)
    {
        var packet = new AttackInfo { attack = 100, critProb = rating, critAttackAddPercent = 300 };
        packet.CalcF();
        var crits = Enumerable.Range(0, 4000).Select(_ => packet.GetAttackDamage(null, out var _, resistance)).Where(d => d != 100).ToList();
        Assert.InRange(crits.Count / 4000.0, chance - 0.025, chance + 0.025);
        Assert.All(crits, crit => Assert.Equal(damage, crit));
    }

    [Theory]
    [InlineData(DamageType.Energy, 0.5)]
    [InlineData(DamageType.Energy | DamageType.Explosive, 0.45)]
    public void Explosions_are_harder_to_dodge(DamageType kind, double chance)
    {
        var target = range.Target();
        target.dodge = 50;
        var dodged = Enumerable.Range(0, 8000).Count(_ => AttackCalc.DodgeTest(target, Packet(1, kind), null, 1));
        Assert.InRange(dodged / 8000.0, chance - 0.02, chance + 0.02);
    }

    [Theory]
    [InlineData(0, PartSub.ArmorLeft)]
    [InlineData(119, PartSub.ArmorLeft)]
    [InlineData(-1, PartSub.ArmorRight)]
    [InlineData(-119, PartSub.ArmorRight)]
    [InlineData(121, PartSub.ArmorBack)]
    [InlineData(-121, PartSub.ArmorBack)]
    public void A_ship_of_parts_is_hit_on_the_plate_that_faces_the_shot(float bearing, PartSub side)
    {
        var ship = range.Lane.Flagship(0, "Human_S0308_Boss", ai: nameof(KzUnitAI), command: KzUnitAI.Stop);
        range.Step(0.01f);
        var packet = Unblockable(20);
        packet.shieldIgnore = true;
        Hit(ship, packet, Maths.Direction(bearing) * 500);
        Assert.Equal(3, ship.armors.Count(plate => plate != null));
        Assert.Equal(side, Assert.Single(ship.armors, plate => plate.curArmorHp < plate.armorHp).partSub);
    }

    [Theory]
    [InlineData(31, true)]
    [InlineData(30, false)]
    public void A_plate_worn_to_exactly_nothing_breaks_a_frame_later(int loss, bool breaksAtOnce)
    {
        var target = range.Target(plate: 100);
        target.armor.curArmorHp = 30;
        Hit(target, Packet(loss, DamageType.Real));
        Assert.Equal(breaksAtOnce, target.armor.inRepiar);
        range.Step(0.01f);
        Assert.Equal((true, 0), (target.armor.inRepiar, target.armor.curArmorHp));
    }

    [Theory]
    [InlineData(7, 0, 12, 12)]
    [InlineData(1, 0, 0, 0)]
    [InlineData(0, 10, 0, 20)]    // a buff alone mends a plate, but no shield
    public void Shields_and_plates_mend_twice_a_second(int rate, int buff, int shieldGain, int plateGain)
    {
        var target = range.Target(shield: 100, plate: 100);
        (target.shield.curHp, target.shield.rps, target.shield.rpsBuffAdd) = (10, rate, buff);
        (target.armor.curArmorHp, target.armor.armorRps, target.armor.armorRpsBuffAdd) = (10, rate, buff);
        range.Step(1.9f);
        Assert.Equal((shieldGain, plateGain), (target.shield.curHp - 10, target.armor.curArmorHp - 10));
    }

    [Fact]
    public void A_hit_puts_off_the_mending_and_a_broken_shield_returns_only_when_full()
    {
        var shield = range.Target(shield: 9).shield;
        shield.rps = 4;
        Hit(shield.unit, Packet(5));
        range.Step(ConfigBattleCalc.shieldRecoveryStopOnDamage - 0.1f);
        Assert.Equal(4, shield.curHp);

        shield.rps = 0;
        Hit(shield.unit, Packet(4));
        range.Step(2.2f);
        Assert.Equal((8, false, false), (shield.curHp, shield.IsWork(), shield.Get<Collider>().On));
        range.Step(0.5f);
        Assert.Equal((9, true, true), (shield.curHp, shield.IsWork(), shield.Get<Collider>().On));
    }

    [Fact]
    public void A_ship_that_died_broken_comes_back_whole()
    {
        var first = range.Target(shield: 1000, plate: 1000);
        Hit(first, Packet(5000, DamageType.Real));
        range.Lane.Bury(first);
        var second = range.Make(1, first.unitName, 0, 300);
        Assert.Same(first, second);
        Assert.Equal((1000, 1000), (second.shield.curHp, second.armor.curArmorHp));
        Assert.True(second.shield.IsWork() && second.armor.IsWork() && second.shield.Object.GetBelow<ShieldOnEffect>() != null);
    }

    [Fact]
    public void A_one_piece_unit_shows_no_shield_outside_battle()
    {
        Common.InitScene(GameState.Lobby, "KzLobby");
        Assert.False(range.Target(shield: 100).shield.Object.IsOn);
    }

    [Theory]
    [InlineData(25, 0)]
    [InlineData(100, 120)]
    [InlineData(350, 0)]
    public void A_shield_flashes_on_the_side_where_it_is_hit(float bearing, float sector)
    {
        var target = range.Target(shield: 1000);
        Hit(target, Packet(1), target.position + Maths.Direction(bearing) * 500);
        var flash = Assert.Single(target.Object.AllBelow<ShieldShineEffect>(), flash => flash.inPlay);
        Assert.Equal(0, Maths.AngleBetween(flash.Object.Angle, sector), 1);
    }

    [Fact]
    public void A_rippling_shield_is_as_large_as_a_plain_one_and_shows_only_so_many_hits()
    {
        var target = range.Target(shield: 1000);
        var plainSize = target.shield.Get<Collider>().Bounds.Size.X;
        target.shield.Object.Destroy();
        var shield = (ShieldWithRippleFx)(target.shield = Shield.CreateShield("Shield/Ripple", Color.Clear));
        target.shieldInfo.Apply(shield, target, 1);
        shield.Init(target);
        range.Step(0.01f);
        Assert.Equal(plainSize, shield.Get<Collider>().Bounds.Size.X, 1);

        for (var i = 0; i < 40; i++) Hit(target, Packet(1));
        Assert.Equal((960, 30), (shield.curHp, shield.rippleShieldEffect.hitCount));
        range.Step(1);
        Assert.Equal(0, shield.rippleShieldEffect.hitCount);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_talent_sharpens_only_its_players_ships(int side, bool gains)
    {
        var talent = new DataTalentTech { type = KzTalentTechType.CommonAntiDamageAdd, level = 3 };
        KzWorldData.talentTech.techs.Insert(0, talent);
        var ship = range.Make(side, "Human_Cruiser", 0, 0);
        KzWorldData.talentTech.techs.Remove(talent);
        var bonus = gains ? 3 * KzTalentTechDefine.Get(talent.type).value : 0;
        Assert.Equal(100 + bonus, ship.Get<Weapon>().attackInfo.antiList[(int)DefenceType.Light], 2);
    }

    // With the usual numbers: (resistance + 10) / (resistance + 100), and half of that against a hull without defence.
    [Theory]
    [InlineData(100, true, 0.55)]
    [InlineData(0, true, 0.275)]
    [InlineData(100, false, 0)]
    public void A_resisting_hull_shrugs_off_some_hits(int defence, bool resists, double share)
    {
        const int hits = 1000;
        var target = range.Target();
        (target.defence, target.resistanceList.resistanceList[0], target.resistanceList.resistList[0]) = (defence, 100, resists);
        var shrugged = Enumerable.Range(0, hits).Count(_ =>
        {
            target.curHp = target.hp;
            Hit(target, Packet(100, DamageType.Kinetic));
            return Lost(target) == 0;
        });
        Assert.Equal(share, (double)shrugged / hits, 0.07);
    }
}
