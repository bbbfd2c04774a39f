using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>For the pieces of a model that look different in each skin.</summary>
public interface IChangeSkin
{
    void MC_ChangeSkin(int slot);
}

/// <summary>
/// How a unit, a part or a projectile looks: its colour, size and named points. What it plays on request is in
/// Model.Effects.cs and Model.Animations.cs.
/// </summary>
public partial class Model : Component
{
    public Collider mainCollider;
    public InfoModel infoModel;
    public InfoEffectList infoEffectList = [];
    public Color color;
    public float scale = 1;
    public int faction;

    Renderer _mainRenderer;
    SceneObject _effectNode;
    Dictionary<string, SceneObject> points;
    Dictionary<string, List<SceneObject>> pointLists;
    bool hasDelayedCalls;

    /// <summary>Effects are drawn in order with this one.</summary>
    public Renderer mainRenderer => _mainRenderer;

    /// <summary>Carries the effects that move with the model. Most projectiles never need one, so it is made when asked for.</summary>
    public SceneObject effectTempNode => _effectNode != null ? _effectNode : _effectNode = new SceneObject("EffectNode", Object);

    Style style => Common.factions[faction].Style;

    /// <summary>Called once for each object.</summary>
    /// <param name="scale">0 leaves the template's size.</param>
    public void New(InfoModel infoModel, InfoEffectList effectList, Color color, int faction, float scale, string skinName)
    {
        this.infoModel = infoModel;
        this.color = color;
        this.faction = faction;
        if (scale > 0)
        {
            this.scale = scale;
            Object.LocalScale *= new Vector2(scale);
        }
        _mainRenderer = Object.GetBelow<Renderer>(inactiveToo: true);
        animators = [.. Object.AllBelow<Animator>(inactiveToo: true)];
        foreach (var piece in Object.AllBelow<ISetColor>(inactiveToo: true)) piece.SetColor(color);

        infoEffectList = [];
        infoEffectList.Merge(infoModel?.effectList);
        if (infoModel != null && !string.IsNullOrEmpty(skinName)) PutOnSkin(skinName);
        infoEffectList.Merge(effectList);

        CreateLastingEffects();
        spriteAnims = [.. Object.AllBelow<SpriteAnim>(inactiveToo: true)];
        effectOnChildren = EffectManager.CreateChildrenEffect(Object, mainRenderer, faction, color, this.scale, style) ?? [];
    }

    void PutOnSkin(string name)
    {
        if (infoModel.skinList.Get(name) is not { } skin)
        {
            TavoLog.Error($"Model \"{infoModel.name}\" has no skin \"{name}\".");
            return;
        }
        infoEffectList.Merge(skin.effectList);
        Object.Tell<IChangeSkin, int>(skin.slot, static (piece, slot) => piece.MC_ChangeSkin(slot), below: true);
    }

    /// <summary>Called when the model's owner comes back from a pool.</summary>
    public void Init()
    {
        foreach (var effect in effectOnChildren) effect.Reset();
    }

    /// <summary>Called when the model's owner is freed: nothing that was begun reaches into the next life.</summary>
    public void Free()
    {
        if (hasDelayedCalls) Tween.Kill(this);
        hasDelayedCalls = false;
        EndEffects();
        if (infoModel == null) return;
        foreach (var anim in infoModel.animList.Values) StopAnim(anim);
    }

    // Calls back in real time, since the animation or effect that it waits for may run in real time, too.
    void CallAfter(float seconds, Action call)
    {
        if (call == null) return;
        if (seconds <= 0)
        {
            call();
            return;
        }
        hasDelayedCalls = true;
        Tween.After(seconds, call).OnRealTime().Tag(this);
    }

    // ---- named points; each is searched for once ----

    /// <summary>The point of that name; the model itself when it has no such point.</summary>
    public SceneObject FindPoint(string name) => Point(name, isForEffect: false);

    /// <summary>The point of that name for an effect; the effect node when the model has no such point.</summary>
    public SceneObject FindPoint_Effect(string name) => Point(name, isForEffect: true);

    SceneObject Point(string name, bool isForEffect)
    {
        points ??= [];
        if (points.TryGetValue(name, out var point)) return point;
        point = Object.FindBelow(name);
        if (point == null) point = isForEffect ? effectTempNode : Object;
        return points[name] = point;
    }

    public List<SceneObject> FindPoints(string name)
    {
        pointLists ??= [];
        if (pointLists.TryGetValue(name, out var found)) return found;
        Collect(Object, name, found = []);
        return pointLists[name] = found;
    }

    static void Collect(SceneObject parent, string name, List<SceneObject> found)
    {
        foreach (var child in parent.Children)
        {
            if (child.Name == name) found.Add(child);
            Collect(child, name, found);
        }
    }
}
