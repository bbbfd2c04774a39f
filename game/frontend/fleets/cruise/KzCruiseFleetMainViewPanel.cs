using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One cruise fleet, how it fares, and the enemy that it has met. The fleet's record gathers the battles and finds the enemies; this
/// only watches it. What the player can do is in KzCruiseFleetMainViewPanel.Orders.cs.
/// </summary>
public partial class KzCruiseFleetMainViewPanel : FleetModeView
{
    const float enemyInTime = 0.25f, enemyOutTime = 0.15f, maskInTime = 0.15f, maskOutTime = 0.25f;

    public KzCruiseFleetInfoPanel panelFleet1, panelFleet2;

    /// <summary>As wide as the view; it slides, with the enemy's plate on it.</summary>
    public SceneObject enemySlide;
    public Text textWinCount;
    public SceneObject panelInCruiseButtons, panelNoCruiseButtons;

    // One panel for each state of the fleet. At most one of them is seen, and none while the week is counted.
    public SceneObject goStateNoCruise, goStateNoBattle, goStateKzReady, goStateLoading;

    /// <summary>Covers the change from one fleet to the next.</summary>
    public Image imageMask;
    public Button buttonNextFleet, buttonPrevFleet;

    /// <summary>The time until which the last enemy is on its way out, and no new one comes.</summary>
    float enemyLeavesUntil;

    /// <summary>The enemy whose plate is shown; null while there is none.</summary>
    public KzCruiseEnemyInfo enemyInfo { get; private set; }

    /// <summary>The fleet that is shown; null for one that is locked.</summary>
    DataCruiseFleet fleet => KzWorldData.cruiseFleets.Has(_curFleetId) ? KzWorldData.cruiseFleets.Get(_curFleetId) : null;

    protected override string texts => "Cruise";
    protected override bool isOpen => fleet != null && !isInSettle;
    bool isAtSea => isOpen && fleet.isInCruising;

    protected override void Created()
    {
        buttonNextFleet.Click += () => TurnTo(_curFleetId + 1);
        buttonPrevFleet.Click += () => TurnTo(_curFleetId - 1);
        panelFleet1.onDriverWindow = isOpen => page.OnDriverWindowOpenOrClose(isOpen);
        ListenToOrders();
    }

    public override void Init(int fleetId)
    {
        DismissEnemy(0);
        _curFleetId = fleetId;
        KzCruisePage.instance.unitShow.Init(fleetId);
        panelFleet1.Init(fleetId, KzWorldData.player);
        panelRank.Init(fleetId);
        if (fleet != null)
        {
            TellOutcome(fleet);
            fleet.DTCL_RefreshEnemy();
        }
        panelNoCruiseButtons.IsOn = panelInCruiseButtons.IsOn = false;    // so that they slide in
        ShowState();
    }

    public override void Free()
    {
        enemyInfo?.player.ClearSourceList();
        enemyInfo = null;
    }

    void TurnTo(int fleetId)
    {
        if (!KzWorldData.cruiseFleets.Has(fleetId)) return;
        Feedback.Click();
        Tween.Kill(imageMask);
        imageMask.Object.IsOn = true;
        imageMask.FadeTo(1, maskInTime).OnRealTime().OnDone(() =>
        {
            Init(fleetId);
            page.ChangeFleetId(fleetId);
            imageMask.FadeTo(0, maskOutTime).OnRealTime().OnDone(() => imageMask.Object.IsOn = false);
        });
    }

    // ---- back from a battle ----

    /// <summary>A battle that has no result was lost as well: the player has withdrawn, or the game was closed during it.</summary>
    void TellOutcome(DataCruiseFleet returned)
    {
        if (returned.battlePlayState == KzBattleResult.Win) Acknowledge();
        if (returned.battlePlayState is not (KzBattleResult.NoResult or KzBattleResult.Lose)) return;

        BlockForBadNews();
        Tween.Kill(this);
        Tween.After(badNewsTime, TellDefeat).OnRealTime().Tag(this);

        void TellDefeat()
        {
            if (!Deals.canSend) return;    // the next login shows the page again
            if (returned.battleIsPVP) KzMsgBoxCruisePVPResult.ShowWindow(returned.id);
            else Tell(TavoLocalization.GetUI("KzBattle", "Defeat"), Say("LosePVERecordTitle"));
            Acknowledge();
        }

        void Acknowledge() => AskRankAfter(returned.DTRL_BattlePlayReset());
    }

