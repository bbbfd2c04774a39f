using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A place at the helm: locked, empty, or with its driver.</summary>
public class Kz2DriverSlot : Component, IPointerClick
{
    public Kz2DriverDragButton itemButton;
    public SceneObject imageLocked, imageCreate;
    public Text textCost, textLevelRequire;

    public Kz2GenericSource source { get; private set; }
    public int slotId { get; private set; }

    public DataDriver driver => source.genericUnitData.GetDriverSlotInstall(slotId);
    bool isUnlocked => source.genericUnitData.IsDriverSlotUnLock(slotId);
    int levelRequired => ConfigDriver._.SlotUnlockLevelRequire[slotId];
    DriverPrices prices => new(source);

    public void Show(Kz2GenericSource source, int slotId)
    {
        this.source = source;
        this.slotId = slotId;
        itemButton.InitInstall(this);
        imageLocked.IsOn = textLevelRequire.Object.IsOn = !isUnlocked;
        imageCreate.IsOn = isUnlocked && driver == null;
        textCost.Content = driver == null ? PriceOfATap() : "";
        textLevelRequire.Content = new TavoAmount(levelRequired).Prefix(TavoLocalization.Get("LevelRequire") + " ")
            .ErrorCheck(source.levelBase < levelRequired).ToString();
    }

    string PriceOfATap() => isUnlocked ? prices.create.ToString() : prices.SlotUnlock(slotId).ToString();

    string ReasonAgainstATap()
    {
        if (isUnlocked) return DriverPrices.Shortage(prices.create);
        if (source.levelBase < levelRequired) return KzUIUtils.Msg("LevelRequireNoEnough");
        return DriverPrices.Shortage(prices.SlotUnlock(slotId));
    }

    /// <summary>Refreshes the slot with its neighbours, whose prices may now be out of reach.</summary>
    public void Refresh() => Object.GetAbove<Kz2DriverListPanel>().Refresh();

    public void OnPointerClick(PointerEvent data)
    {
        if (driver != null || !Deals.isQueueReady) return;
        if (ReasonAgainstATap() is { } reason) Feedback.Refuse(this, reason);
        else if (isUnlocked) Hire();
        else Unlock();
    }

    void Unlock()
    {
        if (!Answers.WasSent(DataAPI.GenericUnits_DriverSlotUnlock(source.name, slotId, prices.SlotUnlock(slotId)))) return;
        Feedback.Play(KzAudio.UIUnlock);
        Refresh();

        Deals.IgnoreSecondClick(Object);    // a second click would pay for a driver
    }

    void Hire()
    {
        Feedback.Play(KzAudio.UIDriverCreate);
        TavoModalDialogManager.ShowWindow("MessageBoxDriverCreate").SetId(this).SetExitCallback(_ => Refresh())
            .SetExitAudio(ModalDialogExitCode.Ok, KzAudio.UIDriverInstall).Get<Kz2DriverCreateWindow>().Show(source, slotId);
    }
}

/// <summary>The driver in a slot. A tap opens the driver's popup.</summary>
public class Kz2DriverDragButton : DriverFace, IOpensPopup, IPointerClick, IOperButtonClickRefresh
{
    readonly OperButtonInfo[] buttonInfoInstalled =
        [new Kz2DriverOperButtonInfoLevelUp(10), new Kz2DriverOperButtonInfoLevelUp(1), new Kz2DriverOperButtonInfoUninstallAndRemove()];

    Kz2DriverSlot srcSlot;

    public void InitInstall(Kz2DriverSlot slot)
    {
        srcSlot = slot;
        Object.IsOn = slot.driver != null;
        ShowDriver(slot.driver);
    }

    public void MC_OperButtonClickRefresh() => srcSlot.Refresh();

    public void OnPointerClick(PointerEvent data)
    {
        Feedback.Click();
        if (TavoModalDialogManager.IsWindowInShown(Kz2DriverInfoWindow.windowName)) return;
        TavoModalDialogManager.ShowWindow(Kz2DriverInfoWindow.windowName).SetId(this).Get<TavoModalDialogPopup>()
            .Show(Feedback.PointBeside(this, -1, 20), true).Get<Kz2DriverInfoWindow>()
            .Show(Object, srcSlot.source, srcSlot.driver, srcSlot.slotId, buttonInfoInstalled);
    }
}
