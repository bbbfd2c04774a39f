using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Drive;

// For what a lesson points at and a script has no name for.
sealed partial class Driver
{
    /// <summary>Taps what the guide has lit, or drags from the one light to the other.</summary>
    IEnumerable FollowGuide()
    {
        foreach (var wait in Until(() => TavoUIGuide.instance.focusMask.Asked.Any() ? null : "the guide has lit nothing.")) yield return wait;
        var places = TavoUIGuide.instance.focusMask.Asked.Select(PointName).ToList();
        foreach (var wait in places is [var from, var to] ? Drag(from, to) : Tap(places[0])) yield return wait;
    }

    /// <summary>Which dialogs come depends on the dice; a player taps through them as they come, and takes Oyle's advice.</summary>
    IEnumerable Reach(string target, string orUntil = null)
    {
        var advice = new Queue<string>(["Upgrade/Upgrade", "Install", "Install"]);
        string[] waysOn = ["MessageBoxKzDialog/Skip", "Box/Later", "Box/OK"];
        float end = Clock.SinceStart + Patience, blockedAt = Clock.RealNow;
        while (Clock.RealNow < blockedAt + 0.4f)
        {
            foreach (var wait in Idle()) yield return wait;
            if (orUntil != null && Find(orUntil) != null) yield break;
            if (Obstacle(target) is not { } reason) continue;
            if (Clock.SinceStart > end) throw new StepFailed(reason);
            while (Find("MessageBoxFleetSuggest") != null && advice.TryDequeue(out var offer))
            {
                foreach (var wait in Rest(0.6f)) yield return wait;
                if (Find(offer) == null) continue;
                foreach (var wait in Tap(PointName(PlaceOf(offer)))) yield return wait;
            }
            var mask = TavoUIGuide.instance.focusMask;
            var step = Find("CloseTips") != null || Find("TouchTips") != null ? Tap("540 300")
                : Array.Find(waysOn, IsOnScreen) is { } button ? Tap(PointName(PlaceOf(button)))
                : mask.Asked.Any() && !(Find(target) != null && mask.LetsThrough(PlaceOf(target))) ? FollowGuide()
                : Array.Empty<Wait>();
            foreach (var wait in step) yield return wait;
            blockedAt = Clock.RealNow;
        }

        // Whether the thing is on the screen yet: some slide in from outside.
        static bool IsOnScreen(string name) => Find(name) is { } thing && Screen.Area.Contains(PlaceOf(thing));
    }

    /// <summary>
    /// From the end of a battle that was won to the lobby, by way of its chest. That also opens by itself after a countdown, and a
    /// slow machine may let it.
    /// </summary>
    /// <param name="picture">Of the open chest; may be empty.</param>
    IEnumerable Collect(string picture)
    {
        const string offer = "Rewards/Double", chest = "MessageBoxChest";
        foreach (var wait in Reach(offer, orUntil: chest)) yield return wait;
        if (Find(chest) == null)
            foreach (var wait in Tap(PointName(PlaceOf(offer)))) yield return wait;
        foreach (var wait in Do("wait", chest + "/Band/CloseTips")) yield return wait;
        if (picture != "")
            foreach (var wait in Picture(picture)) yield return wait;
        foreach (var wait in Reach("Rewards/Return")) yield return wait;
        foreach (var wait in Tap("Rewards/Return")) yield return wait;
    }

    static IEnumerable MakeDue(string lesson)
    {
        if (GameClient.isLoginOK) KzWorldData.LazyPush();
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        foreach (var wait in UntilQuiet()) yield return wait;
        var change = server.Worker.Ask(() =>
        {
            Freshman.Before(lesson, server.Players.Get(DataUser.instance.id));
            return true;
        });
        foreach (var wait in Await(change)) yield return wait;
        foreach (var wait in CloseDialogs()) yield return wait;    // the next login would open them again
        LobbyPageManager.ClearHistory();
        KzLobbyMain.enterPage = LobbyPageManager.homePage;
        foreach (var wait in LetPass(TimeSpan.Zero)) yield return wait;
    }

    static IEnumerable ShowGuide(string stage)
    {
        TavoUIGuide.Show(stage, null);
        return Rest(0.5f);
    }

    static string PointName(Vector2 point) => $"{point.X} {Screen.Height - point.Y}";
}
