using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A slot of the ship that is being built. It takes parts of its kind, from the warehouse or from another slot.</summary>
[Needs(typeof(SlotDragLook))]
public class KzUnitEditorUnitSlot : UnitSlotFrame, IPartSlot, IDrop, IPointerClick
{
    const float landingSize = 2.2f, landingTime = 0.3f, lookTime = 0.8f;

    public PartGridDragButton partButton;

    static UnitPageEvents events => KzUnitEditorUIEvent.events;

    public DataPart Get() => partButton.partData;

    protected override void Enabled()
    {
        events.onPartBeginDrag += OnPartBeginDrag;
        events.onPartEndDrag += OnPartEndDrag;
    }

    protected override void Disabled()
    {
        partButton.Drop();
        events.onPartBeginDrag -= OnPartBeginDrag;
        events.onPartEndDrag -= OnPartEndDrag;
    }

    void OnPartBeginDrag(int unitId, DataPart part) => Get<SlotDragLook>().Offer(Takes(part));
    void OnPartEndDrag(int unitId, DataPart part) => Get<SlotDragLook>().Rest();

    bool Takes(DataPart part) => slot != null && part.sub == slot.slotEnable && part != installedPart;

    public override void Set(CustomUnit unit, Slot slot, SlotShowPosition showPosition)
    {
        base.Set(unit, slot, showPosition);

        // The tables may have changed since the part was installed.
        if (slot == unit.rootSlot || installedPart is not { } part || Part.InstallCheck_WhenInit(part, unit)) return;
        CorePartOper.Uninstall(slot.partPlugin);
        events.UnitRecalc();
        PartDisposal.SendPendingDesigns();
    }

    public override void Refresh()
    {
        if (installedPart is { } part) partButton.Show(part, showUserFlagIcon: true);
        else partButton.Hide();
    }

    public void OnDrop(PointerEvent data)
    {
        if (!PartGridDragButton.Of(data).Lives(out var dragged) || !Takes(dragged.partData)) return;
        var part = dragged.partData;

        // A part that only changes its slot has passed the tests, and draws its power already.
        if (!part.isInstalled && CorePartOper.ReasonAgainstInstall(part, unit, slot) is { } reason)
        {
            Feedback.Refuse(this, reason, Feedback.Clear);
            return;
        }
        dragged.Drop();
        if (!Deals.canSend || !CorePartOper.Install(unit, slot, part, saveAndRecalcAtOnce: true)) return;

        if (unit.leftPower < 0) Feedback.Say(this, KzUIUtils.Msg("PowerSupplyOverLoad"), Feedback.Clear);
        Feedback.Play(KzAudio.UIPartInstall);
        KzUnitEditorPage.instance.partWarehouseView.Reload();
        events.UnitRecalc();
        ShowLanding();
    }

    // The part sinks onto its mount. A weapon's frame points there; the others lie over their mounts, and clear the view.
    void ShowLanding()
    {
        var mount = slot.Object;
        Tween.Complete(mount);
        var size = mount.LocalScale;
        mount.LocalScale *= landingSize;
        mount.ScaleTo(size, landingTime).OnRealTime();
        if (slot.ShowInLayer(SlotLayer.Weapon)) pointsUntil = Clock.RealNow + lookTime;
        else Get<SlotDragLook>().ClearView(lookTime);
    }

    /// <summary>A click reaches the frame only while it is empty; otherwise the part in it takes the click.</summary>
    public void OnPointerClick(PointerEvent data)
    {
        Feedback.Click();
        events.SlotChange(slot);
    }
}
