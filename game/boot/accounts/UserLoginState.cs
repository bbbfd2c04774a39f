using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Whether a friend is there.</summary>
public static class UserLoginState
{
    public const int Error = -1, Offline = 0, Online = 1, LoseHeart = 2;

    // A friend whose heartbeat is lost is shown as gone.
    static readonly string[] names = ["Offline", "Online", "Offline"], realNames = ["Offline", "Online", "LoseHeart"];

    public static bool IsError(int state) => state < 0;
    public static string GetStateName(int state) => NameOf(state, names);
    public static string GetStateRealName(int state) => NameOf(state, realNames);
    public static string GetStateNameText(int state) =>
        state is >= 0 and <= 2 ? TavoLocalization.GetScene("FriendLoginState", names[state]) : nameof(Error);

    static string NameOf(int state, string[] names) => state >= 0 && state < names.Length ? names[state] : nameof(Error);
}
