using System.Numerics;
using System.Reflection;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// Measures how a unit does in battle: everything shoots at it, and it shoots at everything, with the same dice every time.
/// Units with the same report fight alike, whatever their panels say.
/// </summary>
sealed class Trial : IDisposable
{
    const int shots = 60, endless = 100_000_000, rivalLevel = 20, rivalVirtue = 50;

    // A bare hull of each class, one of which dodges, a plate and a shield.
    static readonly string[] rivalNames =
    [
        "Human_MiniFighter", "Human_Ranger", "Human_Cruiser", "Human_Shootgun", "Alien_Boss1", "Human_TurretNormal", "Human_Tank", "Human_Guard",
    ];

    // Without these, whatever gets past them would seem to do nothing.
    static readonly CharType[] rivalVirtues =
    [
        CharType.ResistanceAll, CharType.ShieldResistanceAll, CharType.ArmorResistanceAll,
        CharType.ShieldAbsorptivityAll, CharType.ArmorDeflectionAll,
    ];

    static readonly DamageType[] kinds = [DamageType.Kinetic, DamageType.Energy, DamageType.Explosive, DamageType.Particle, DamageType.Quantum];
    static readonly float[] shareOfHull = [0.2f, 0.05f, 0.02f];
    static readonly Vector2[] sides = [new(-500, 100), new(500, 100), new(0, -500)];    // each has a plate of its own

    readonly TestLane lane = new();
    readonly SimpleUnit[] rivals;
    readonly TargetPick pick = new();
    readonly List<double> report = [];

    public Trial()
    {
        foreach (var virtue in rivalVirtues)
            lane.Players[1].globalChars.commonChars.Add(
                new Characteristic(DriverCharProvider.inst, virtue, rivalVirtue, CharScope.Global, "", -1, ""));
        rivals = [.. rivalNames.Select((name, i) => lane.Foe(name, x: 200 * i - 700, y: 3000, rivalLevel))];
        LetStart();
        foreach (var rival in rivals) MakeEndless(rival);
    }

    public PlayerData Player => lane.Players[0];
    public void Dispose() => lane.Dispose();

    // Shields and weapons are whole and armed from their first frame on.
    void LetStart()
    {
        lane.Frame();
        lane.Frame();
    }

    /// <summary>A unit that has just been built, far from all others.</summary>
    public T Enter<T>(T unit) where T : Unit
    {
        lane.Place(unit, 0, -2500, nameof(KzUnitAI), KzUnitAI.Stop);
        LetStart();
        return unit;
    }

    /// <summary>The report of a unit that is not needed afterwards.</summary>
    public double[] Once(Unit unit, bool skillsToo = true)
    {
        var seen = Report(Enter(unit), skillsToo);
        unit.ForceFree();
        return seen;
    }

    /// <summary>What the battle makes of a unit. Its hull, shield and plates are endless afterwards, until it is worked out anew.</summary>
    /// <param name="skillsToo">Also the numbers of its skills.</param>
    public double[] Report(Unit unit, bool skillsToo = true)
    {
        GameLoop.Rewind(1);
        TavoRandom.Rewind();
        report.Clear();
        Look(unit);
        if (skillsToo)
            foreach (var skill in unit.skillList.skills) Look(unit, skill);
        foreach (var rival in rivals)
            foreach (var buff in rival.buffList.buffs.Where(buff => buff.srcSkill?.unit == unit).ToArray()) rival.buffList.CancelBuff(buff);
        return [.. report];
    }

    void Note(params double[] numbers) => report.AddRange(numbers);

    void Look(Unit unit)
    {
        Note(unit.engine.moveSpeedBuffed, unit.powerSupply);
        Note(unit.hp, Recovery.Regained(unit.hpRpsBuffed));
        if (unit.shield != null) Note(unit.shield.hp, Recovery.Regained(unit.shield.rpsBuffed));
        foreach (var plate in PlatesOf(unit)) Note(plate.armorHp, Recovery.Regained(plate.armorRpsBuffed));
        ShootAt(unit);

        foreach (var weapon in WeaponsOf(unit))
        {
            Note(weapon.attackCount, weapon.fireRateBuffed, weapon.cooldownBuffed, weapon.durationBuffed, weapon.fireDistanceBuffed);
            ShootWith(unit, weapon.attackInfoBuffed);
        }
        foreach (var rival in rivals) Note(rival.engine.moveSpeedBuffed, rival.defenceBuffed);    // as the hits have left them

        SimpleUnitTurret.skillPoinGetCounter = endless;
        unit.OnKillEnemy(rivals[0]);
        Note(SimpleUnitTurret.skillPoinGetCounter);
    }

