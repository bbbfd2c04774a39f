using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>What steers a projectile. Its definition names the class.</summary>
public interface IBullet
{
    /// <summary>Called at every launch.</summary>
    void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info);

    /// <summary>Called once, when the projectile is made.</summary>
    void OnNew(Model model, InfoBullet infoBullet, int faction);
    void OnFree();
    void Free();

    /// <summary>Real time at which it last went back to the pool.</summary>
    float freeTime { get; set; }
    SceneObject Object { get; }
    Model model { get; }
    bool isFree { get; }
}
