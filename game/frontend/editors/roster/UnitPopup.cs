using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The popup of a roster item beside the cell or card that shows it, with the operations that fit the item and its owner.</summary>
public class UnitPopup
{
    const float gap = 20;
    const string ownUnit = "PopupUnitInfoWindow", ownDesign = "PopupCustomUnitInfoWindow", skill = "PopupSkillInfoWindow";
    const string rivalUnit = "PopupPVPUnitInfoWindow", rivalDesign = "PopupPVPCustomUnitInfoWindow", rivalDrivers = "PopupDriverListView";

    readonly Component owner;
    readonly OperButtonInfo[] buttonInfoUnit, buttonInfoUnitLocked, buttonInfoCustomUnit, buttonInfoPVPUnit, buttonInfoPVPCustomUnit;

    /// <param name="owner">The popup opens beside it, and uses it as its id.</param>
    /// <param name="onChanged">The item has gained levels, or has been unlocked.</param>
    /// <param name="openDrivers">How the owner's screen makes way for the driver list.</param>
    public UnitPopup(Component owner, Action onChanged, Action<Kz2GenericSource> openDrivers)
    {
        this.owner = owner;
        buttonInfoUnit =
        [
            new Kz2GenericOperButtonInfoLevelUp(1, _ => onChanged()),
            new Kz2GenericOperButtonInfoLevelUp(10, _ => onChanged()),
            Operation("DriverUp", button => OpenDrivers(button, openDrivers), KzAudio.None),
        ];
        buttonInfoUnitLocked =
        [
            new Kz2GenericOperButtonInfoUnlock(button =>
            {
                var isUnlocked = ((Kz2GenericOperButton)button).panelInfo.source.isInFleet;
                Close(ModalDialogExitCode.Ok);
                onChanged();
                if (isUnlocked) Feedback.Say(owner, OfferTexts.shop.Get("GameBuySucc"));
            }),
        ];
        buttonInfoCustomUnit =
        [
            Operation("CustomUnitEdit", button => ShowPage("UnitEditor", button.panelInfo.source.id)),
            new Kz2GenericOperButtonInfoCustomUnitAllLevelUp(_ => onChanged()),
        ];
        buttonInfoPVPUnit = [Operation("DriverView", ShowRivalDrivers)];
        buttonInfoPVPCustomUnit = [Operation("CustomUnitView", button => ShowRivalShip(button.panelInfo.source))];
    }

    static OperButtonInfo Operation(string name, Action<Kz2GenericOperButton> onClick, KzAudio sound = KzAudio.UIMenuSwitch) =>
        new() { name = name, audioClick = sound, onClick = button => onClick((Kz2GenericOperButton)button) };

    static bool isAnyOpen => TavoModalDialogManager.instance.callStack
        .Any(dialog => dialog is TavoModalDialogPopup popup && popup.GetMainPanel().Get<Kz2GenericInfoMainPanel>() != null);

    /// <param name="isCruiseMode">A computer's ships are shown with their scores there.</param>
    public void Open(Kz2GenericSource source, bool isCruiseMode = false)
    {
        var (window, buttons) = WindowFor(source, isCruiseMode ? "Cruise" : "");
        if (window != null && !isAnyOpen) ShowBeside(owner, window).Get<Kz2GenericInfoMainPanel>().Show(source, buttons);
    }

    (string Window, OperButtonInfo[] Buttons) WindowFor(Kz2GenericSource source, string mode)
    {
        var isOwn = source.player.playerType == PlayerType.MainUser;
        var ownButtons = source.isInFleet ? buttonInfoUnit : buttonInfoUnitLocked;
        return source.type switch
        {
            GenericType.Base => (null, null),
            GenericType.BaseSkill => (skill, isOwn ? ownButtons : null),
            GenericType.PrefabUnit => ($"PopupComputer{mode}PrefabUnitInfoWindow", null),
            GenericType.CustomUnit => isOwn ? (ownDesign, buttonInfoCustomUnit) : (rivalDesign, buttonInfoPVPCustomUnit),
            _ when source.player.playerType == PlayerType.Computer => ($"PopupComputer{mode}UnitInfoWindow", null),
            _ => isOwn ? (ownUnit, ownButtons) : (rivalUnit, buttonInfoPVPUnit),
        };
    }

    SceneObject ShowBeside(Component anchor, string window)
    {
        var side = Feedback.RoomySide(anchor);
        var point = Feedback.PointBeside(anchor, side) + new Vector2(0, side * gap);
        return TavoModalDialogManager.ShowWindow(window).SetId(owner).Get<TavoModalDialogPopup>().Show(point, side < 0);
    }

    void Close(ModalDialogExitCode code) => TavoModalDialogManager.ExitWindow((object)owner, code);

    void OpenDrivers(Kz2GenericOperButton button, Action<Kz2GenericSource> open)
    {
        if (Deals.playerLevel < ConfigMisc._.DriverUpOpenLevelCondition)
        {
            Feedback.RefuseTooEarly(button);
            return;
        }
        Feedback.Play(KzAudio.UIMenuSwitch);
        Close(ModalDialogExitCode.Redirect);
        open(button.panelInfo.source);
    }

    void ShowRivalDrivers(Kz2GenericOperButton button)
    {
        if (!TavoModalDialogManager.IsWindowInShown(rivalDrivers))
            ShowBeside(button, rivalDrivers).Get<GenericUnitDriverListView>().Init(button.panelInfo.source);
    }

    static void ShowRivalShip(Kz2GenericSource ship) => ShowPage("UnitView", new object[] { ship.player, ship.id });

    static void ShowPage(string page, object data)
    {
        TavoModalDialogManager.ExitAllWindow(ModalDialogExitCode.Redirect);
        LobbyPageManager.instance.Show(page, "", data);
    }
}
