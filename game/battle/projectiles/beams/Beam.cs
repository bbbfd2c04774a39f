using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A strip of light from its object along the object's up. It stays with its owner and is shown when it is needed.</summary>
public abstract class Beam : Projectile
{
    /// <summary>What the packets of beams give as their speed.</summary>
    public const float Speed = 9999;

    // The size of the muzzle's glow in half widths of the strip, and the half width from which on it grows no more: the strip of
    // lightning is wide but mostly empty.
    const float rootSize = 4, widestRoot = 60;

    public float width;
    protected readonly TargetPick _targetPick = new();
    protected Unit m_myUnit;
    protected MeshRenderer _renderer;

    /// <summary>A glow of the size 1 that hides the strip's straight edge at the muzzle; a template may do without.</summary>
    SceneObject root;

    /// <summary>The sub-name of the effect where the beam strikes.</summary>
    protected string infoHitEffect;

    protected Param looks => model.infoModel.param;
    protected Vector2 origin => Object.Position2;
    protected float lengthToPick => Vector2.Distance(origin, _targetPick.point);

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        var ownWidth = infoBullet.param.GetFloat("width", -1);
        var paintedWidth = looks.GetFloat("width", 0);
        width = ownWidth > 0 ? ownWidth : paintedWidth;
        infoHitEffect = looks.GetStr("hitEffect", "");

        root = Object.Find("Root");
        _renderer = Get<MeshRenderer>();
        _renderer.SortingLayer = SortingLayer.Flyer;
        _renderer.Order = -10;
        _renderer.On = false;

        // The corners: left and right at the owner, left and right at the far end. A painted light has its colour already.
        _renderer.Mesh = new Mesh();
        var tint = Get<PaintedLight>() != null ? Color.White : model.color;
        for (var i = 0; i < 4; i++) _renderer.Mesh.AddPoint(Vector2.Zero, Vector2.Zero, tint);
        _renderer.Mesh.AddQuad(0, 1, 3, 2);
        LayTexture(_renderer.Mesh.Uvs, 0, 1);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        m_myUnit = fromUnit;
    }

    public void PointAt(Vector2 point)
    {
        if (point != origin) Object.Up = point - origin;
    }

    /// <summary>Shows it.</summary>
    /// <param name="growth">A share of its width.</param>
    /// <param name="length">In the world, however large the ship that carries it is drawn.</param>
    protected virtual void _OnUpdateMesh(float growth, float length)
    {
        var corner = new Vector2(width * model.scale * growth / 2, length) / Object.Scale;
        var points = _renderer.Mesh.Points;
        (points[0], points[1]) = (new Vector2(-corner.X, 0), new Vector2(corner.X, 0));
        (points[2], points[3]) = (new Vector2(-corner.X, corner.Y), corner);
        _renderer.On = true;
        if (root == null) return;
        root.LocalScale = new Vector2(rootSize * Math.Min(corner.X, widestRoot));
        root.IsOn = true;
    }

    protected void Hide()
    {
        if (_renderer != null) _renderer.On = false;
        if (root != null) root.IsOn = false;
    }

    /// <summary>Which stretch of the picture lies on the strip; near and far count upwards from its lower edge.</summary>
    internal static void LayTexture(List<Vector2> uvs, float near, float far, float left = 0, float right = 1)
    {
        (uvs[0], uvs[1]) = (new Vector2(left, 1 - near), new Vector2(right, 1 - near));
        (uvs[2], uvs[3]) = (new Vector2(left, 1 - far), new Vector2(right, 1 - far));
    }

    /// <summary>A glow for one of its ends, which it keeps for life; null on the poorest picture.</summary>
    protected T MakeGlow<T>(Color color, bool always = false) where T : Effect
    {
        if (!always && SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.PowerSaving) return null;
        var effect = EffectManager.CreateUnmanagedEffect("Hit", infoHitEffect, color, Common.factions[faction].Style, _renderer, 1, Object);
        if (effect == null) return null;
        effect.Stop();
        return effect as T;
    }

    protected static void Light(Effect glow, bool isLit)
    {
        if (glow == null) return;
        if (isLit) glow.Play();
        else glow.Stop();
    }

    protected void PutGlow(Effect glow, float distance)
    {
        if (glow != null) glow.Object.Position2 = origin + Object.Up * distance;
    }

    /// <summary>The share of a time that has passed; a time of 0 counts as over.</summary>
    protected static float Share(float passed, float whole) => whole > 0 ? Maths.Clamp01(passed / whole) : 1;
}
