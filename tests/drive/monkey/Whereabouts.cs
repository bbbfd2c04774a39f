using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

/// <summary>Where the monkey is, layer by layer, and for how long it has been there. Whatever it cannot leave has no way on.</summary>
sealed class Whereabouts
{
    const int DeedsInRoom = 70, DeedsInDialog = 25, DeedsInBattle = 40, DeedsAtTitle = 8;    // until it wants to leave
    const int DeedsUntilTrapped = 150;    // from then on
    const float SecondsUntilTrapped = 150;    // as well: a crowded machine loads and answers slowly
    const float DeedUnderDialog = 0.3f;
    const string Guide = "guide";

    sealed class Stay(string name, int deedsUntilBored)
    {
        public readonly string Name = name;
        public float DeedsLeft = deedsUntilBored;
        public float BoredSince;
    }

    readonly SortedDictionary<string, (int Visits, int Deeds, float Seconds)> met = [];
    List<Stay> stays = [];
    float lastLook = Clock.RealNow;

    /// <summary>The page or battle, and the dialogs over it from the bottom up.</summary>
    public string Place => string.Join(" > ", stays.Select(stay => stay.Name));

    public string Room => stays[0].Name;
    public bool IsInBareRoom => stays.Count == 1;

    public bool IsBored => stays.Exists(stay => stay.DeedsLeft < 0);
    public bool IsBoredOfRoom => stays[0].DeedsLeft < 0;

    /// <summary>What it has tried to leave for too long, or null.</summary>
    public string Trap =>
        stays.FindLast(stay => stay.DeedsLeft < -DeedsUntilTrapped && Clock.RealNow > stay.BoredSince + SecondsUntilTrapped)?.Name;

    public void Look()
    {
        if (stays.Count > 0) Count(stays[^1].Name, seconds: Clock.RealNow - lastLook);
        lastLook = Clock.RealNow;
        stays = [.. Layers().Select(layer => stays.Find(stay => stay.Name == layer.Name) ?? Arrive(layer))];
    }

    public void CountDeed()
    {
        Count(stays[^1].Name, deeds: 1);
        var inUse = stays.FindLast(stay => stay.Name != Guide);
        foreach (var stay in stays)
        {
            if (stay.DeedsLeft >= 0) stay.BoredSince = Clock.RealNow;
            stay.DeedsLeft -= stay == inUse || stay == stays[^1] ? 1 : DeedUnderDialog;
        }
    }

    Stay Arrive(Stay stay)
    {
        Count(stay.Name, visits: 1);
        return stay;
    }

    void Count(string name, int visits = 0, int deeds = 0, float seconds = 0)
    {
        var before = met.GetValueOrDefault(name);
        met[name] = (before.Visits + visits, before.Deeds + deeds, before.Seconds + seconds);
    }

    static IEnumerable<Stay> Layers()
    {
        var isInLobby = KzLobbyMain.instance != null && KzLobbyMain.instance.Object.IsActive && LobbyPageManager.CurPage != null;
        if (BattleMain.current != null && BattleMain.current.initBattleOK)
            yield return new($"{(KzBattle.isGameStop ? "result" : "battle")} {KzBattle.gameMode}", DeedsInBattle);
        else if (isInLobby) yield return new($"page {LobbyPageManager.CurPage.Name}", DeedsInRoom);
        else yield return new($"scene {Scene.Active.Name}", DeedsAtTitle);

        var overPage = isInLobby ? KzLobbyMain.pageMDManager.callStack : [];
        var overAll = TavoModalDialogManager.inModel ? TavoModalDialogManager.instance.callStack : [];
        foreach (var dialog in overPage.Concat(overAll)) yield return new($"dialog {dialog.Name}", DeedsInDialog);
        if (TavoUIGuide.isGuiding) yield return new(Guide, DeedsInRoom);
    }

    /// <summary>A line for each kind of place. The seconds are those in which it lay on top.</summary>
    public IEnumerable<string> Report()
    {
        var all = met.Values.Sum(each => each.Seconds);
        foreach (var kind in met.GroupBy(each => each.Key.Split(' ')[0]))
        {
            var places = kind.Select(each => $"{each.Key.Split(' ')[^1]} {each.Value.Visits}x {each.Value.Seconds:0}s");
            yield return $"{kind.Key}: {kind.Count()} in {kind.Sum(each => each.Value.Seconds) / all:0%} of the time: {string.Join(", ", places)}";
        }
    }
}
