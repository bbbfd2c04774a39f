using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One of the three bases of a side. They share one hull, and each can be hit only when its turret is gone.</summary>
public class SimpleUnitBase : SimpleUnit
{
    public SimpleUnitTurret turret;
    public BaseHull baseHull;
    public Collider regionCollider;
    bool isTurretLocked = true;

    public bool destroyed => baseHull.curHp < 1;

    protected override void Created() => regionCollider = Get<Collider>();

    /// <param name="turretName">Empty for a base without one.</param>
    public virtual void Init(BaseHull baseHull, PlayerData player, string turretName, int level, int star, int channel)
    {
        Valid();
        this.baseHull = baseHull;
        this.channel = channel;
        if (!string.IsNullOrEmpty(turretName))
            foreach (var point in Object.ChildrenWithPrefix("TurretPoint"))
                Mount((SimpleUnitTurret)UnitManager.CreateSimpleUnitNoReg(player, turretName, level, star, UnitHideFlag.Normal), point);
        isTurretLocked = false;
    }

    void Mount(SimpleUnitTurret newTurret, SceneObject point)
    {
        turret = newTurret;
        turret.Object.SetParent(point);
        turret.Object.LocalPosition = Vector3.Zero;
        turret.ResetPosition(point.Position2, playerId == 0 ? 0 : 180);
        turret.Invincible(false);
        turret.Valid();
        turret.Object.Add<KzUnitAI_Turret>().Init(playerId, channel);
        regionCollider.On = false;
    }

    public void LockTurretShield(bool isLock)
    {
        if (isLock == isTurretLocked) return;
        isTurretLocked = isLock;
        if (turret != null && turret.isAlive) turret.Invincible(isLock);
    }

    protected override void Step()
    {
        if (turret == null || turret.isDie) regionCollider.On = true;
        base.Step();
    }

    public override void TakeDamage(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage,
        bool overflow, IDamageSource damageSource)
    {
        if (!Common.isInBattle || !isAlive || destroyed) return;
        var loss = AttackCalc.DamageOnUnit(this, attacker, target, attackFromPos, info, crit, damage, overflow, damageSource);
        if (loss == 0) return;
        baseHull.curHp = AfterLoss(baseHull.curHp, loss);
        if (destroyed) CreditKill(attacker);
    }
}
