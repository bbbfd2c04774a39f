using Lampwarden.Framework;

namespace Lampwarden.Game;

// What the player can tell a cruise fleet to do, and why some orders are refused.
public partial class KzCruiseFleetMainViewPanel
{
    /// <summary>The most battles that one sweep wins.</summary>
    public const int fastCount = 10;
    const float makeWayTime = 0.15f, comeBackTime = 0.1f;

    public TavoNetButton buttonSail, buttonEdit;
    public TavoNetButton buttonBattle, buttonFastBattle, buttonGiveUp, buttonReturn, buttonUseFuelBox;

    static int fuelCost => KzCruiseFastFight.fuelCost;
    static int tokens => KzWorldData.items[KzFastFight.token];
    static bool isShortOfFuel => KzWorldData.playerInfo.fuel < fuelCost;
    int sweepCount => KzCruiseFastFight.GetFastFightCount(fastCount, fleet.battleCount);

    void ListenToOrders()
    {
        Order(buttonSail, OnClickSail, WhyNotSail);
        OrderToEdit(buttonEdit);
        Order(buttonReturn, OnClickReturn, WhyNotReturn);
        Order(buttonBattle, OnClickBattle, WhyNotBattle);
        Order(buttonFastBattle, OnClickFastBattle, WhyNotFastBattle);
        Order(buttonGiveUp, OnClickGiveUp, WhyNoEnemy);
        Order(buttonUseFuelBox, OnClickUseFuelBox, KzUIUtils.FuelBoxRefusal);
        buttonHelp.Click += () => KzUIUtils.ShowHelp(texts);
    }

    void ShowPrices()
    {
        var count = Math.Max(1, sweepCount);
        var costsFuel = fuelCost > 0;
        var tokenPrice = MissionTexts.Cost(KzFastFight.token, count * KzCruiseFastFight.tokenCost, tokens < KzCruiseFastFight.tokenCost);
        buttonFastBattle.textTitle.Content = $"{TavoLocalization.GetUI("CruiseButton", "FastBattle")} x{count}";
        buttonFastBattle.textTips.Content = costsFuel ? $"{MissionTexts.Cost("Fuel", count * fuelCost, isShortOfFuel)}  {tokenPrice}" : tokenPrice;
        buttonBattle.textTips.Content = costsFuel ? MissionTexts.FuelCost(fuelCost) : "";
        buttonUseFuelBox.Object.IsOn = costsFuel;
    }

    /// <summary>Asks before an order is carried out. The week may end while the player thinks it over; then nothing comes of it.</summary>
    TavoMessageBox Ask(string question, string yesKey, Action onYes) => Feedback.Ask(question, yesKey, () =>
    {
        if (!isOpen) return;
        onYes();
        ShowState();
    });

    // ---- out and home ----

    string WhyNotSail() => fleet.isFull ? null : KzUIUtils.Msg("FleetHasEmpty");

    void OnClickSail() => Ask(Say("SailCooldownTips", DataCruiseFleet.returnCooldownDays), "CruiseSail", () => fleet.DTRL_Sail());

    string WhyNotReturn()
    {
        if (!isAtSea || fleet.cruiseEnemy.inPrepare) return "";
        if (fleet.isReturnCooldownOK) return fleet.battleCount < 1 || enemyInfo != null ? null : "";
        var left = TimeSpan.FromDays(DataCruiseFleet.returnCooldownDays) - TavoNetworkTime.time.Since(fleet.sailTime);
        return Say("CanNotReturnNow", KzUtils.DurationApproximate(left));
    }

    void OnClickReturn()
    {
        if (fleet.battleCount > 0) Ask(Say("ReturnConfirmTips"), "CruiseReturnConfirm", ComeHome);
        else Ask(Say("ReturnConfirmTips2", DataCruiseFleet.returnCooldownDays), "CruiseReturnConfirm2", ComeHome);

        void ComeHome()
        {
            fleet.DTRL_Return();
            if (enemyInfo != null) DismissEnemy(enemyOutTime);
        }
    }

    // ---- the enemy ----

    string WhyNoEnemy()
    {
        if (!isAtSea || enemyInfo == null) return KzUIUtils.Msg("FleetNoBattle");
        return fleet.cruiseEnemy.isReady ? null : "";
    }

    string WhyNotBattle() => WhyNoEnemy() ?? BattleFuel.Refusal(fuelCost);

    void OnClickBattle()
    {
        var enemy = enemyInfo;
        var fleetId = _curFleetId;
        var request = fleet.DTRL_BattlePlayStart(fuelCost);
        if (!Answers.WasSent(request)) return;
        buttonBattle.ClickRspMode_Request(request);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        request.AddRspSucc(answer =>
        {
            enemy.ApplyToSettingBattleCruise(fleetId, answer.dataRsp.Find("pvpRecordId")?.Text ?? "");
            ScreenLoading.LoadBattle(KzBattleCruiseMain.sceneName);
        });
    }

    string WhyNotFastBattle()
    {
        if (WhyNoEnemy() is { } reason) return reason;
        if (tokens < KzCruiseFastFight.tokenCost) return KzUIUtils.Msg("AmountNoEnough", TavoLocalization.Get("PlayerItem", KzFastFight.token));
        return BattleFuel.Refusal(fuelCost) ?? enemyInfo.mode switch
        {
            KzCruiseMode.PVP => KzUIUtils.Msg("FleetPVPCannotFastBattle"),
            KzCruiseMode.Boss when !ConfigPrivilege.cruiseBossModeFastBattle => KzCruiseBossFastFightToggle.Refusal,
            KzCruiseMode.Normal when !ConfigPrivilege.cruiseNormalModeFastBattle => KzUIUtils.Msg("FleetNormalPVEFastBattleVipLevelRuquire",
                ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.CruiseNormalModeFastBattle)),
            _ => null,
        };
    }

    void OnClickFastBattle()
    {
        if (sweepCount < 1) return;
        Hide(makeWayTime);
        KzCruiseFastFightMainPanel.ShowSubWindow(fleet, fleet.cruiseEnemy.CreateEnemyInfoForFastFight(), sweepCount).SetExitCallback(_ =>
        {
            Show(comeBackTime);
            DismissEnemy(0);
            ShowState();
            panelRank.RequestGet();
        });
    }

    void OnClickGiveUp()
    {
        const int pointsLost = 0;
        var battlesLost = Math.Min(ConfigCruise._.GiveUpPunishmentBattleReduceCount.randomValue, fleet.battleCount);
        fleet.DTRL_GivpUp(pointsLost, battlesLost);
        Tell(TavoLocalization.GetUI("CruiseButton", "GiveUp"), Say("GiveUpMsgTextFormat", battlesLost, pointsLost));
        DismissEnemy(enemyOutTime);
        ShowState();
    }

    // ---- the rest ----

    void OnClickUseFuelBox()
    {
        KzUIUtils.UseFuelBoxes();
        ShowState();
    }
}
