using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>
/// An empty lane with ships built for the purpose: round targets of the radius 50 without defence, and gunboats that
/// carry whatever weapon is asked for. Nothing flies or fires by itself. Any logged error fails the test.
/// </summary>
sealed class FiringRange : IDisposable
{
    public const int Hull = 100_000;

    readonly ContentFolder content = new(onTop: true);
    readonly List<(Unit Gunner, Unit Target)> orders = [];
    int built;

    public readonly TestLane Lane;
    public readonly LogWatch Log;

    public FiringRange()
    {
        content.Write("Data/Info/Bullet/T_Probe.xml", Projectile("Shell_S", nameof(ProbeShot), """speed="1000" distance="600" """));
        Lane = new TestLane(GameState.BattleCurise);
        Log = new LogWatch();
        ProbeShot.Launches.Clear();
    }

    static string Projectile(string look, string controller, string words) =>
        $"""<Bullet><ModelStyleRef name="{look}"/><Controller name="{controller}"/><Param {words}/></Bullet>""";

    public void Define(string name, string look, string controller, string words = "")
    {
        content.Write($"Data/Info/Bullet/{name}.xml", Projectile(look, controller, words));
        InfoBullet.Init();
    }

    public void Script(string name, string text) => content.Write($"Lua/Bullet/{name}.lua", text);

    /// <param name="shield">Its bubble has the radius 100.</param>
    public SimpleUnit Target(float x = 0, float y = 300, int shield = 0, int armor = 0, int plate = 0, int side = 1) =>
        Make(side, Design(shield, plate > 0 ? $"""<Armor><AttrBase armor="{armor}" armorHp="{plate}"/></Armor>""" : "", []), x, y);

    public SimpleUnit Friend(float x = 0, float y = 0) => Target(x, y, side: 0);

    /// <summary>Its fire points lie 10 apart on its middle line across, the first at x = 0.</summary>
    public SimpleUnit Gunboat(string kind, int points = 1, string words = "", string numbers = """fireRate="1" """, string bullet = "T_Probe",
        float firstX = 0)
    {
        var weapon = $"""<Weapon class="{kind}" bullet="{bullet}" {words}><AttrBase attack="100" {numbers}/></Weapon>""";
        return Make(0, Design(0, weapon, [.. Enumerable.Range(0, points).Select(i => firstX + 10 * i)]), 0, 0);
    }

    string Design(int shield, string equipment, float[] firePoints)
    {
        var name = "T_Ship" + ++built;
        content.Write($"Data/Define/SimpleUnit/{name}.xml", $"""
            <SimpleUnit><Info shield="{shield > 0}"/>
            <MainFrame defenceType="Mini" shieldRadiusX="100" shieldRadiusY="100">
            <Engine moveType="Fixed" rotateSpeed="0"/><AttrBase hp="{Hull}" shieldHp="{shield}"/></MainFrame>{equipment}</SimpleUnit>
            """);
        content.Write($"Model/SimpleUnit/{name}.xml", $"""
            <Object tag="Unit"><SimpleUnit/><MainFrame boundRadius="50"/><SpriteRenderer/><CircleCollider radius="50"/>
            {string.Concat(firePoints.Select((x, i) => $"""<Object name="FirePoint{i}" at="{x} 0"/>"""))}</Object>
            """);
        SimpleUnitDefine.Init();
        return name;
    }

    public SimpleUnit Make(int side, string name, float x, float y)
    {
        var unit = UnitManager.CreateSimpleUnit(Lane.Players[side], name, 1, 0, false);
        unit.ResetPosition(new Vector2(x, y), side == 0 ? 0 : 180);
        unit.Valid();
        GameLoop.Step(0);
        return unit;
    }

    /// <summary>From now on it is told in every frame to fire, as its pilot would.</summary>
    public void OpenFire(Unit gunner, Unit target) => orders.Add((gunner, target));

    public void CeaseFire()
    {
        foreach (var (gunner, _) in orders) gunner.Fire(FireControl.Release);
        orders.Clear();
    }

    public void Step(float seconds, float frameTime = 0.01f)
    {
        for (var frames = Maths.Round(seconds / frameTime); frames > 0; frames--)
        {
            foreach (var (gunner, target) in orders)
            {
                gunner.AimTarget(target);
                gunner.Fire(FireControl.Hold);
            }
            GameLoop.Step(frameTime);
        }
    }

    /// <summary>Fires until that many probes have left.</summary>
    public List<ProbeShot.Launch> Shots(Unit gunner, int count, Unit target = null)
    {
        OpenFire(gunner, target);
        for (var frames = 0; frames < 3000 && ProbeShot.Launches.Count < count; frames++) Step(0.01f);
        return ProbeShot.Launches[..count];
    }

    public static int Lost(Unit unit) => unit.hp - unit.curHp;

    public static AttackInfo Packet(int attack = 100, DamageType kind = DamageType.Normal) => new() { attack = attack, damageType = kind };

    /// <summary>Lands a hit where a shot from that place would.</summary>
    public static void Hit(Unit target, AttackInfo packet, Vector2 from = default, Unit attacker = null)
    {
        var pick = new TargetPick();
        pick.From(target, from);
        packet.AttackOn(pick, from, attacker, 1, null);
    }

    public void Dispose()
    {
        Lane.Dispose();
        content.Dispose();
        Log.Dispose();
    }
}

/// <summary>A shell that notes when, where and which way it left.</summary>
sealed class ProbeShot : Bullet
{
    /// <param name="Right">Degrees to the right of up.</param>
    public readonly record struct Launch(float Time, float X, float Right)
    {
        public int Point => Maths.Round(X / 10);
    }

    public static readonly List<Launch> Launches = [];

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Assert.Equal(1, dir.Length(), 3);
        Launches.Add(new Launch(Clock.Now, p.X, -TavoDir2D.DirToAngle(dir)));
    }
}
