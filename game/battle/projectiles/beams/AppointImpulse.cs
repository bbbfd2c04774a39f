using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A short pulse that swells on its target and fades. It hurts halfway through.</summary>
public class AppointImpulse : Strike
{
    public float playDuration;
    Weapon weapon;
    Unit m_Target;
    AttackInfo m_Info;
    HitImpulseEffect m_HitEffect;
    float m_GrowthTime, fireRotateStopCD, infoDistance, textureLength;
    float m_GrowthTimer, m_DisappearTimer, lastAttackDistance;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        infoDistance = infoBullet.param.GetFloat("distance", 0);
        textureLength = looks.GetFloat("textureLength", 300);
        playDuration = infoBullet.param.GetFloat("playDuration", 0);
        fireRotateStopCD = infoBullet.param.GetFloat("weaponFireRotateStopCD", 0);
        m_GrowthTime = playDuration - fireRotateStopCD;
        m_HitEffect = MakeGlow<HitImpulseEffect>(model.color);
        if (m_HitEffect != null) m_HitEffect.SetTime(0.75f * m_GrowthTime, fireRotateStopCD);
    }

    public void Init(Unit fromUnit, Weapon weapon)
    {
        this.weapon = weapon;
        OnInit(Vector2.Zero, Vector2.Zero, fromUnit, -1, null);
    }

    public void Attack(Unit fromUnit, Unit t, AttackInfo info)
    {
        if (!m_myUnit.isAlive || !t.isAlive) return;
        faction = fromUnit.faction;
        if (!Touch(t, info)) return;
        m_Target = t;
        m_Info = info;
        m_GrowthTimer = m_GrowthTime;
        m_DisappearTimer = 0;
        PutGlow(m_HitEffect, lastAttackDistance);
        Light(m_HitEffect, true);
        StrikeAfter(playDuration / 2, fromUnit, info);
    }

    // A miss leaves the record as it is, so a pulse that has touched does its damage.
    bool Touch(Unit target, AttackInfo info)
    {
        if (!probe.PickAppointed(target, origin, Object.Up, info.bulletDistance >= 0 ? info.bulletDistance : infoDistance)) return false;
        _targetPick.CopyFrom(probe);
        lastAttackDistance = lengthToPick;
        return true;
    }

    protected override void Animate()
    {
        if (m_Target != null) Grow();
        else if (m_DisappearTimer > 0) Fade();
    }

    // When its target dies, it still swells halfway.
    void Grow()
    {
        var growth = Share(m_GrowthTime - m_GrowthTimer, m_GrowthTime);
        m_GrowthTimer -= Clock.Delta;
        var isOnTarget = m_Target.isAlive ? Touch(m_Target, m_Info) : m_GrowthTimer > m_GrowthTime / 2;
        Show(growth);
        if (!isOnTarget || m_GrowthTimer <= 0) _EnterDisappear();
    }

    void _EnterDisappear()
    {
        m_Target = null;
        m_DisappearTimer = fireRotateStopCD;
        if (weapon != null) weapon.FireRotateStopCD(fireRotateStopCD);
        Light(m_HitEffect, false);
        if (m_DisappearTimer <= 0) EndAttack();
    }

    void Fade()
    {
        Show(Share(m_DisappearTimer, fireRotateStopCD));
        m_DisappearTimer -= Clock.Delta;
        if (m_DisappearTimer <= 0) EndAttack();
    }

    void Show(float growth)
    {
        PutGlow(m_HitEffect, lastAttackDistance);
        LayTexture(_renderer.Mesh.Uvs, -growth, lastAttackDistance / textureLength - growth);
        _OnUpdateMesh(growth, lastAttackDistance);
    }

    protected override void _TakeAttack(Unit fromUnit, AttackInfo info, Vector2 fromPos) => Land(fromUnit, info, fromPos, EffectManager.None);

    public override void EndAttack()
    {
        m_Target = null;
        m_GrowthTimer = m_DisappearTimer = 0;
        Hide();
        Light(m_HitEffect, false);
    }
}
