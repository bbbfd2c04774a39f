using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Films one ship for its card in the fleet view.</summary>
public class KzFleetViewRRTCamera : Component
{
    public SceneObject point => Object;    // PENDING(editors)
}
