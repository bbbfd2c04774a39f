using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// How one page gives way to the next: behind a mask that also keeps the player's hands off.
public partial class LobbyPageManager
{
    public const float switchTime = 1;
    const float usualMaskTime = 0.25f, usualLabelTime = 0.3f, tipsTime = 0.15f;

    public Image pageSwitchMask;
    public CanvasGroup pageSceneLoadingTips;

    /// <summary>The bar at place n - 1 has n buttons.</summary>
    public LobbyPageLabelBar[] subLabelBarList = [];

    /// <summary>True while the mask covers the old page, so that the scene of the new one may wake.</summary>
    [NotAuthored] public bool switchHidden;
    [NotAuthored] public bool inSwitching, subLabelBarShown;

    LobbyPageLabelBar _curSubLabelBar;

    protected override void Start()
    {
        if (pageSceneLoadingTips != null) pageSceneLoadingTips.Object.IsOn = false;
    }

    void _ShowSwitch(LobbyPagePanel nextPage, string subLabel, object data, bool newOpenOrGoBack)
    {
        inSwitching = true;
        RaiseMask();
        pageSwitchMask.Alpha = 0;
        if (curPage != null) curPage.StartHide(nextPage);
        if (!nextPage.needLoad)
        {
            FadeMask(1, 0.5f * switchTime).OnDone(() =>
            {
                HideCurrentPage();
                OpenUnlessLoggingIn(nextPage, subLabel, data, newOpenOrGoBack);
                LowerMask(0.4f * switchTime).Delay(0.1f * switchTime);
            });
            return;
        }
        switchHidden = false;
        FadeMask(1, 0.3f).OnDone(() =>
        {
            HideCurrentPage();
            switchHidden = true;
        });
        ShowLoadingTips();
        Run(nextPage.LoadScene(0.301f, () =>
        {
            OpenUnlessLoggingIn(nextPage, subLabel, data, newOpenOrGoBack);
            LowerMask(0.4f);
        }));
    }

    void ShowAtOnce(LobbyPagePanel page, Call call, bool preloaded)
    {
        StopAll();    // a renewed login may come in the middle of a switch
        Tween.Complete(this);
        LobbyPageGuideLabelBar.instance.HideAll(0);
        KzAccountStatePanel.instance.Hide(0, 0);
        LobbyMainLabelBar.instance.InitState();
        sideButtonPanel.Hide(0, 0);
        MDManager.ExitAll(false);
        RaiseMask();
        pageSwitchMask.Alpha = 1;
        KzLobbyMain.instance.defaultBackground.IsOn = KzLobbyMain.instance.defaultWorldObject.IsOn = false;
        foreach (var other in pages)
            if (other != page || other == curPage) other.Hide();

        curPage = page;
        switchHidden = true;
        if (page.needLoad)
        {
            Run(preloaded ? page.LoadScenePreLoad(RevealLater) : page.LoadScene(0, RevealLater));
            return;
        }
        Open(page, call.subLabel, call.data, newOpenOrGoBack: true);
        LowerMask(0.5f);

        void RevealLater()
        {
            OpenUnlessLoggingIn(page, call.subLabel, call.data, newOpenOrGoBack: true);
            LowerMask(0.5f);
        }
    }

    void HideCurrentPage()
    {
        if (curPage != null) curPage.Hide();
    }

    // The connection may have broken since the page was asked for. The new login shows the page at its end.
    void OpenUnlessLoggingIn(LobbyPagePanel page, string subLabel, object data, bool newOpenOrGoBack)
    {
        if (GameClient.isLoginDue) curPage = page;
        else Open(page, subLabel, data, newOpenOrGoBack);
    }

    // A page that fails must not leave the player behind the mask.
    void Open(LobbyPagePanel page, string subLabel, object data, bool newOpenOrGoBack)
    {
        curPage = page;
        page.Object.LocalPosition = default;
        try { page.Show(subLabel, data, newOpenOrGoBack); }
        catch (Exception error) { TavoLog.Exception(error, $"Showing the page {page.Name}"); }
        HideLoadingTips();
    }

    void ShowLoadingTips()
    {
        if (pageSceneLoadingTips == null) return;
        pageSceneLoadingTips.Object.IsOn = true;
        Tween.Kill(pageSceneLoadingTips);
        pageSceneLoadingTips.Alpha = 0;
        pageSceneLoadingTips.FadeTo(1, tipsTime).Delay(tipsTime).OnRealTime();
    }

    void HideLoadingTips()
    {
        if (pageSceneLoadingTips == null || !pageSceneLoadingTips.Object.IsOn) return;
        Tween.Kill(pageSceneLoadingTips);
        pageSceneLoadingTips.FadeTo(0, tipsTime).OnRealTime().OnDone(() => pageSceneLoadingTips.Object.IsOn = false);
    }

    // ---- the mask; a negative time is the usual one ----

    void RaiseMask()
    {
        Tween.Kill(pageSwitchMask);
        pageSwitchMask.CatchesHits = true;
    }

    Tween FadeMask(float alpha, float time) => pageSwitchMask.FadeTo(alpha, time).OnRealTime();
    Tween LowerMask(float time) => FadeMask(0, time).OnDone(() => pageSwitchMask.CatchesHits = inSwitching = false);

    static float MaskTime(float time) => time < 0 ? usualMaskTime : time;

    /// <summary>Covers the page for a moment in which it may change unseen.</summary>
    public void ShowSwitchMask(Action onCompleteHide, float time)
    {
        RaiseMask();
        FadeMask(1, MaskTime(time)).OnDone(() =>
        {
            LowerMask(MaskTime(time));
            if (!GameClient.isLoginDue) onCompleteHide?.Invoke();    // a new login shows the page anew
        });
    }

    /// <summary>Covers the page until it can be shown again, for as long as that takes.</summary>
    public IEnumerator ShowSwitchMask(Func<bool> canShow, Action onCompleteHide, float time)
    {
        yield return HideMask(time);
        onCompleteHide?.Invoke();
        yield return Wait.Until(canShow);
        yield return Wait.RealSeconds(MaskTime(time));
        yield return ShowMask(time);
    }

    /// <summary>Hides the page, until <see cref="ShowMask"/> shows it again.</summary>
    public IEnumerator HideMask(float time)
    {
        RaiseMask();
        yield return FadeMask(1, MaskTime(time));
    }

    public IEnumerator ShowMask(float time)
    {
        yield return LowerMask(MaskTime(time));
    }

    // ---- label bars, for scripts; a time below -1 is the usual one ----

    public void HideLabels(float time, float delay)
    {
        if (!subLabelBarShown || _curSubLabelBar == null) return;
        subLabelBarShown = false;
        _curSubLabelBar.Hide(time < -1 ? usualLabelTime : time, delay);
    }

    public void ShowLabels(List<SPageLabelButtonInfo> newInfos, float time, float delay)
    {
        if (newInfos.Count > subLabelBarList.Length)
        {
            TavoLog.Error("LobbyPageManager: ChangeSubLabels: button infos' count is more than bar list ");
            return;
        }
        if (time < -1) time = usualLabelTime;
        if (!subLabelBarShown)
        {
            ShowNext(delay);
            return;
        }
        HideLabels(time, delay);
        Tween.After(time + 0.1f + delay, () => ShowNext(0)).OnRealTime().Tag(this);

        void ShowNext(float after)
        {
            _curSubLabelBar = newInfos.Count > 0 ? subLabelBarList[newInfos.Count - 1] : null;
            subLabelBarShown = _curSubLabelBar != null;
            if (subLabelBarShown) _curSubLabelBar.Show(newInfos, time, after);
        }
    }
}
