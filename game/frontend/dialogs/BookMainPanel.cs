using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One long text: what is told of a planet, a ship or a hull.</summary>
public class BookMainPanel : Component
{
    public const string windowName = "MessageBoxBook";

    public Text text;

    public static void ShowWindow(int langFileId, string type, string name) =>
        TavoModalDialogManager.ShowWindow(windowName).Get<BookMainPanel>().Show(langFileId, type, name);

    public void Show(int langFileId, string type, string name) => text.Content = TavoLocalization.Get(langFileId, type, name);
}

/// <summary>The book as a page of its own. No screen uses it at present.</summary>
public class KzBookPage : LobbyPagePanel
{
    public BookMainPanel mainPanel;
}
