using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A lane in which ships learn skills from tables that the test writes. Any warning that a test does not expect fails it.</summary>
public abstract class SkillRange : IClassFixture<SkillRange.Gear>, IDisposable
{
    /// <summary>Content on top of the game's: the <see cref="Tracer"/>, and whatever a test adds.</summary>
    public sealed class Gear : IDisposable
    {
        public readonly ContentFolder Content = new(onTop: true);

        public Gear() => Content.Write("Data/Info/Bullet/T_Tracer.xml", """
            <Bullet><ModelStyleRef name="Missile"/><Controller name="Tracer"/><Param speed="500" rotateSpeed="120" distance="1000"/></Bullet>
            """);

        public void Dispose() => Content.Dispose();
    }

    private protected readonly TestLane lane = new();
    private protected readonly LogWatch log = new();

    protected SkillRange() => Tracer.Shots.Clear();

    public void Dispose()
    {
        lane.Dispose();
        log.Dispose();
        InfoSkill.Init();
        log.Expect();
        GC.SuppressFinalize(this);
    }

    /// <summary>Writes a table. The arguments are the attributes of its elements.</summary>
    protected static void Define(string name, string kind, string generic = "", string info = "", string attr = "", string target = "",
        string more = "")
    {
        var table = $"<Skill><Generic class='{kind}' {generic}/><Target {target}/><Info {info}/><AttrBase {attr}/>{more}</Skill>";
        InfoSkill.Add(name, TavoXmlSerialize.Read<InfoSkill>(XmlNode.Parse(table, name)));
    }

    protected static Skill Learn(SimpleUnit unit, string name, int level = 1)
    {
        var skills = new SkillInfoList();
        skills.Add(name, 0, 0, -1, "", new VirtualPartProperty(level, 0));
        unit.skillList.Add(unit, unit.part, skills);
        return unit.skillList.skills.LastOrDefault(skill => skill.name == name);
    }

    /// <summary>
    /// Defines a skill under a name of its own and teaches it to a unit. It is passive unless <paramref name="generic"/> says
    /// otherwise.
    /// </summary>
    protected static Skill Teach(SimpleUnit unit, string kind, string generic = "", string info = "", string attr = "", string target = "")
    {
        var name = $"T{InfoSkill.Names.Count}";
        Define(name, kind, generic, info, attr, target);
        return Learn(unit, name);
    }

    protected static string Triggered(float duration = 0, float cooldown = 100) =>
        $"mode='TriggerCast' duration='{duration}' cooldown='{cooldown}'";

    /// <summary>Puts a buff on a unit, through a passive skill with these numbers.</summary>
    protected static Buff Bless(SimpleUnit unit, string buff, string attr = "", string info = "") =>
        unit.buffList.Get(Teach(unit, nameof(SkillSelfBuff), info: $"buff='{buff}' {info}", attr: attr).name);

    protected static void AddPoints(Unit unit, string name, params float[] xs)
    {
        foreach (var x in xs) new SceneObject(name, unit.Object).LocalPosition = new Vector3(x, 0, 0);
    }

    /// <summary>One hit of the attacker's own part that no defence lessens; returns the hull that it cost.</summary>
    protected static int Strike(SimpleUnit attacker, Unit victim, int attack, Action<AttackInfo> change = null)
    {
        var hit = new AttackInfo { attack = attack, damageType = DamageType.Real, srcPart = attacker.part };
        AntiListInfo.ApplyDefaultBase(hit.antiList, hit.damageType);
        change?.Invoke(hit);
        hit.CalcF();
        hit.infoAE = hit.Copy();
        var before = victim.curHp;
        Assert.True(pick.From(victim, attacker.position));
        hit.AttackOn(pick, attacker.position, attacker, attacker.faction, null);
        return before - victim.curHp;
    }

    // The same pick for all hits, as a weapon has it.
    static readonly TargetPick pick = new();

    /// <summary>The same unit begins its next life where it is.</summary>
    private protected void Reborn(SimpleUnit unit)
    {
        var (name, side, place) = (unit.unitName, unit.playerId, unit.position);
        lane.Bury(unit);
        Assert.Same(unit, side == 0 ? lane.Friend(name, place.X, place.Y) : lane.Foe(name, place.X, place.Y));
    }

    protected static void Near(IEnumerable<float> expected, IEnumerable<float> seen, float within = 0.05f) =>
        Assert.Equal(expected, seen, (a, b) => Math.Abs(a - b) <= within);
}

/// <summary>A projectile that notes its launch and is gone.</summary>
sealed class Tracer : Projectile
{
    public readonly record struct Shot(float Time, Vector2 From, float Angle, AttackInfo Attack);

    public static readonly List<Shot> Shots = [];

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Shots.Add(new Shot(Clock.Now, p, KzUtils.DirToAngle(dir), info));
    }

    protected override void Frame() => Free();
}
