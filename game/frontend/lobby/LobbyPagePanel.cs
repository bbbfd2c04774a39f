using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A page of the lobby. It tells the bars around it what to offer, and knows which window lies open over it, so that a
/// returning player finds it again. What lies behind it is in LobbyPagePanel.World.cs.
/// </summary>
public partial class LobbyPagePanel : Component
{
    const int mostBackups = 100;
    const float barTime = 0.25f;

    /// <summary>True for the first page of a main label: there is no way back from it.</summary>
    public bool isMainPage = true;
    public LobbyMainLabel mainLabelBelong;

    /// <summary>True for a page that stays under whichever main label it was opened from.</summary>
    public bool freePage;

    /// <summary>Where "Back" leads when the history does not say; empty for the main page.</summary>
    public string goBackPage = "", goBackPageSubWindow = "";
    public KzAudio goBackAudio = KzAudio.UIMenuSwitch;
    public bool disableHistory, hideMainLabel, showSideButtonPanel;
    public KzAccountStatePanel.State accountStatePanelState;

    [NotAuthored] public List<SPageLabelButtonInfo> mainLabelButtonInfo = [];
    [NotAuthored] public List<LobbyPageGuideToggleButtonInfo> pageMainToggleInfo = [];

    /// <summary>The page is just opening: its bars come in slowly.</summary>
    [NotAuthored] public bool inPageInitShow;

    readonly List<(string SubWindow, object Data)> backups = [];

    /// <summary>The window that lies open, and what it is about; empty for none.</summary>
    [NotAuthored] public string subWindow { get; set; } = "";
    [NotAuthored] public object data { get; set; }

    /// <summary>The last window that Show can open again. What lies over it does not come back by itself.</summary>
    public (string SubWindow, object Data) lastWindow => backups.Append((subWindow, data)).LastOrDefault(CanReopen, ("", null));

    /// <summary>Whether Show can open a window again. On a page with toggles only their windows can be.</summary>
    protected virtual bool CanReopen((string SubWindow, object Data) window) =>
        window.SubWindow == "" || pageMainToggleInfo.Count == 0 || pageMainToggleInfo.Exists(toggle => toggle.name == window.SubWindow);

    /// <summary>Work that is better done behind the loading screen than at the first visit.</summary>
    public virtual IEnumerator ScenePreload()
    {
        yield break;
    }

    // ---- coming and going ----

    /// <param name="newOpenOrGoBack">False when the player returns to it.</param>
    public virtual void Show(string subLabel, object data, bool newOpenOrGoBack) => Show(null, null, subLabel, data, newOpenOrGoBack, null);

    /// <summary>Shows the page with buttons and toggles of its own for the guide bar.</summary>
    /// <param name="showPageUI">In place of <see cref="_ShowDefaultPageUI"/>.</param>
    public void Show(List<SPageLabelButtonInfo> infos, List<LobbyPageGuideToggleButtonInfo> toggleInfos, string subLabel, object data,
        bool newOpenOrGoBack, Action showPageUI)
    {
        inPageInitShow = true;
        subWindow = subLabel ?? "";
        this.data = data;
        ClearSubWindowBackupStack();
        _ShowPageGO();
        if (goWorldObject != null && goWorldObject.GetBelow<KzWorldMapCamera>() is { } camera) camera.SetCurrent(0);
        mainLabelButtonInfo = [.. infos ?? []];
        MainLabelAddGoBack(KzAudio.None);
        pageMainToggleInfo = [.. toggleInfos ?? []];
        if (showPageUI != null) showPageUI();
        else _ShowDefaultPageUI();
        inPageInitShow = false;
    }

    /// <summary>Called when the mask begins to cover the page.</summary>
    public virtual void StartHide(LobbyPagePanel nextPage)
    {
        LobbyPageGuideLabelBar.instance.HideAll(0.1f);
        LobbyPageManager.instance.HideLabels(0.1f, 0);
        LobbyPageManager.SideButtonPanel.Hide(0.1f, 0);
        KzAccountStatePanel.instance.Hide(0.2f, 0.1f);
        if (!hideMainLabel) LobbyMainLabelBar.instance.Hide();
    }

    public virtual void Hide()
    {
        HideWorld();
        Object.IsOn = false;
    }

    // ---- the bars ----

    public void MainLabelAddGoBack(KzAudio audio)
    {
        if (isMainPage) return;
        mainLabelButtonInfo.Add(new("GoBack", _ => LobbyPageManager.instance.GoBack(), audio: audio == KzAudio.None ? goBackAudio : audio));
    }

    public void _ShowDefaultPageUI() => ShowUIPageMode(mainLabelButtonInfo, pageMainToggleInfo, accountStatePanelState, showSideButtonPanel);

    public void ShowUIAuto(List<SPageLabelButtonInfo> labelButtonInfo, KzAccountStatePanel.State accountStatePanelState, bool showSideButtonPanel)
    {
        if (inPageInitShow) ShowUIPageMode(labelButtonInfo, null, accountStatePanelState, showSideButtonPanel);
        else ShowUISubWindowMode(labelButtonInfo, null, accountStatePanelState, showSideButtonPanel, null);
    }

    public void ShowUIPageMode(List<SPageLabelButtonInfo> labelButtonInfo, List<LobbyPageGuideToggleButtonInfo> toggleInfo,
        KzAccountStatePanel.State accountStatePanelState, bool showSideButtonPanel)
    {
        if (!hideMainLabel) LobbyMainLabelBar.instance.Show();
        ShowGuideBar(labelButtonInfo, toggleInfo, 0.4f);
        ShowAccountBar(accountStatePanelState, barTime);
        ShowSideButtons(showSideButtonPanel, 2 * barTime);
    }

