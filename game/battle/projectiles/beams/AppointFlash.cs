using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lightning, which goes through shields. It hurts when it has played.</summary>
public class AppointFlash : Strike
{
    public float distance, effectDuration;
    protected AttackInfo m_Info;
    Unit m_Target;
    float m_AttackTimer, infoDistance, attackDistance, xScaleRandom;

    // Its shapes lie side by side in the picture.
    int subTextureCount;
    float textureV0, textureV1, lengthAdjust;

    public bool inAttack => m_AttackTimer > 0;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        distance = infoDistance = infoBullet.param.GetFloat("distance", 0);
        subTextureCount = Math.Max(1, looks.GetInt("subTextureCount", 0));
        effectDuration = looks.GetFloat("playDuration", 0);
        textureV0 = looks.GetFloat("textureV0", 0);
        textureV1 = looks.GetFloat("textureV1", 0);
        lengthAdjust = looks.GetFloat("lengthAdjust", 0);
    }

    public void Init(Unit unit) => OnInit(Vector2.Zero, Vector2.Zero, unit, -1, null);

    /// <returns>False when its owner is dead or it does not reach.</returns>
    public virtual bool Attack(Unit fromUnit, Unit t, AttackInfo info)
    {
        if (!m_myUnit.isAlive) return false;
        distance = info.bulletDistance >= 0 ? info.bulletDistance : infoDistance;
        faction = fromUnit.faction;
        if (!Touch(t, info)) return false;
        m_Target = t;
        m_Info = info;
        m_AttackTimer = effectDuration;
        xScaleRandom = Dice.Looks.Range(0.85f, 1.15f);
        Show(0);
        StrikeAfter(effectDuration, fromUnit, info);
        return true;
    }

    // A miss leaves the record as it is: lightning that has struck does its damage, even if the ship slips away meanwhile.
    bool Touch(Unit target, AttackInfo info)
    {
        if (!Reaches(probe, target, info)) return false;
        _targetPick.CopyFrom(probe);
        attackDistance = lengthToPick + lengthAdjust;
        return true;
    }

    protected virtual bool Reaches(TargetPick pick, Unit target, AttackInfo info) =>
        pick.PickAppointed_IgnoreShield(target, origin, Object.Up, distance);

    protected override void Animate()
    {
        if (!inAttack) return;
        m_AttackTimer -= Clock.Delta;
        if (m_Target == null || !m_Target.isAlive || !inAttack)
        {
            EndAttack();
            return;
        }
        Touch(m_Target, m_Info);
        Show((int)Maths.Lerp(0, subTextureCount, 1 - m_AttackTimer / effectDuration - 0.01f));
    }

    void Show(int shape)
    {
        LayTexture(_renderer.Mesh.Uvs, textureV0, textureV1, (float)shape / subTextureCount, (shape + 1f) / subTextureCount);
        _OnUpdateMesh(xScaleRandom, attackDistance);
    }

    protected override void _TakeAttack(Unit fromUnit, AttackInfo info, Vector2 fromPos) => Land(fromUnit, info, fromPos, infoHitEffect);

    public override void EndAttack()
    {
        m_Target = null;
        m_AttackTimer = 0;
        Hide();
    }
}

/// <summary>Lightning that a shield stops, unless the packet says otherwise.</summary>
public class AppointFlashN : AppointFlash
{
    protected override bool Reaches(TargetPick pick, Unit target, AttackInfo info) =>
        info.shieldIgnore ? base.Reaches(pick, target, info) : pick.PickAppointed(target, origin, Object.Up, distance);
}
