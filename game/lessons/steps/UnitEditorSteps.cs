using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Points from the first gun in the warehouse to the ship's first heavy slot.</summary>
public class Function_UnitEditorInstallWeaponDrag : TavoUIGuideFunction
{
    KzUnitEditorUnitSlot slot;

    public override void OnFocusCheck(TavoUIGuideFocus[] focus)
    {
        var page = KzUnitEditorPage.instance;
        slot = page.panelUnitView.AllBelow<KzUnitEditorUnitSlot>().Find(frame => frame.slot != null && frame.slot.slotEnable == PartSub.WeaponHeavy);
        focus[0].PointAt(page.partWarehouseView.Find(LobbyLessons.firstGun));
        focus[1].PointAt(slot != null ? slot.Object : null);
    }

    public override bool LeaveCondition() => slot != null && slot.Get()?.name == LobbyLessons.firstGun;
}

/// <summary>The player may look round the editor, with a word on each layer, but can do no harm there. It lasts until they leave.</summary>
public class Function_UnitEditorFreeLook : TavoUIGuideFunction
{
    const float readingTime = 15;

    static readonly string[] allowed =
        ["GoBack", "PartOperButton.LevelUp10", "PartOperButton.LevelUp", "SlotLayerButton_Weapon", "SlotLayerButton_Armor"];

    SlotLayer layer = SlotLayer.None;

    public override void Show(TavoUIGuideFocus[] focus)
    {
        base.Show(focus);
        layer = SlotLayer.None;
        GlobalTutorial.disableAllWindows = true;
        GlobalTutorial.enableWindowNames.UnionWith(allowed);
    }

    protected override void Frame()
    {
        if (layer == KzUnitEditorUIEvent.curSlotLayer) return;
        layer = KzUnitEditorUIEvent.curSlotLayer;
        Tween.Kill(this);
        TavoUIGuide.instance.ShowText($"UnitEditorFreeLook{layer}Brief", TavoUIGuideInfoMask.TextPosition.Lower, 0);
        Tween.After(readingTime, TavoUIGuide.instance.HideText).OnRealTime().Tag(this);
    }

    public override bool LeaveCondition() => LobbyPageManager.instance.curPageName != "UnitEditor";

    protected override void Disabled() => Tween.Kill(this);

    public override void Hide()
    {
        base.Hide();
        GlobalTutorial.Reset();
    }
}
