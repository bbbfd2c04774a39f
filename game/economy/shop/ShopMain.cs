using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum ShopEnterCategory { Normal, Cruise, Endless, BlackMarket, P5v5 }

public class ShopMain : Component
{
    // PENDING(economy)
    public static bool isResObjectLoaded;
    public static void New() { }
    public static LoadWait ResObjectLoad() => new() { isDone = true };
    public static void UserObjectLoad() { }
    public static void Recycle() { }
    public static void Update() { }
    public static void OnUserSignOut() { }
    public static bool InitIAPAndAds() => true;
    public static bool InitAds() => InitIAPAndAds();
}
