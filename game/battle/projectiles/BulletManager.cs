using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes projectiles from their definitions and keeps the spent ones, by name and faction, even from battle to battle.</summary>
[Order(-200)]
public class BulletManager : Component
{
    // By the name of the objects: "Missile.2". The longest unused comes first.
    static readonly Dictionary<string, Queue<IBullet>> m_FlyerRecycle = [];
    static readonly Dictionary<(string Name, int Faction), string> poolKeys = [];

    public static BulletManager manager { get; private set; }

    static BulletManager() => GameLoop.Rewound += Forget;

    public static void Init()
    {
        if (manager == null)
        {
            m_FlyerRecycle.Clear();
            manager = new SceneObject("BulletManager").Add<BulletManager>();
            Scene.Keep(manager.Object);
        }
        Sift(static bullet =>
        {
            if (!Alive(bullet)) TavoLog.Warning("BulletManager: a effect is destoryed !");
            return Alive(bullet);
        });
    }

    /// <summary>When a battle is over: what still flies ends, and what has not been needed for long is given up.</summary>
    public static void Clear()
    {
        if (manager == null) return;
        Sift(static bullet =>
        {
            if (bullet.freeTime + ConfigSystem.recycleRemoveTime < Clock.RealNow) bullet.Object.Destroy();
            return Alive(bullet);
        });
        foreach (var child in manager.Object.Children.Reverse())
        {
            if (!child.IsOn) continue;
            if (child.Get<Projectile>() is { isPooled: true } flying) flying.Free();
            else child.Destroy();
        }
    }

    static void Forget()
    {
        if (manager != null) manager.Object.Destroy();
        m_FlyerRecycle.Clear();
    }

    static void Sift(Func<IBullet, bool> stays)
    {
        foreach (var pool in m_FlyerRecycle.Values)
            for (var left = pool.Count; left > 0; left--)
            {
                var bullet = pool.Dequeue();
                if (stays(bullet)) pool.Enqueue(bullet);
            }
    }

    // ---- launching ----

    /// <param name="info">Is not copied: the projectile strikes with what it says by then.</param>
    /// <returns>Null for an empty or unknown name.</returns>
    public static IBullet CreateBullet(string bulletName, Vector2 dir, Vector2 position, Unit fromUnit, AttackInfo info)
    {
        var bullet = _Get(bulletName, fromUnit.faction);
        if (bullet == null) return null;
        bullet.OnInit(position, dir, fromUnit, fromUnit.playerId, info);
        bullet.model.Init();
        return bullet;
    }

    public static IBullet CreateAOE(string bulletName, Vector2 position, AttackInfo info, Unit fromUnit, int faction, int playerId)
    {
        var blast = _Get(bulletName, faction);
        if (blast == null) return null;
        blast.model.Init();
        blast.OnInit(position, Vector2.Zero, fromUnit, playerId, info);
        return blast;
    }

    public static void Free(IBullet bullet)
    {
        bullet.freeTime = Clock.RealNow;
        bullet.Object.IsOn = false;
        bullet.Object.Position = Const.FAR_AWAY;
        if (!m_FlyerRecycle.TryGetValue(bullet.Object.Name, out var pool)) m_FlyerRecycle[bullet.Object.Name] = pool = [];
        pool.Enqueue(bullet);
    }

    static Projectile _Get(string bulletName, int faction)
    {
        if (string.IsNullOrEmpty(bulletName)) return null;
        if (m_FlyerRecycle.TryGetValue(PoolKey(bulletName, faction), out var pool))
            while (pool.TryDequeue(out var spent))
            {
                if (!Alive(spent)) continue;
                spent.Object.IsOn = true;
                return (Projectile)spent;
            }

        if (InfoBullet.Get(bulletName) is not { } definition) return null;
        var bullet = Make(definition, faction);
        if (bullet != null) bullet.isPooled = true;
        return bullet;
    }

    static string PoolKey(string name, int faction) =>
        poolKeys.TryGetValue((name, faction), out var key) ? key : poolKeys[(name, faction)] = $"{name}.{faction}";

    // ---- for owners that keep theirs ----