    void Look(Unit unit, Skill skill)
    {
        if (skill is SkillSelfBuff) return;    // what its buff does has been seen by now
        Note(skill.cooldown, skill.duration);
        foreach (var number in skill.attr.attr.Values) Note(number);
        foreach (var field in skill.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            if (field.GetValue(skill) is AttackInfo attack) ShootWith(unit, attack);

        if (skill is not SkillSummonUnit hangar) return;
        var craft = UnitManager.CreateSimpleUnitNoReg(unit.player, hangar.craftName, unit.level, unit.star, UnitHideFlag.Normal);
        craft.summoner = unit;
        craft.Recalc();
        Look(Enter(craft));
        craft.ForceFree();
    }

    static IEnumerable<Weapon> WeaponsOf(Unit unit) =>
        unit is AssembleUnit ship ? ship.allParts.Select(part => part.partImp).OfType<Weapon>() : unit.Get<Weapon>() is { } weapon ? [weapon] : [];

    static IEnumerable<Armor> PlatesOf(Unit unit) => unit.armors.Where(plate => plate != null);

    // ---- shots ----

    static void MakeEndless(Unit unit)
    {
        unit.hp = endless;
        if (unit.shield != null && unit.shield.hp > 0) unit.shield.hp = endless;
        foreach (var plate in PlatesOf(unit)) plate.armorHp = endless;
    }

    void ShootAt(Unit unit)
    {
        var hull = unit.hp;
        MakeEndless(unit);
        foreach (var kind in kinds)
        foreach (var (ignoresShield, ignoresArmor) in new[] { (false, false), (true, false), (true, true) })
        {
            AttackInfo[] hits = [.. shareOfHull.Select(share => Hit((int)(share * hull), kind, ignoresShield, ignoresArmor))];
            foreach (var side in sides) Strike(rivals[0], hits, unit, unit.position + side);
        }
    }

    AttackInfo Hit(int attack, DamageType kind, bool ignoresShield, bool ignoresArmor)
    {
        var hit = new AttackInfo
        {
            attack = attack, damageType = kind, shieldIgnore = ignoresShield, armorIgnore = ignoresArmor, srcPart = rivals[0].part,
        };
        AntiListInfo.ApplyDefaultBase(hit.antiList, kind);
        hit.CalcF();
        hit.infoAE = hit.Copy();
        return hit;
    }

    void ShootWith(Unit unit, AttackInfo attack)
    {
        Note(attack.aoeRadius, attack.bulletDistance, attack.dsc);
        attack.infoAE ??= attack.Copy();
        foreach (var rival in rivals) Strike(unit, [attack], rival, unit.position);
    }

    // Notes what the shots cost shield, plates and hull. These are whole before every shot, but for a hull that is nearly gone now and then.
    void Strike(Unit attacker, AttackInfo[] hits, Unit victim, Vector2 from)
    {
        long shield = 0, plates = 0, hull = 0;
        for (var shot = 0; shot < shots; shot++)
        {
            var before = victim.curHp = shot % 4 == 0 ? victim.hp / 10 : victim.hp;
            if (victim.shield != null) victim.shield.curHp = victim.shield.hp;
            foreach (var plate in PlatesOf(victim)) plate.curArmorHp = plate.armorHp;
            if (!pick.From(victim, from)) continue;
            hits[shot % hits.Length].AttackOn(pick, from, attacker, null, attacker.faction, null);
            hull += before - victim.curHp;
            if (victim.shield != null) shield += victim.shield.hp - victim.shield.curHp;
            plates += PlatesOf(victim).Sum(plate => (long)plate.armorHp - plate.curArmorHp);
        }
        Note(shield, plates, hull);
    }
}
