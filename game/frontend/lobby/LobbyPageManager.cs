using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Shows one page of the lobby at a time, and remembers under each main label how the player came there. Every file in
/// GUI/Pages is a page of that name. How the change looks is in LobbyPageManager.Switch.cs.
/// </summary>
[Order(-150)]
public partial class LobbyPageManager : Component
{
    public const string homePage = "World", pageFolder = "GUI/Pages";

    readonly record struct Call(string page, string subLabel, object data);

    public static LobbyPageManager instance;

    /// <summary>The background and the world of the page that was shown last.</summary>
    public static SceneObject currentBackground, currentWorldGO;

    static Call _currentCall;
    static readonly List<Call>[] _mainLabelCallList = [[], [], [], [], []];

    public LobbySideButtonMainPanel sideButtonPanel;
    public TavoModalDialogManager MDManager;

    public LobbyPagePanel curPage { get; private set; }
    public string curPageName => curPage != null ? curPage.Name : "";

    public static LobbyPagePanel CurPage => instance.curPage;
    public static bool InSwitching => instance.inSwitching;
    public static LobbySideButtonMainPanel SideButtonPanel => instance.sideButtonPanel;

    // Free pages belong to no label, so they are remembered under the one from which they were opened.
    static List<Call> history => _mainLabelCallList[(int)LobbyMainLabelInfo.curMainLabel];

    IEnumerable<LobbyPagePanel> pages => Object.OfChildren<LobbyPagePanel>();

    protected override void Created() => instance = this;

    public static void ClearHistory()
    {
        _currentCall = default;
        foreach (var calls in _mainLabelCallList) calls.Clear();
    }

    // ---- the pages ----

    public void SceneInit()
    {
        foreach (var (name, template) in Resources.LoadAll<Template>(pageFolder))
        {
            var page = template.Copy(Object);
            page.Name = name;
            UiRect.Of(page).Stretch();
        }
        foreach (var page in pages.ToList())
        {
            page.SceneInit();
            page.Hide();
        }
    }

    public IEnumerator ScenePreload()
    {
        foreach (var page in pages.ToList())
        {
            var steps = page.ScenePreload();
            while (true)
            {
                // Pages read the player's records, which are half gone while a login is renewed.
                while (!GameClient.isLoginOK) yield return null;
                if (!steps.MoveNext()) break;
                yield return steps.Current;
            }
        }
    }

    public SceneObject FindPage(string name)
    {
        if (name == "Fleet") name = "FleetInUse";    // the page goes by both names
        return Array.Find(Object.Children, page => page.Name == name);
    }

    public LobbyPagePanel GetPage(string name)
    {
        if (FindPage(name).Lives(out var page)) return page.Get<LobbyPagePanel>();
        TavoLog.Error("LobbyPageManager: page is not found: " + name);
        return null;
    }

    // ---- going about ----

    /// <summary>Shows a page as a step onward, from which "Back" leads here again.</summary>
    public void Show(string pageName, string subLabel = "", object data = null)
    {
        if (curPage != null && FindPage(pageName) == curPage.Object) return;
        MDManager.ExitAll(false);
        if (!GetPage(pageName).Lives(out var next)) return;
        RememberCurrentPage(evenAgain: false);
        if (!next.freePage && next.mainLabelBelong != LobbyMainLabelInfo.curMainLabel) BeginLabelAnew(next.mainLabelBelong);
        LobbyMainLabelBar.instance.PageChangeCheck();
        _currentCall = new Call(next.Name, subLabel ?? "", data);
        _ShowSwitch(next, _currentCall.subLabel, data, newOpenOrGoBack: true);
    }

    public void GoBack()
    {
        if (history.Count > 0)
        {
            ReturnTo(TakeLast());
            return;
        }
        var name = string.IsNullOrEmpty(curPage.goBackPage) ? LobbyMainLabelInfo.curMainPage : curPage.goBackPage;
        if (!GetPage(name).Lives(out var target) || target == curPage) return;
        _currentCall = new Call(target.Name, curPage.goBackPageSubWindow, null);
        MDManager.ExitAll(false);
        _ShowSwitch(target, "", null, newOpenOrGoBack: false);
    }

    /// <summary>Shows the page that was seen last under a main label.</summary>
    public void ShowMainLabel(LobbyMainLabel mainLabel)
    {
        if (mainLabel == LobbyMainLabelInfo.curMainLabel) return;
        RememberCurrentPage(evenAgain: true);
        LobbyMainLabelInfo.curMainLabel = mainLabel;
        LobbyMainLabelBar.instance.PageChangeCheck();
        ReturnTo(history.Count > 0 ? TakeLast() : new Call(LobbyMainLabelInfo.curMainPage, "", null));
    }

    /// <summary>Shows a page at once, after a login or a battle. Without a name it is the page at which the player was.</summary>
    public void FirstShow(string pageName, string subPage, object data, bool preloaded)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        if (!string.IsNullOrEmpty(pageName)) BeginAt(new Call(pageName, subPage ?? "", data));
        else if (curPage != null && curPage.Object.IsOn && !inSwitching) NoteCurrentWindow();
        if (string.IsNullOrEmpty(_currentCall.page)) BeginAt(new Call(homePage, "", null));
        ShowAtOnce(GetPage(_currentCall.page), _currentCall, preloaded);
    }

    // ---- the history ----

    /// <summary>Where the player is, as it will be shown on the way back.</summary>
    Call whereabouts => new(curPage.Name, curPage.lastWindow.SubWindow, curPage.lastWindow.Data);

    /// <summary>Before a battle: one that names no page to return to ends at this one, as it is now.</summary>
    public void NoteCurrentWindow() => _currentCall = whereabouts;

    void BeginAt(Call call)
    {
        if (!GetPage(call.page).Lives(out var page)) return;
        _currentCall = call with { page = page.Name };
        if (!page.freePage) BeginLabelAnew(page.mainLabelBelong);
    }

    static void BeginLabelAnew(LobbyMainLabel label)
    {
        LobbyMainLabelInfo.curMainLabel = label;
        history.Clear();
    }

    void RememberCurrentPage(bool evenAgain)
    {
        var here = whereabouts;
        if (curPage.isMainPage)
        {
            // Nothing lies before a main page, and "Back" finds it without a note.
            history.Clear();
            if (!string.IsNullOrEmpty(here.subLabel) || here.data != null) history.Add(here);
            return;
        }
        var isLastAlready = history.Count > 0 && history[^1].page == here.page;
        if (!curPage.disableHistory && (evenAgain || !isLastAlready)) history.Add(here);
    }

    static Call TakeLast()
    {
        var last = history[^1];
        history.RemoveAt(history.Count - 1);
        return last;
    }

    void ReturnTo(Call call)
    {
        MDManager.ExitAll(false);
        if (!GetPage(call.page).Lives(out var page)) return;
        _currentCall = call;
        _ShowSwitch(page, call.subLabel, call.data, newOpenOrGoBack: false);
    }
}