    /// <summary>Makes a projectile outside the pool. The owner takes it from under the manager.</summary>
    public static SceneObject CreateUnmanaged(string bulletName, Unit unit)
    {
        if (InfoBullet.Get(bulletName) is not { } definition) return Fail("nfoBullet.Get fail : " + bulletName);
        var both = $"{bulletName}:{definition.controller.name}";
        if (!IsController(definition.controller.name)) return Fail("GetType fail : " + both);
        try
        {
            var bullet = Make(definition, unit.faction);
            return bullet != null ? bullet.Object : Fail("CreateModel fail : " + bulletName);
        }
        catch (Exception error) { return Fail($"new bullet fail : {both}\n{error.Message}\n{error.StackTrace}"); }

        static SceneObject Fail(string why)
        {
            TavoLog.Info("BulletManager " + why);
            return null;
        }
    }

    /// <summary>Makes a projectile and fixes it to a fire point or a ship, facing the same way; null when it is of another kind.</summary>
    public static T CreateUnmanaged<T>(string bulletName, Unit unit, SceneObject holder, float depth = 0) where T : Projectile
    {
        var made = CreateUnmanaged(bulletName, unit);
        if (made == null) return null;
        if (made.Get<T>() is not { } bullet)
        {
            TavoLog.Error($"{holder.Path} needs a projectile of the kind {typeof(T).Name}, and \"{bulletName}\" is none.");
            made.Destroy();
            return null;
        }
        made.SetParent(holder);
        made.LocalPosition = new Vector3(0, 0, depth);
        made.LocalAngle = 0;
        return bullet;
    }

    // ---- making ----

    /// <summary>Whether a definition may name this class. The carriers of scripts are named by their scripts only.</summary>
    public static bool IsController(string name) =>
        Registry<Projectile>.Has(name) && !Registry<Projectile>.Find(name).IsAssignableTo(typeof(IBulletLua));

    public static bool IsScripted(string controller) =>
        controller.Length > ScriptedKind.Prefix.Length && controller.StartsWith(ScriptedKind.Prefix, StringComparison.Ordinal);

    // Makes a projectile. When that fails, nothing is left behind.
    static Projectile Make(InfoBullet definition, int faction)
    {
        if (manager == null) Init();
        var model = definition.modelRef != null
            ? _CreateModel(definition.modelRef, definition.effectList, faction)
            : _CreateModel(definition.modelStyleRef, definition.effectList, faction);
        if (model == null) return null;
        model.Object.Name = PoolKey(definition.name, faction);

        Projectile ready = null;
        try
        {
            var bullet = AddController(model.Object, definition);
            if (bullet != null) bullet.OnNew(model, definition, faction);
            return ready = bullet;
        }
        finally
        {
            if (ready == null) model.Object.Destroy();
        }
    }

    static Projectile AddController(SceneObject body, InfoBullet definition)
    {
        var name = definition.controller.name;
        if (IsController(name)) return (Projectile)body.Add(Registry<Projectile>.Find(name));
        if (!IsScripted(name))
        {
            TavoLog.Error($"Projectile \"{definition.name}\": there is no controller \"{name}\".");
            return null;
        }

        var script = new BulletLuaObject(name[ScriptedKind.Prefix.Length..]);
        if (script.tableObject == null || !Registry<Projectile>.Has(script.bridge) || IsController(script.bridge))
        {
            TavoLog.Error("BulletManager: Create lua bullet controller fail: " + name);
            return null;
        }
        var carrier = (Projectile)body.Add(Registry<Projectile>.Find(script.bridge));
        ((IBulletLua)carrier).LuaAwake(script);
        return carrier;
    }

    static Model _CreateModel(InfoModelStyleRef wanted, InfoEffectList effectList, int faction)
    {
        if (wanted == null) return null;
        var side = Common.factions[faction];
        var style = DefineModelStyle.Get(side.Style, wanted.name);
        var color = wanted.color != "" ? TavoColor.HexStrToColor(wanted.color) : style.color;
        return CreateModel(style.infoModel, effectList, color.A > 0 ? color : side.mainColor, faction,
            wanted.scale > 0 ? wanted.scale : style.scale, wanted.skin != "" ? wanted.skin : style.skin);
    }

    static Model _CreateModel(InfoModelRef wanted, InfoEffectList effectList, int faction)
    {
        var color = wanted.color != "" ? TavoColor.HexStrToColor(wanted.color) : Common.factions[faction].mainColor;
        return CreateModel(InfoModel.Get(wanted.name), effectList, color, faction, wanted.scale, wanted.skin);
    }

    static Model CreateModel(InfoModel info, InfoEffectList effectList, Color color, int faction, float scale, string skin)
    {
        if (info == null || info.modelBasic.prefab == "" || info.modelBasic.model is not { } template) return null;
        var model = template.Copy(manager.Object).GetOrAdd<Model>();
        model.New(info, effectList, color, faction, scale, skin);
        return model;
    }
}
