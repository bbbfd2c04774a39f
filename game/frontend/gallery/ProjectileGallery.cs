using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// For whoever works on weapons: every projectile, fired again and again at the size of a battle. Left and right turn the
/// pages; down plays a moment and holds it, up lets time run again.
/// </summary>
public class ProjectileGallery : Component
{
    const int columns = 4, rows = 5, factions = 3;
    const float cellWidth = 660, cellHeight = 1040, farthest = 600, roundTime = 2, moment = 0.16f;

    readonly List<ProjectileTrial> trials = [];
    string[] names;
    SceneObject captions;
    int page;
    float untilRound, holdsAt = float.MaxValue;

    int pagesOfFaction => (names.Length - 1) / (columns * rows) + 1;

    protected override void Start()
    {
        Common.InitConfigNow();
        Common.InitScene(GameState.BattleSimpleMission, "KzBattle");
        names = [.. InfoBullet.types.Order()];
        Show(0);
    }

    protected override void Frame()
    {
        if (Input.WasPressed(Key.Right)) Show(page + 1);
        if (Input.WasPressed(Key.Left)) Show(page + factions * pagesOfFaction - 1);
        if (Input.WasPressed(Key.Down)) holdsAt = Clock.Now + moment;
        if (Input.WasPressed(Key.Up)) holdsAt = float.MaxValue;
        Clock.Scale = Math.Clamp((holdsAt - Clock.Now) / moment * 4, 0, 1);
        untilRound -= Clock.Delta;
        if (untilRound > 0) return;
        untilRound = roundTime;
        foreach (var trial in trials)
        {
            trial.target.curHp = trial.target.hp;
            trial.Fire();
        }
    }

    void Show(int number)
    {
        page = number % (factions * pagesOfFaction);
        untilRound = 0.01f;
        BulletManager.Clear();
        EffectManager.Clear();
        foreach (var trial in trials)
        {
            trial.gunner.Delete();
            trial.target.Delete();
        }
        trials.Clear();
        if (captions != null) captions.Destroy();
        captions = new SceneObject("Captions");

        var gunners = new PlayerData { playerId = 0, faction = page / pagesOfFaction + 1 };
        var targets = new PlayerData { playerId = 1, faction = gunners.faction % factions + 1 };
        foreach (var (i, name) in names.Skip(page % pagesOfFaction * columns * rows).Take(columns * rows).Index())
        {
            var place = new Vector2((i % columns - 1.5f) * cellWidth, 1750 - i / columns * cellHeight);
            var range = Math.Min(farthest, InfoBullet.Get(name).param.GetFloat("distance", farthest) + 100);
            var target = Ship(targets, "_Cruiser", place + new Vector2(0, range), 180);
            trials.Add(new ProjectileTrial(name, Ship(gunners, "_Fighter", place, 0), target));
            var caption = new SceneObject(name, captions) { Position2 = place - new Vector2(0, 140) }.Add<WorldText>();
            caption.Content = name;
            caption.Size = 44;
            caption.SortingLayer = SortingLayer.UIInGame;
        }
    }

    // Of the targets, only the Thren's ships have shields.
    static Unit Ship(PlayerData owner, string kind, Vector2 place, float angle)
    {
        var ship = UnitManager.CreateSimpleUnit(owner, Common.factions[owner.faction].Style + kind, 30, 0, false);
        ship.ResetPosition(place, angle);
        ship.Valid();
        return ship;
    }
}

/// <summary>Fires a projectile of any kind from one ship at another, as its weapon or skill would.</summary>
public class ProjectileTrial
{
    const float castTime = 1.2f;

    public readonly Unit gunner, target;
    readonly string name;
    readonly AttackInfo packet;
    readonly SceneObject muzzle;

    /// <summary>Null for the kinds that are launched.</summary>
    readonly Projectile mounted;

    public ProjectileTrial(string name, Unit gunner, Unit target)
    {
        this.name = name;
        this.gunner = gunner;
        this.target = target;
        var definition = InfoBullet.Get(name);
        var words = definition.param;
        packet = new AttackInfo
        {
            attack = 40, aoeRadius = 160, targetLocked = target, positionDest = target.position,
            bulletSpeed = words.GetFloat("speed", -1), bulletRotateSpeed = words.GetFloat("rotateSpeed", -1),
            bulletDistance = words.GetFloat("distance", -1), missileType = words.GetEnum("missileType", MissileType.Normal),
            hitEffect = words.GetStr("hitEffect", ""), aoeEffect = words.GetStr("aoeEffect", ""),
        };
        muzzle = new SceneObject("Muzzle", gunner.Object) { Position2 = gunner.position + gunner.up * gunner.boundRadius };

        var kind = Registry<Projectile>.Find(definition.controller.name);
        if (kind.IsAssignableTo(typeof(Bullet)) || kind.IsAssignableTo(typeof(Blast))) return;
        mounted = BulletManager.CreateUnmanaged<Projectile>(name, gunner, muzzle);
        mounted.OnInit(muzzle.Position2, gunner.up, gunner, gunner.playerId, packet);
        if (mounted is FixAOESustained) packet.aoeRadius = Vector2.Distance(muzzle.Position2, target.position);
    }

    public void Fire()
    {
        switch (mounted)
        {
            case AppointLance lance: lance.Attack(target, packet, castTime); break;
            case AppointFlash flash: flash.Attack(gunner, target, packet); break;
            case AppointImpulse impulse: impulse.Attack(gunner, target, packet); break;
            case RayPierce ray: ray.Attack(packet); break;
            case LinkBeam link: link.Link(target); break;
            case RangeFlamer flamer: flamer.Attack(packet, castTime, 60); break;
            case FixAOESustainedAngle cone: cone.Attack(packet, castTime, 90); break;
            case FixAOESustained field: field.Attack(packet, castTime); break;
            default: Launch(); break;
        }
    }

    void Launch()
    {
        var flies = packet.bulletSpeed > 0;
        if (flies) BulletManager.CreateBullet(name, gunner.up, muzzle.Position2, gunner, packet);
        else BulletManager.CreateAOE(name, target.position, packet, gunner, gunner.faction, gunner.playerId);
    }
}
