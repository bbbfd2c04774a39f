using System.Collections;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// What happens around the work on a ship.
sealed partial class Driver
{
    const string NothingThere = "540 6";

    /// <summary>A popup that has only just opened ignores the first tap.</summary>
    IEnumerable TapAway()
    {
        for (var tries = 0; TavoModalDialogManager.instance.callStack.Last?.Value is TavoModalDialogPopup popup; tries++)
        {
            if (tries == 10) throw new StepFailed($"{popup.Name} does not close.");
            foreach (var wait in Tap(NothingThere)) yield return wait;
        }
    }

    /// <summary>Parts are rolled, so a script cannot know where one lies.</summary>
    static IEnumerable NameSpare(string kindOrQuality)
    {
        foreach (var cell in Everywhere<PartCellBase>().Where(cell => cell.Name == "Spare")) cell.Object.Name = "Part";
        foreach (var wait in Until(() => First() == null ? "no such spare part is on the screen." : null)) yield return wait;
        First().Object.Name = "Spare";

        PartCellBase First() => Everywhere<PartCellBase>().FirstOrDefault(cell => IsWanted(cell.partData) && cell.Object.Rect.IsOnScreen);
        bool IsWanted(DataPart part) =>
            part is { isInstalled: false, isLock: false } && (kindOrQuality == $"{part.sub}" || kindOrQuality == $"{part.quality}");
    }

    /// <summary>The server hangs up. The game comes back by itself, with all that was arranged.</summary>
    static IEnumerable DropLine()
    {
        KzWorldData.LazyPush();    // else the next one might be cut off, which is logged as an error
        foreach (var wait in UntilAllIsSent()) yield return wait;
        var record = KzWorldData.customUnits.all.Values.First();
        CutLine(TimeSpan.Zero);
        foreach (var wait in Until(() => KzWorldData.customUnits.all.ContainsValue(record) ? "the game has not signed in again." : null))
            yield return wait;
        foreach (var wait in UntilQuiet()) yield return wait;
    }
}
