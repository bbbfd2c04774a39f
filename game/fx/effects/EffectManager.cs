using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Makes effects by type and style, and keeps those that are over for their next use. Every creation may give null:
/// "NONE" asks for nothing, and a style may have switched the effect off. Effects that stay on a model are made in
/// EffectManager.Models.cs.
/// </summary>
[Order(-200)]
public partial class EffectManager : Component
{
    public const string None = "NONE";
    const float depth = -1;

    /// <summary>The object that carries all effects that rest, and all that belong to nobody.</summary>
    public static EffectManager manager { get; private set; }

    static readonly Dictionary<string, Queue<Effect>> m_Recycle = [];
    static int lowEffectLevelHitCreaterCounter;

    // Hundreds of hits a second ask for the same few names, so each is put together once.
    static readonly Dictionary<(string Type, string SubName), string> fullTypes = [];
    static readonly Dictionary<(Style Style, string Type), string> poolKeys = [];

    public static void Init()
    {
        if (manager == null)
        {
            manager = new SceneObject("EffectManager").Add<EffectManager>();
            Scene.Keep(manager.Object);
            m_Recycle.Clear();
        }
        DropResting(static effect =>
        {
            if (effect == null) TavoLog.Warning("EffectManager: a effect is destoryed !");
            return effect == null;
        });
    }

    /// <summary>After a battle: ends all effects that belong to nobody, and destroys those that nobody has wanted for long.</summary>
    public static void Clear()
    {
        if (manager == null) return;
        DropResting(static effect =>
        {
            if (effect != null && Clock.RealNow > effect.freeTime + ConfigSystem.recycleRemoveTime) effect.Object.Destroy();
            return effect == null;
        });
        for (var i = manager.Object.ChildCount - 1; i >= 0; i--)
        {
            var child = manager.Object.Child(i);
            var effect = child.Get<Effect>();
            if (effect == null) child.Destroy();
            else if (effect.unmanaged) TavoLog.Warning("EffectManager: unmanaged !");
            else Free(effect);
        }
    }

    static void DropResting(Func<Effect, bool> isDropped)
    {
        foreach (var resting in m_Recycle.Values)
        {
            for (var left = resting.Count; left > 0; left--)
            {
                var effect = resting.Dequeue();
                if (!isDropped(effect)) resting.Enqueue(effect);
            }
        }
    }

    public static void Free(Effect effect)
    {
        if (effect == null || effect.isFree || effect.unmanaged) return;
        if (manager == null) Init();
        effect.isFree = true;
        effect.freeTime = Clock.RealNow;
        effect.Object.IsOn = false;
        effect.Object.SetParent(manager.Object, keepPlace: false);
        RestingOf(effect.Name).Enqueue(effect);
    }

    // ---- making ----

    /// <param name="modelScale">0 leaves the size as it is.</param>
    /// <param name="orderOwner">The renderer that it is drawn with, <paramref name="order"/> in front of it.</param>
    public static Effect CreateEffect(string effectType, string effectSubName, Color effectColor, float modelScale, Style style,
        Vector3 position, float angle, SceneObject parent = null, Renderer orderOwner = null, int order = 0)
    {
        if (effectType == None || effectSubName == None) return null;
        var type = FullType(effectType, effectSubName);
        if (DefineEffectStyle.Get(style, type) is not { protoType: not null } look) return null;
        if (manager == null) Init();

        var effect = Take(PoolKey(style, type), look.protoType);
        var thing = effect.Object;
        thing.SetParent(parent != null ? parent : manager.Object, keepPlace: false);
        thing.LocalScale = look.protoType.Original.LocalScale * look.Factor * (modelScale > 0 ? modelScale : 1);
        thing.Position = position with { Z = depth };
        thing.LocalAngle = angle;
        thing.IsOn = true;
        effect.freeTime = 0;
        effect.isFree = false;
        effect.unmanaged = false;

        effect.Init(look.ColorOr(effectColor));
        if (orderOwner != null) effect.SortOrder(orderOwner, order);
        else effect.SortAsAuthored();
        return effect;
    }

    public static Effect CreateEffect(string effectType, string effectSubName, Color effectColor, Style style, Vector3 position,
        SceneObject parent = null) => CreateEffect(effectType, effectSubName, effectColor, 0, style, position, 0, parent);

    public static T CreateEffect<T>(string effectType, string effectName, Color effectColor, Style style, Vector3 position,
        SceneObject parent = null) where T : class
    {
        var effect = CreateEffect(effectType, effectName, effectColor, style, position, parent);
        return effect != null ? effect.Get<T>() : null;
    }

    /// <summary>The flash where a shot strikes. Plainer displays show only every second one, or none.</summary>
    /// <param name="effectColor">With alpha 0, the faction's is taken.</param>
    public static Effect CreateHitEffect(string hitEffectName, int faction, Color effectColor, Vector3 position, SceneObject attachOn = null)
    {
        if (SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.PowerSaving) return null;
        if (SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.Low)
        {
            lowEffectLevelHitCreaterCounter = (lowEffectLevelHitCreaterCounter + 1) % 2;
            if (lowEffectLevelHitCreaterCounter == 0) return null;
        }
        var side = Common.factions[faction];
        return CreateEffect("Hit", hitEffectName, effectColor.A > 0 ? effectColor : side.mainColor, side.Style, position, attachOn);
    }

    static Effect Take(string poolKey, Template template)
    {
        if (RestingOf(poolKey).TryDequeue(out var effect))
        {
            if (effect != null) return effect;
            TavoLog.Warning("EffectManager._GetFromRecycle: get null from Recycle");
        }
        effect = template.Copy<Effect>(manager.Object);
        effect.Object.Name = poolKey;
        return effect;
    }

    static Queue<Effect> RestingOf(string poolKey)
    {
        if (!m_Recycle.TryGetValue(poolKey, out var resting)) m_Recycle[poolKey] = resting = [];
        return resting;
    }

    static string FullType(string type, string subName)
    {
        if (string.IsNullOrEmpty(subName)) return type;
        if (!fullTypes.TryGetValue((type, subName), out var full)) fullTypes[(type, subName)] = full = $"{type}_{subName}";
        return full;
    }

    static string PoolKey(Style style, string type)
    {
        if (!poolKeys.TryGetValue((style, type), out var key)) poolKeys[(style, type)] = key = $"{style}.{type}";
        return key;
    }
}
