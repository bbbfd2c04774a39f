using Lampwarden.Engine;

namespace Lampwarden.Game;

public class KzItemDropper : Component
{
    public void Drop() { }    // PENDING(lane)
}
