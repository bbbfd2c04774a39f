using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something to read while the game loads: the announcement's title, and a hint for playing.</summary>
public class KzFirstLoadingAnnouncement : Component
{
    public CanvasGroup panelAnnouncement;
    public Text textAnnouncement;

    bool annLoaded, miniHelpLoaded;
    int miniIndex = -1;

    static bool hasTexts => TavoLocalization.initialize && Common.configLoaded;

    protected override void Created() => panelAnnouncement.Object.IsOn = false;
    protected override void Start() => Run(Follow());

    IEnumerator Follow()
    {
        while (true)
        {
            yield return null;
            if (KzFirstLoading.state != KzFirstLoading.State.UserLogin || KzFirstLoading.isGameStartError)
            {
                panelAnnouncement.Object.IsOn = false;
                continue;
            }
            var hasNews = !miniHelpLoaded && hasTexts || !annLoaded && Announcement.isOK;
            if (panelAnnouncement.Object.IsOn && !hasNews || BuildText() is not { Length: > 0 } text) continue;
            textAnnouncement.Content = text;
            panelAnnouncement.Object.IsOn = true;
            // Unseen until the panel has grown to its text.
            panelAnnouncement.Alpha = 0;
            yield return null;
            yield return null;
            panelAnnouncement.Alpha = 1;
        }
    }

    string BuildText()
    {
        var text = "";
        if (Announcement.isOK)
        {
            annLoaded = true;
            text = Announcement.messageShort + "\n\n";
        }
        if (hasTexts && ConfigMisc._.MiniHelpTextCount > 0)
        {
            if (miniIndex < 0) miniIndex = TavoRandom.Range(0, ConfigMisc._.MiniHelpTextCount);
            text += $"<size=28>{Help("Title")}\n{Help("i" + miniIndex)}</size>";
        }
        miniHelpLoaded |= hasTexts;
        return text.Trim();

        static string Help(string name) => TavoLocalization.GetScene("MiniHelpText", name);
    }
}
