using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// Two buttons of the guide bar that every page before a battle offers.
public static partial class KzUIUtils
{
    const string fuelBox = PlayerItemName.FuelBox;

    static CoreFleetSuggestUpgrade planner;

    public static CoreFleetSuggestUpgrade fleetSuggestUpgrade => planner ??= new CoreFleetSuggestUpgrade();

    public static SPageLabelButtonInfo useFuelBoxButtonInfo { get; } = new("UseFuelBox", OnClickUseFuelBox, null, KzAudio.None, OnShowUseFuelBox);
    public static SPageLabelButtonInfo fleetUpgradeInfo { get; } = new("FleetUpgrade", OnClickFleetUpgrade, null, KzAudio.None, OnShowFleetUpgrade);

    static string Caption(string name, bool isOfUse)
    {
        var caption = TavoLocalization.GetUI("PageGuideLabel", name);
        return isOfUse ? caption : KzUtils.TextColor(caption, Styles.Color("text3"));
    }

    static void RefuseLabel(Button button, string message)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        if (!string.IsNullOrEmpty(message)) PopText(button.Object, message, new Vector2(0, 2));
    }

    // ---- fuel: a box gives one ----

    /// <summary>How many fuel boxes can be used now: as many as the tank has room for.</summary>
    public static int usableFuelBoxes =>
        Math.Max(0, Math.Min(KzWorldData.items[fuelBox], KzWorldData.playerInfo.maxFuel - KzWorldData.playerInfo.fuel));

    /// <summary>Why no box can be used; null when one can.</summary>
    public static string FuelBoxRefusal()
    {
        if (KzWorldData.items[fuelBox] < 1) return Msg("AmountNoEnough", TavoLocalization.Get("PlayerItem", fuelBox));
        return usableFuelBoxes > 0 ? null : Msg("MaxLimitFuel");
    }

    /// <returns>Null when there is none to use.</returns>
    public static TavoRequest UseFuelBoxes()
    {
        var count = usableFuelBoxes;
        if (count < 1) return null;
        var request = DataAPI.PlayerInfo_FuelAdd(count, new PlayerItemChange(fuelBox, count));
        FullScreenBlockController.ShowCommonRspWaitingScreen(request);
        return request;
    }

    public static void OnShowUseFuelBox(LobbyPageGuideDirectButton button) =>
        button.textLabel.Content = usableFuelBoxes > 0 ? $"{Caption("UseFuelBox", true)} x{usableFuelBoxes}" : Caption("UseFuelBox", false);

    public static void OnClickUseFuelBox(Button button)
    {
        if (FuelBoxRefusal() is { } reason)
        {
            RefuseLabel(button, reason);
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        UseFuelBoxes();
        OnShowUseFuelBox(button.Get<LobbyPageGuideDirectButton>());
    }

    // ---- the whole fleet as far up as the money goes ----

    public static void OnShowFleetUpgrade(LobbyPageGuideDirectButton button) =>
        button.textLabel.Content = Caption("FleetUpgrade", fleetSuggestUpgrade.CanUpgrade(out _, out _));

    public static void OnClickFleetUpgrade(Button button)
    {
        var label = button.Get<LobbyPageGuideDirectButton>();
        OnShowFleetUpgrade(label);
        if (!fleetSuggestUpgrade.Do(out _, out var refusal, out var question))
        {
            RefuseLabel(button, refusal);
            return;
        }
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabelWithText(Caption("FleetUpgrade", true)).ShowMsgWithText(question)
            .ShowYes("UpgradeAllConfirm").ShowNo("Cancel")
            .SetExitAudio(ModalDialogExitCode.Yes, KzAudio.UILevelUp)
            .SetExitCallback(ModalDialogExitCode.Yes, _ =>
            {
                FullScreenBlockController.ShowInputBlockRspWaitingScreen(fleetSuggestUpgrade.Commit());
                OnShowFleetUpgrade(label);
            });
    }
}