    /// <param name="onMaskCompleteHide">With one, the mask covers the page for a moment, and the action is called behind the mask.</param>
    public void ShowUISubWindowMode(List<SPageLabelButtonInfo> labelButtonInfo, List<LobbyPageGuideToggleButtonInfo> toggleInfo,
        KzAccountStatePanel.State accountStatePanelState, bool showSideButtonPanel, Action onMaskCompleteHide)
    {
        ShowGuideBar(labelButtonInfo, toggleInfo, 0.1f);
        ShowAccountBar(accountStatePanelState, 0);
        ShowSideButtons(showSideButtonPanel, 0);
        if (onMaskCompleteHide != null) LobbyPageManager.instance.ShowSwitchMask(onMaskCompleteHide, barTime);
    }

    public void ShowUISubWindowMode(List<SPageLabelButtonInfo> labelButtonInfo, KzAccountStatePanel.State accountStatePanelState,
        bool showSideButtonPanel, Action onMaskCompleteHide) =>
        ShowUISubWindowMode(labelButtonInfo, null, accountStatePanelState, showSideButtonPanel, onMaskCompleteHide);

    void ShowGuideBar(List<SPageLabelButtonInfo> buttons, List<LobbyPageGuideToggleButtonInfo> toggles, float time)
    {
        LobbyPageGuideLabelBar.instance.ShowDirect(buttons, hideMainLabel, time, 0);
        LobbyPageGuideLabelBar.instance.ShowToggle(toggles, hideMainLabel, time, 0);
    }

    static void ShowAccountBar(KzAccountStatePanel.State state, float delay)
    {
        if (state != KzAccountStatePanel.State._None) KzAccountStatePanel.instance.Show(state, barTime, delay);
    }

    static void ShowSideButtons(bool isShown, float delay)
    {
        if (isShown) LobbyPageManager.SideButtonPanel.Show(barTime, delay);
        else LobbyPageManager.SideButtonPanel.Hide(barTime, delay);
    }

    // ---- windows over the page ----

    /// <summary>
    /// Opens a dialog over the page, with these buttons in the guide bar or just "Close". When it is closed, the page has
    /// its own bars back.
    /// </summary>
    /// <param name="subWindow">What the page's Show is told when the player comes back to it.</param>
    public TavoModalDialog OpenSubWindow(string dialogName, string subWindow, object data = null,
        KzAccountStatePanel.State state = KzAccountStatePanel.State.Default, List<SPageLabelButtonInfo> labels = null)
    {
        ChangeSubWindow(subWindow, data);
        ShowUIAuto(labels ?? [SPageLabelButtonInfo.Close()], state, false);
        return KzLobbyMain.pageMDManager.Show(dialogName).SetExitCallback(ModalDialogExitCode.Close, OnSubWindowClose);
    }

    /// <summary>Opens a dialog to which nobody wants to come back: the page remembers the tab or window that it shows already.</summary>
    public TavoModalDialog OpenInPassing(string dialogName) => OpenSubWindow(dialogName, subWindow);

    /// <summary>Opens a dialog behind the mask that covers a change of pages, so that the page can make way and come back unseen.</summary>
    public void OpenSubWindowBehindMask(string dialogName, string subWindow, object data, KzAccountStatePanel.State state,
        Action<TavoModalDialog> onShow, Action onClose) =>
        ShowUISubWindowMode([SPageLabelButtonInfo.Close()], state, false, () =>
        {
            ChangeSubWindow(subWindow, data);
            onShow(KzLobbyMain.pageMDManager.Show(dialogName).SetExitCallback(ModalDialogExitCode.Close, _ => OnSubWindowClose(onClose)));
        });

    /// <summary>On a new visit the player first sees the page, and then the window that the visit is for.</summary>
    protected static void OpenWhenSeen(bool comesAnew, Action open)
    {
        if (!comesAnew)
        {
            open();
            return;
        }
        var block = FullScreenBlockController.instance.inputBlock;
        block.Show();
        Tween.After(0.5f, () =>
        {
            block.Hide();
            if (!GameClient.isLoginDue) open();    // a new login shows the page anew
        }).OnRealTime().Tag(LobbyPageManager.instance);
    }

    public void ChangeSubWindow(string subWindow, object data)
    {
        backups.Add((this.subWindow, this.data));
        if (backups.Count > mostBackups) backups.RemoveAt(0);
        this.subWindow = subWindow;
        this.data = data;
    }

    public void ClearSubWindowBackupStack() => backups.Clear();

    public virtual void OnSubWindowClose() => Restore(null);
    public virtual void OnSubWindowClose(Action onMaskCompleteHide) => Restore(onMaskCompleteHide);
    public virtual void OnSubWindowClose(TavoModalDialog dialog) => OnSubWindowClose();

    void Restore(Action onMaskCompleteHide)
    {
        (subWindow, data) = backups.Count > 0 ? backups[^1] : ("", null);
        if (backups.Count > 0) backups.RemoveAt(backups.Count - 1);
        ShowUISubWindowMode(mainLabelButtonInfo, pageMainToggleInfo, accountStatePanelState, showSideButtonPanel, onMaskCompleteHide);
    }
}
