using System.Collections;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// Short cuts through the lobby, for scripts that are about one page or one dialog.
sealed partial class Driver
{
    static string LobbyIsBusy() =>
        LobbyPageManager.instance == null || LobbyPageManager.CurPage == null ? "the lobby has not opened." :
        LobbyPageManager.instance.pageSwitchMask.CatchesHits ? "the page is still changing." : null;

    static IEnumerable OpenPage(string[] words)
    {
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        LobbyPageManager.instance.Show(words[0], words.ElementAtOrDefault(1));
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        foreach (var wait in Rest(0.7f)) yield return wait;    // the bars come in last
    }

    static IEnumerable CloseDialogs()
    {
        var open = Everywhere<TavoModalDialog>().Where(dialog => dialog.shown).ToList();
        TavoModalDialogManager.ExitAllWindow();
        if (LobbyPageManager.instance != null) KzLobbyMain.pageMDManager.ExitAll(enableCallback: true);
        foreach (var wait in Rest(0.4f)) yield return wait;
        foreach (var wait in Until(() => open.Exists(IsStillSliding) ? "a dialog does not go." : null)) yield return wait;

        static bool IsStillSliding(TavoModalDialog dialog) => dialog != null && !dialog.shown && dialog.Object.IsOn;
    }

    static IEnumerable OpenDialog(string name)
    {
        foreach (var wait in Until(LobbyIsBusy)) yield return wait;
        TavoModalDialogManager.ShowWindow(name);
        foreach (var wait in Rest(0.4f)) yield return wait;
    }
}
