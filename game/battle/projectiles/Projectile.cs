using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Anything that a weapon or a skill puts into the field. Most are launched, end, and wait in the pool for the next shot;
/// beams and flames stay with their owner instead.
/// </summary>
public abstract class Projectile : Component, IBullet
{
    public int faction;

    public float freeTime { get; set; }
    public Model model { get; private set; }
    public bool isFree { get; private set; }

    /// <summary>False for a projectile that its owner keeps: that one is never freed.</summary>
    public bool isPooled { get; internal set; }

    public virtual void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        this.model = model;
        this.faction = faction;
    }

    public virtual void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info) => isFree = false;
    public virtual void OnFree() { }

    public virtual void Free()
    {
        if (isFree) return;
        isFree = isPooled;
        OnFree();
        if (!isPooled) return;
        model.Free();
        BulletManager.Free(this);
    }
}
