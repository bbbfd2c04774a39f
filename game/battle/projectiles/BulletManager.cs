using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(weapons)
public class BulletManager : Component
{
    public static void Init() { }
    public static void Clear() { }
    public static IBullet CreateBullet(string bulletName, Vector2 dir, Vector2 position, Unit fromUnit, AttackInfo info) => null;
    public static IBullet CreateAOE(string bulletName, Vector2 position, AttackInfo info, Unit fromUnit, int faction, int playerId) => null;
    public static SceneObject CreateUnmanaged(string bulletName, Unit unit) => null;

    /// <summary>Makes one and fixes it to a fire point or a ship, facing the same way; null when it is of another kind.</summary>
    public static T CreateUnmanaged<T>(string bulletName, Unit unit, SceneObject holder, float depth = 0) where T : Projectile => null;
}
