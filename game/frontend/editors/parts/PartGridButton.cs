using Lampwarden.Engine;

namespace Lampwarden.Game;

public enum PartGridButtonClickMode { None, CallbackFunc, MultiSelect, Select }

/// <summary>A part in a grid. A tap opens or picks it; a long press has a callback of its own.</summary>
public class PartGridButton : PartCellBase, IPointerDown, IPointerUp
{
    const float longPress = 0.3f, veilAlpha = 0.7f, veilTime = 0.15f;

    public Image imageSelected, imageDisableSelect;

    Action<PartGridButton> onClick, onLongPress;
    PartSelectList selectList;
    PartGridButtonClickMode clickMode;
    bool isDown, isVeiled;
    Press press;

    public void Show(DataPart partData, PartGridButtonClickMode clickMode, PartSelectList selectList,
        Action<PartGridButton> onClick, Action<PartGridButton> onLongPress, bool showUserFlagIcon)
    {
        this.clickMode = clickMode;
        this.selectList = selectList;
        this.onClick = onClick;
        this.onLongPress = onLongPress;
        ShowPart(partData, showUserFlagIcon);
    }

    /// <summary>For cells that only open something.</summary>
    public void Show(DataPart partData, Action<PartGridButton> onClick) =>
        Show(partData, PartGridButtonClickMode.CallbackFunc, null, onClick, null, false);

    public void ShowEmpty() => ShowPart(null, false);

    public override void Refresh()
    {
        base.Refresh();
        ShowSelection(fades: false);
    }

    public void RefreshSelect() => ShowSelection(fades: true);

    void ShowSelection(bool fades)
    {
        var isSelectable = selectList != null && partData != null;
        var isSelected = isSelectable && selectList.Contains(partData);
        if (imageSelected != null) imageSelected.Object.IsOn = isSelected;

        var picksSeveral = isSelectable && clickMode == PartGridButtonClickMode.MultiSelect && selectList.maxCount != 1;
        if (imageDisableSelect != null) ShowVeil(picksSeveral && selectList.IsFull() && !isSelected, fades);
    }

    void ShowVeil(bool veiled, bool fades)
    {
        if (fades && veiled == isVeiled) return;
        isVeiled = veiled;
        var veil = imageDisableSelect;
        Tween.Kill(veil);
        veil.Object.IsOn = veiled || fades;
        if (fades) veil.FadeTo(veiled ? veilAlpha : 0, veilTime).OnRealTime().OnDone(() => veil.Object.IsOn = veiled);
        else veil.Alpha = veiled ? veilAlpha : 0;
    }

    // ---- the pointer ----

    public void OnPointerDown(PointerEvent data)
    {
        isDown = true;
        press.Begin();
    }

    protected override void Disabled() => isDown = false;

    public void OnPointerUp(PointerEvent data)
    {
        if (!isDown) return;
        isDown = false;
        if (partData == null) return;
        if (press.WasHeld(longPress) && onLongPress != null) onLongPress(this);
        else if (Object.Rect.Contains(data.Position)) Click();
    }

    void Click()
    {
        switch (clickMode)
        {
            case PartGridButtonClickMode.CallbackFunc when onClick != null:
                Feedback.Click();
                onClick(this);
                break;
            case PartGridButtonClickMode.Select:
                PickAlone();
                selectList.selectReturn?.Invoke(partData);
                break;
            case PartGridButtonClickMode.MultiSelect when selectList.maxCount == 1:
                if (!selectList.Contains(partData)) PickAlone();
                break;
            case PartGridButtonClickMode.MultiSelect when selectList.Contains(partData):
                Feedback.Click();
                selectList.Remove(partData);
                break;
            case PartGridButtonClickMode.MultiSelect when selectList.CanAdd(partData):
                Feedback.Click();
                selectList.Add(partData);
                break;
        }
    }

    void PickAlone()
    {
        Feedback.Click();
        selectList.Clear();
        selectList.Add(partData);
    }
}
