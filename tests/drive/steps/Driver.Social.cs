using System.Collections;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

sealed partial class Driver
{
    /// <summary>Opens a ranking as the rank badges do, which have fetched the player's own places before.</summary>
    static IEnumerable OpenRanks(string list)
    {
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        for (var group = 0; group <= DataUserRank.RankQueryType_Max; group++) KzWorldData.rank.DTRL_GetRequest(group, force: true);
        foreach (var wait in UntilQuiet()) yield return wait;
        RankListPanel.ShowWindow(Enum.Parse<RankType>(list), 0);
    }
}
