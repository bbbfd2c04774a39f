using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sweeps a cruise fleet's stored battles. A last row tells when an enemy has ended the run early.</summary>
public class KzCruiseFastFightMainPanel : SweepDialog
{
    const float stopTime = 0.2f;

    public KzCruiseFastFightStopPanel panelFastFightStopRecord;

    /// <summary>The fleet whose battles are swept. It meets no new enemy while the dialog is open.</summary>
    DataCruiseFleet busyFleet;

    protected override List<List<IReward>> records => KzCruiseFastFight.recordRewardShowList;

    public static KzCruiseFastFightMainPanel ShowSubWindow(DataCruiseFleet playerFleet, KzCruiseEnemyInfo curEnemyInfo, int fightCount)
    {
        var dialog = LobbyPageManager.CurPage.OpenSubWindow("MessageBoxFastFightCruise", "", playerFleet.id, KzAccountStatePanel.State.BattleInfo);
        var panel = dialog.Get<KzCruiseFastFightMainPanel>();
        panel.Init(playerFleet, curEnemyInfo, fightCount);
        return panel;
    }

    public void Init(DataCruiseFleet playerFleet, KzCruiseEnemyInfo curEnemyInfo, int fightCount)
    {
        busyFleet = playerFleet;
        busyFleet.lockRefreshEnemy++;
        playerFleet.cruiseEnemy.DTRL_Clear(playerFleet);
        panelFastFightStopRecord.Object.IsOn = false;
        Await(KzCruiseFastFight.FastFight(playerFleet, curEnemyInfo, fightCount), KzUtils.GetGameModeText(KzGameMode.Cruise, 0, 0));
    }

    // Not in an exit callback: a change of pages closes the dialog without calling those.
    public override void Hide()
    {
        if (busyFleet != null) busyFleet.lockRefreshEnemy--;
        busyFleet = null;
        base.Hide();
    }

    protected override void ShowRecord(KzFastFightRecordPanel row, int index) =>
        row.Get<KzCruiseFastFightRecordPanel>().Show(records[index], KzCruiseFastFight.fleetNameKeyList[index]);

    protected override IEnumerator ShowEnd()
    {
        if (KzCruiseFastFight.realFightCount >= KzCruiseFastFight.requireFightCount) yield break;
        panelFastFightStopRecord.Show(KzCruiseFastFight.realFightCount + 1);
        yield return LingerAtEnd(stopTime);
    }
}

public class KzCruiseFastFightRecordPanel : KzFastFightRecordPanel
{
    public Text textFleetName;

    public void Show(List<IReward> list, string nameKey)
    {
        Show(list);
        textFleetName.Content = TavoLocalization.Get("CruiseFleetPVETypeName", nameKey);
    }
}

/// <summary>The last row of a sweep that an enemy has ended early: the fight that did not take place.</summary>
public class KzCruiseFastFightStopPanel : Component
{
    public Text textTitle;

    public void Show(int idx)
    {
        Object.IsOn = true;
        textTitle.Content = "#" + idx;
    }
}

/// <summary>Whether a sweep goes on through the bosses that it meets. A played battle against one brings more.</summary>
public class KzCruiseBossFastFightToggle : Component, IPointerDown
{
    const float refreshTime = 0.5f;

    public Toggle toggle;
    public Text text;

    readonly TavoRepeatExecutor _reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    Color orignColor;

    static bool isAllowed => ConfigPrivilege.cruiseBossModeFastBattle;

    public static string Refusal => KzUIUtils.Msg("FleetBossPVEFastBattleVipLevelRuquire",
        ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.CruiseBossModeFastBattle));

    protected override void Created()
    {
        orignColor = text.Color;
        toggle.ValueChanged += Choose;
    }

    protected override void Enabled() => Refresh();
    protected override void Frame() => _reUpdate.Update(refreshTime, Refresh);

    void Refresh()
    {
        toggle.Interactable = GameClient.isLoginOK && isAllowed;
        if (!GameClient.isLoginOK) return;
        if (!isAllowed && KzOption.cruiseBossModeFastFightEnable) KzOption.cruiseBossModeFastFightEnable.value = false;
        text.Color = isAllowed ? orignColor : Styles.Color("text3");
        toggle.SetSilently(KzOption.cruiseBossModeFastFightEnable);
    }

    static void Choose(bool isOn)
    {
        if (!isAllowed) return;
        Feedback.Click();
        KzOption.cruiseBossModeFastFightEnable.value = isOn;
    }

    public void OnPointerDown(PointerEvent data)
    {
        if (!isAllowed) Feedback.Refuse(this, Refusal);
    }
}
