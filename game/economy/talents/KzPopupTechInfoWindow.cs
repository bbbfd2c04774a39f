using Lampwarden.Engine;

namespace Lampwarden.Game;

public class KzPopupTechInfoWindow : Component
{
    // PENDING(economy)
    public static void HideTech() { }
}
