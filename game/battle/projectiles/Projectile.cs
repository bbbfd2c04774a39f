using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public abstract class Projectile : Component, IBullet
{
    public int faction;
    public float freeTime { get; set; }
    public Model model { get; private set; }
    public bool isFree { get; protected set; }
    public virtual void OnNew(Model model, InfoBullet infoBullet, int faction) => this.model = model;
    public virtual void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info) { }
    public virtual void OnFree() { }
    public virtual void Free() { }
}
