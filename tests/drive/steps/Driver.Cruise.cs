using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// What luck and the calendar decide for a cruise, and a screen to which no button leads.
sealed partial class Driver
{
    /// <summary>The first fleet's enemy goes, and one of this kind comes.</summary>
    static IEnumerable Meet(string enemy)
    {
        foreach (var wait in UntilQuiet()) yield return wait;
        var (fleet, kind) = (KzWorldData.cruiseFleets.Get(1), Enum.Parse<KzCruiseMode>(enemy));
        foreach (var wait in Until(() => fleet.cruiseEnemy.isReady ? null : "the fleet has no battle waiting.")) yield return wait;
        fleet.nextModeSuggest = kind;
        fleet.cruiseEnemy.DTRL_Clear(fleet);
        foreach (var wait in Until(() => fleet.cruiseEnemy is { isReady: true } met && met.mode == kind ? null : "no such enemy has come."))
            yield return wait;
        foreach (var wait in Rest(0.7f)) yield return wait;
    }

    static IEnumerable ShowFleetList()
    {
        var page = KzCruisePage.instance;
        page.panelMainView.Hide(0);
        Resources.Load<Template>("GUI/Cruise/FleetList").Copy<KzCruiseFleetMainListPanel>(page.Object).Init();
        yield return null;
    }

    /// <summary>
    /// Lets time pass until the week is over and is being counted. The game stays signed in, and hears of it from the server.
    /// </summary>
    static IEnumerable EndWeek()
    {
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        foreach (var wait in LetPass(server.Calendar.WeekEnd - server.Now - TimeSpan.FromSeconds(5))) yield return wait;
        foreach (var wait in Until(() => ServerState.cruiseSettle ? null : "the week is not being counted.")) yield return wait;
    }
}
