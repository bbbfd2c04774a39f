using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// Effects outside the pool: flames, lights and trails that are made once and stay on their model.
public partial class EffectManager
{
    /// <summary>A node of a model whose name begins with one of these gets the effect of that type.</summary>
    static readonly string[] m_ChildEffectName = ["Indicator", "Drone", "Light", "Halo", "MovePS", "Trail"];

    /// <summary>From this one on the effects are mere ornament, and the middle display makes only every third.</summary>
    const int middleEffectLevelChildCreateRangeStart = 3;
    static int middleEffectLevelChildCreateCounter;

    public static Effect CreateUnmanagedEffect(string effectType, string effectSubName, Color color, Style style,
        Renderer mainRenderer = null, int order = 0, SceneObject parent = null)
    {
        if (effectType == None || effectSubName == None) return null;
        if (DefineEffectStyle.Get(style, FullType(effectType, effectSubName)) is not { protoType: not null } look) return null;
        var effect = look.protoType.Copy<Effect>();
        effect.Object.LocalScale *= look.Factor;
        if (parent != null) effect.Object.SetParent(parent);
        return BeginUnmanaged(effect, look.ColorOr(color), mainRenderer, order);
    }

    public static Effect CreateEffectOnModelPoint(string effectType, string effectSubName, SceneObject pointOn, int faction, Color color,
        float modelScale, Style style, Renderer orderOwner, int order)
    {
        if (DefineEffectStyle.Get(style, FullType(effectType, effectSubName)) is not { protoType: not null } look) return null;
        var effect = FixOn(pointOn, look.protoType, new Vector2(look.Factor * modelScale));
        return BeginUnmanaged(effect, look.ColorOr(color), orderOwner, order);
    }

    /// <summary>What follows the first "_" in the child's name is the sub name: "FlameMain_S" gets "Flame_S".</summary>
    public static Effect CreateEffectOnChild(string effectType, SceneObject child, int faction, Color modelColor, float modelScale,
        Style style, Renderer orderOwner, int order)
    {
        if (DefineEffectStyle.Get(style, KzUtils.GetStyleFromName(effectType, child.Name)) is not { protoType: not null } look) return null;
        var effectScale = look.Factor * modelScale;
        var effect = FixOn(child, look.protoType, effectScale * child.LocalScale);
        var color = look.ColorOr(modelColor);
        if (child.Get<EffectParams>() is { } tuning)
        {
            effect.ApplyParams(tuning, color, effectScale);
            if (tuning.useColor) color = tuning.color;
        }
        return BeginUnmanaged(effect, color, orderOwner, order);
    }

    /// <summary>Gives the nodes of a new model their lights and trails, as far as the display allows. Null when none was made.</summary>
    public static List<Effect> CreateChildrenEffect(SceneObject go, Renderer orderOwner, int faction, Color color, float modelScale, Style style)
    {
        if (SystemOptionHelper.displayEffectLevel > DisplayEffectLevel.Middle) return null;
        List<Effect> made = null;
        for (var i = 0; i < go.ChildCount; i++)
        {
            var child = go.Child(i);
            var kind = ChildEffectKindOf(child);
            if (kind < 0 || IsThinnedOut(kind)) continue;
            if (child.ChildCount > 0)
            {
                child.Child(0).Get<Effect>()?.Play();
                continue;
            }
            var effect = CreateEffectOnChild(m_ChildEffectName[kind], child, faction, color, modelScale, style, orderOwner,
                KzConst.sortLayerEffectOrder);
            if (effect != null) (made ??= []).Add(effect);
        }
        return made;
    }

    /// <summary>Begins the lights and trails of a model anew, in the colour of the unit's faction.</summary>
    public static void RestartEffect(SceneObject transform, Unit u)
    {
        var color = Common.factions[u.faction].mainColor;
        for (var i = 0; i < transform.ChildCount; i++)
        {
            var child = transform.Child(i);
            if (ChildEffectKindOf(child) >= 0 && child.ChildCount > 0) child.Child(0).Get<Effect>()?.Init(color);
        }
    }

    /// <summary>The effect on the node of that name, or null.</summary>
    public static T GetEffect<T>(SceneObject transform, string effectType) where T : class =>
        transform.Find(effectType) is { ChildCount: > 0 } node ? node.Child(0).Get<T>() : null;

    static int ChildEffectKindOf(SceneObject node)
    {
        for (var kind = 0; kind < m_ChildEffectName.Length; kind++)
            if (node.Name.StartsWith(m_ChildEffectName[kind], StringComparison.Ordinal)) return kind;
        return -1;
    }

    static bool IsThinnedOut(int kind)
    {
        if (SystemOptionHelper.displayEffectLevel != DisplayEffectLevel.Middle || kind < middleEffectLevelChildCreateRangeStart) return false;
        middleEffectLevelChildCreateCounter = (middleEffectLevelChildCreateCounter + 1) % 3;
        return middleEffectLevelChildCreateCounter != 0;
    }

    // The copy wakes before it joins its node. The node may be asleep, and the effect must be ready for Init all the same.
    static Effect FixOn(SceneObject node, Template template, Vector2 worldScale)
    {
        var effect = template.Copy<Effect>();
        var thing = effect.Object;
        thing.LocalScale *= worldScale;
        thing.SetParent(node);
        thing.LocalPosition = new Vector3(0, 0, -0.01f);
        thing.LocalAngle = 0;
        return effect;
    }

    static Effect BeginUnmanaged(Effect effect, Color color, Renderer orderOwner, int order)
    {
        effect.unmanaged = true;
        effect.SortOrder(orderOwner, order).Init(color);
        return effect;
    }
}