    static void Tell(string title, string message) =>
        TavoModalDialogManager.ShowWindow_MessageBoxOK().ShowLabelWithText(title).ShowMsgWithText(message);

    // ---- watching the fleet ----

    protected override void Frame()
    {
        if (fleet == null || fleet.battlePlayState != KzBattleResult.Init) return;
        fleet.DTCL_RefreshEnemy();
        fleet.DTRL_LazyPushScore();

        var hasEnemy = isAtSea && fleet.battleCount > 0 && fleet.cruiseEnemy.isReady;
        if (enemyInfo != null && !hasEnemy) DismissEnemy(enemyOutTime);
        else if (enemyInfo == null && hasEnemy && Clock.RealNow >= enemyLeavesUntil) MeetEnemy();
        ShowStateNowAndThen();
    }

    void MeetEnemy()
    {
        enemyInfo = fleet.cruiseEnemy.CreateEnemyInfo();
        if (enemyInfo == null)
        {
            // The server would hold on to this enemy for ever, so it is sent away and another is looked for.
            TavoLog.Warning($"CreateEnemyInfo return null: the enemy of cruise fleet {fleet.id} cannot be shown, and is replaced.");
            fleet.cruiseEnemy.DTRL_Clear(fleet);
            return;
        }
        SlideEnemy(Screen.Width, 0, enemyInTime);
        panelFleet2.Init(enemyInfo.fleetId, enemyInfo.player);
        ShowState();
    }

    void DismissEnemy(float time)
    {
        Free();
        enemyLeavesUntil = Clock.RealNow + time;
        SlideEnemy(0, -Screen.Width, time).OnDone(() => enemySlide.IsOn = false);
        enemySlide.IsOn = time > 0;
    }

    Tween SlideEnemy(float from, float to, float time)
    {
        Tween.Kill(enemySlide);
        enemySlide.IsOn = true;
        enemySlide.LocalPosition = enemySlide.LocalPosition with { X = from };
        return enemySlide.MoveLocalX(to, time).Ease(Ease.Linear).OnRealTime().Tag(enemySlide);
    }

    // ---- showing how it fares ----

    protected override void ShowState()
    {
        buttonPrevFleet.Interactable = KzWorldData.cruiseFleets.Has(_curFleetId - 1);
        buttonNextFleet.Interactable = KzWorldData.cruiseFleets.Has(_curFleetId + 1);

        var isInPort = isOpen && !isAtSea;
        goStateSettle.IsOn = fleet != null && isInSettle;
        goStateNoCruise.IsOn = isInPort;
        goStateNoBattle.IsOn = isAtSea && fleet.battleCount < 1;
        goStateLoading.IsOn = isAtSea && fleet.battleCount > 0 && enemyInfo == null;
        goStateKzReady.IsOn = isAtSea && enemyInfo != null;
        ShowButtons(panelNoCruiseButtons, isInPort);
        ShowButtons(panelInCruiseButtons, isAtSea);
        textBattleCount.Content = isAtSea ? Say("FleetBattleCountTextFormat", fleet.battleCount) : "";
        textWinCount.Content = isAtSea ? WinsText() : "";
        if (isAtSea) ShowPrices();
        CheckOrders();
    }

    string WinsText() => TavoDateTime.IsNoInitTime(fleet.sailTime)
        ? Say("FleetWinTextFormatOld", fleet.winCount)
        : Say("FleetWinTextFormat", fleet.winCount, KzUtils.DurationApproximate(TavoNetworkTime.time.Since(fleet.sailTime)));
}
