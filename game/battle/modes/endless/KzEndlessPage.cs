using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The stage at which the player stands in the endless dark. They fight it, jump ahead, or begin again.</summary>
public class KzEndlessPage : LobbyPagePanel
{
    const float refreshTime = 0.5f, usualTime = -1;

    public SceneObject panelMain;
    public KzEndlessPlanetState panelState;
    public TavoNetButton buttonStart, buttonReset, buttonJump, buttonGiveUp;
    public Toggle toggleJumpOver100;

    readonly TavoRepeatExecutor _reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    Action refresh;

    /// <summary>A battle or another stage has been asked for: the buttons stay as they are.</summary>
    bool _battleStart;

    static KzEndlessData endless => KzWorldData.endless;
    static int fuelCost => ConfigMisc._.BattleEndlessFuelCost;

    protected override void Created()
    {
        refresh = _SetState;
        buttonStart.AddListener(OnClickStart, OnCheckStart, KzUIUtils.ButtonClickError);
        buttonReset.AddListener(OnClickReset, null, null);
        buttonJump.AddListener(OnClickJump, null, null);
        buttonGiveUp.AddListener(OnClickGiveUp, null, null);
        toggleJumpOver100.IsOn = KzOption.endlessJumpOver100;
        toggleJumpOver100.ValueChanged += OnToggleJumpOver100ValueChanged;
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        Common.enableUnitUpdate = true;
        List<SPageLabelButtonInfo> labels = [SPageLabelButtonInfo.ToPage("FleetInUse"), KzUIUtils.fleetUpgradeInfo, KzUIUtils.useFuelBoxButtonInfo];
        Show(labels, null, subLabel, data, newOpenOrGoBack, null);
        endless.CheckReduce();
        _battleStart = false;
        _SetState();
        panelState.Show();
        goWorldObject.GetBelow<KzEndlessPlanetHelper>().Show();
        foreach (var nebula in goWorldObject.AllBelow<KzEndlessNebula>()) nebula.Tint();
        panelMain.IsOn = true;
        if (!KzProgressSetting.instance.EndlessDialogShown) Introduce();
    }

    void Introduce()
    {
        if (KzMsgBoxDialog.Play(KzDialogCondition.EndlessStart).Lives(out var story))
        {
            panelMain.IsOn = false;
            story.SetExitCallback(_ => panelMain.IsOn = true);
        }
        KzProgressSetting.instance.EndlessDialogShown = true;
        KzProgressSetting.Save();
    }

    public override void Hide()
    {
        Common.enableUnitUpdate = false;
        base.Hide();
    }

    // Fuel comes back while the player looks.
    protected override void Frame()
    {
        if (!_battleStart && KzWorldData.isDataOK && endless.mission != null) _reUpdate.Update(refreshTime, refresh);
    }

    void _SetState()
    {
        var hasAttempts = endless.battleCounter > 0;
        buttonStart.Object.IsOn = hasAttempts;
        buttonReset.Object.IsOn = !hasAttempts;
        buttonGiveUp.Object.IsOn = hasAttempts && !endless.IsNew();
        buttonJump.Object.IsOn = toggleJumpOver100.Object.IsOn = endless.CanJump();
        buttonStart.textTips.Content = MissionTexts.FuelCost(fuelCost);
        buttonStart.UpdateState();
    }

    // ---- the battle ----

    static bool OnCheckStart(TavoButton button) => BattleFuel.Check(button, fuelCost);

    void OnClickStart(TavoButton button)
    {
        if (!_battleStart) _battleStart = BattleFuel.Pay(buttonStart, fuelCost, EnterBattle, () => _battleStart = false);
    }

    // The attempt is spent only when the server has taken the fuel.
    static void EnterBattle()
    {
        endless.StartBattle();
        KzLobbyMain.instance.EnterBattle(new BattleEnterInfo { mode = KzGameMode.Endless, id = endless.curLevel });
    }

    // ---- to another stage ----

    void OnClickJump(TavoButton button)
    {
        if (endless.CanJump()) Run(ChangeStage(endless.JumpOver(toggleJumpOver100.IsOn)));
    }

    void OnClickReset(TavoButton button) => Run(ChangeStage(endless.Reset()));

    void OnClickGiveUp(TavoButton button) => TavoModalDialogManager.ShowWindow_MessageBoxYesNo()
        .ShowLabelWithText(TavoLocalization.GetUI("Endless", "GiveUp")).ShowMsgWithText(TavoLocalization.GetUI("Endless", "GiveUpConfirmMsg"))
        .ShowYes("EndlessGiveUpConfirm").ShowNo("Cancel")
        .SetExitAudio(ModalDialogExitCode.Yes, KzAudio.UIButtonLeave)
        .SetExitCallback(ModalDialogExitCode.Yes, _ => OnClickReset(button));

    IEnumerator ChangeStage(TavoRequest request)
    {
        _battleStart = true;
        LobbyPageGuideLabelBar.instance.HideAll(0.1f);
        yield return LobbyPageManager.instance.HideMask(usualTime);
        yield return Answers.Await(request);
        if (KzWorldData.isDataOK) Show(subWindow, data, false);
        yield return LobbyPageManager.instance.ShowMask(usualTime);
    }

    static void OnToggleJumpOver100ValueChanged(bool isOn)
    {
        Feedback.Click();
        KzOption.endlessJumpOver100.value = isOn;
    }

    // ---- for the template ----

    public void OnClickShopEndless()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIMenuSwitch);
        LobbyPageManager.instance.Show("ShopEndless");
    }

    public bool OnCheckUseFuelBox(TavoButton button) => (button.errorMsg = KzUIUtils.FuelBoxRefusal()) == null;

    public void OnClickUseFuelBox(TavoButton button)
    {
        KzUIUtils.UseFuelBoxes();
        _SetState();
    }
}
