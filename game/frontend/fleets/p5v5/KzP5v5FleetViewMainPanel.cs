using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// One five-against-five fleet and what can be done with it. It is published once a week; from then on it has some battles each day,
/// and a few more for bills.
/// </summary>
public class KzP5v5FleetViewMainPanel : FleetModeView
{
    public KzP5v5FleetInfoPanel panelFleet;

    /// <summary>The text in place of the ships, while the fleet has none.</summary>
    public Text textEmpty;
    public SceneObject goStateNoPublish, panelNoPublishButtons, panelInPublishButtons;
    public TavoNetButton buttonPublish, buttonEdit, buttonBattle, buttonEdit2;

    /// <summary>The fleet that is shown; null while it is locked.</summary>
    DataP5v5Fleet fleet => KzWorldData.player.p5v5Fleets.Get(_curFleetId) is { isLocked: false } own ? own : null;
    bool isEmpty => fleet != null && fleet.GetCustomUnitIds().Count == 0;
    protected override bool isOpen => fleet != null && !isInSettle;
    protected override string texts => "P5v5";

    protected override void Created()
    {
        Order(buttonPublish, OnClickPublish, WhyNotPublish);
        Order(buttonBattle, OnClickBattle, WhyNotBattle);
        OrderToEdit(buttonEdit);
        OrderToEdit(buttonEdit2);
        buttonHelp.Click += OnClickHelp;
    }

    // ---- showing ----

    public override void Init(int fleetId)
    {
        _curFleetId = fleetId;
        KzP5v5UnitShow.instance.Init(fleetId);
        panelFleet.Init(fleetId, KzWorldData.player);
        panelRank.Init(fleetId);
        if (fleet != null)
        {
            ShowLastBattle();
            fleet.DTRL_LazyPushScore();
        }
        panelNoPublishButtons.IsOn = panelInPublishButtons.IsOn = false;    // so that they slide in
        ShowState();
    }

    // A battle without a result was broken off, and is lost.
    void ShowLastBattle()
    {
        if (fleet.battlePlayState == KzBattleResult.Init)
        {
            if (KzMsgBoxP5v5Result.HasCache(_curFleetId)) KzMsgBoxP5v5Result.ShowWindow(_curFleetId, fromCache: true);
            return;
        }
        if (fleet.battlePlayState != KzBattleResult.Win) BlockForBadNews();
        KzMsgBoxP5v5Result.ShowWindow(_curFleetId, fromCache: false);
        AskRankAfter(fleet.DTRL_BattlePlayReset());
    }

    // While a battle is being started or a new login fills the records, the page stays as the player saw it.
    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        if (isInSettle || fleet is { battlePlayState: KzBattleResult.Init }) ShowStateNowAndThen();
    }

    protected override void ShowState()
    {
        goStateSettle.IsOn = fleet != null && isInSettle;
        goStateNoPublish.IsOn = isOpen && !fleet.isPublish;
        ShowButtons(panelNoPublishButtons, isOpen && !fleet.isPublish);
        ShowButtons(panelInPublishButtons, isOpen && fleet.isPublish);

        textEmpty.Content = isEmpty ? Say("Empty", DataP5v5Fleet.tonnageMinRequire) : "";
        textBattleCount.Content = isOpen ? StateLine() : "";
        if (isOpen && fleet.isPublish) ShowPrice(fleet.extraBattleCountCost);
        CheckOrders();
    }

    string StateLine()
    {
        if (!fleet.isPublish) return Say("StateNoPublish");
        if (fleet.battleCount > 0) return Say("FleetBattleCountTextFormat", fleet.battleCount);
        return Say(fleet.canExtraBattle ? "FleetUseExtraBattleCount" : "FleetExtraBattleCountUseOut");
    }

    void ShowPrice(ConsumeAccount price) => buttonBattle.textTips.Content = price != null
        ? AmountChange.Create(AmountClazz.Account, price.name, price.amount).ToString()
        : Say("BattlesLeft", Math.Max(fleet.battleCount, 0), DataP5v5Fleet.dailyBattleCount);

    // ---- what the player does ----

    void OnClickHelp() => KzUIUtils.ShowHelp(texts, DataP5v5Fleet.tonnageMinRequire, DataP5v5Fleet.tonnageLimit,
        DataP5v5Fleet.dailyBattleCount, DataP5v5Fleet.WinPointsOfVictory);

    string WhyNotPublish() => fleet.CanPublish(KzWorldData.player) ? null : KzUIUtils.Msg("TonnageMinRequire");

    void OnClickPublish()
    {
        fleet.DTRL_Publish();
        ShowState();
    }

    string WhyNotBattle()
    {
        if (!fleet.isPublish) return "";
        if (isEmpty) return KzUIUtils.Msg("SimpleNeedsFlagship");    // emptied after it was published: it would lose at once
        if (fleet.battleCount > 0) return null;
        if (fleet.extraBattleCountCost is not { } price) return KzUIUtils.Msg("P5v5ExtraBattleCountUseOut");
        return price.isBalanceEnoughOrPicked ? null : price.checkFailMsg;
    }

    void OnClickBattle()
    {
        if (fleet.battlePlayState != KzBattleResult.Init) return;
        var request = fleet.DTRL_BattlePlayStart();
        if (!Answers.WasSent(request)) return;
        FullScreenBlockController.ShowCommonRspWaitingScreen(request);
        buttonBattle.RTRequestMode(request);
        request.AddRspSucc(EnterBattle).AddRspFail(OnStartFailed);
    }

    void EnterBattle(ITavoRequest answer)
    {
        var seen = answer.dataRsp.Find("oppFleet");
        KzGlobalBattleP5v5.player0FleetId = _curFleetId;
        if (PlayerData.OfP5v5Fleet(seen) is { } opponent)
        {
            KzGlobalBattleP5v5.enemyPlayer = opponent;
            KzGlobalBattleP5v5.player1FleetId = opponent.p5v5Fleets.Get().id;
        }
        else
        {
            // The server replaces every fleet that it knows to be broken. This one it has booked: the battle is fought, and its result counts.
            TavoLog.Warning("P5v5Fleet.BattlePlayStart.oppFleet: the opponent cannot be shown, and is replaced.");
            KzGlobalBattleP5v5.enemyPlayer = PlayerData.SparringPartner();
            KzGlobalBattleP5v5.player1FleetId = _curFleetId;
        }
        KzGlobalBattleP5v5.player1UserId = seen?.Find("id")?.Text ?? "";
        KzGlobalBattleP5v5.pvpRecordId = answer.dataRsp.Find("p5v5RecordId")?.Text ?? "";
        ScreenLoading.LoadBattle(KzBattleP5v5Main.sceneName);
    }

    void OnStartFailed(ITavoRequest answer)
    {
        if (answer.rspCode != RspCode.PVPError_NoPlayerMatched)
        {
            GameClient.SetServerRspError(answer.rspCode, "P5v5Fleet.BattlePlayStart");
            return;
        }
        // The server has booked nothing.
        KzUIUtils.PopText(buttonBattle, RspCode.GetMsg(answer.rspCode));
        fleet.ASRollback_BattlePlayStart();
        fleet.ASRollback_BattleUse();
    }
}
