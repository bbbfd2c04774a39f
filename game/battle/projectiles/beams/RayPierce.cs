using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A ray of fixed length and width, which strikes every enemy within it once.</summary>
public class RayPierce : Strike
{
    const float RAY_SHOW_GROW = 0.2f, RAY_SHOW_DURATION = 0.4f, RAY_TAKE_ATTACK = 0.15f;

    static readonly Collider[] crossed = new Collider[1024];

    public float distance;
    public bool inAttacking;
    readonly AttackUtils.AttackRangeFilter m_Filter = new();
    float m_AttackTimer;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        distance = infoBullet.param.GetFloat("distance", 0);
        _renderer.Order = 100;

        // It ends in empty space, where no glow hides its edge.
        var colors = _renderer.Mesh.Colors;
        colors[2] = colors[3] = colors[0].WithAlpha(0.15f);
        LayTexture(_renderer.Mesh.Uvs, 0, distance / looks.GetFloat("textureLength", 100));
    }

    public void Init(Unit fromUnit) => OnInit(Vector2.Zero, Vector2.Zero, fromUnit, -1, null);

    /// <summary>Nothing happens while the last shot is still seen.</summary>
    public void Attack(AttackInfo info)
    {
        // The base of a drill is only a mark, and has no hit points.
        var canShoot = m_myUnit.isAlive || m_myUnit is EmptyUnit;
        if (!canShoot || inAttacking) return;
        inAttacking = true;
        m_AttackTimer = 0;
        StrikeAfter(RAY_TAKE_ATTACK, m_myUnit, info);
    }

    protected override void Animate()
    {
        if (!inAttacking) return;
        m_AttackTimer += Clock.Delta;
        if (m_AttackTimer > RAY_SHOW_DURATION) EndAttack();
        else _OnUpdateMesh(Maths.PingPong(m_AttackTimer, RAY_SHOW_GROW) / RAY_SHOW_GROW, distance);
    }

    protected override void _TakeAttack(Unit fromUnit, AttackInfo info, Vector2 fromPos)
    {
        if (fromUnit == null) return;
        var enemies = LayerManager.GetLayer(fromUnit).oppUnitMask;
        var count = Collisions.Box(origin + Object.Up * distance / 2, new Vector2(width, distance), Object.Angle, enemies, crossed);
        m_Filter.Clear();
        foreach (var collider in crossed.AsSpan(0, count))
        {
            if (collider == null || !_targetPick.From(collider, origin)) continue;
            if (_targetPick.shield != null && !_targetPick.shield.IsWork()) continue;
            _targetPick.ToShield();
            if (m_Filter.Test(_targetPick) && !_targetPick.ownUnit.IsProjectByOtherShield())
                info.AttackOn(_targetPick, origin, fromUnit, info.hitEffect, faction, null);
        }
    }

    public override void EndAttack()
    {
        inAttacking = false;
        Hide();
    }
}
