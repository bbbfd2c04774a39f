using Lampwarden.Engine;

namespace Lampwarden.Game;

public abstract partial class AssembleUnit
{
    bool isRevealed;

    /// <summary>Reveals a ship that was built hidden. One that was built for show gets only its shield.</summary>
    public void UnitHideFlag_Show(bool showShieldAnim)
    {
        if (unitHideFlag == UnitHideFlag.ShowButNoBattle && shield != null) shield.EditMode_Show(true);
        if (unitHideFlag != UnitHideFlag.Hide || isRevealed || isError) return;
        Reveal(true);
        if (shield != null) shield.EditMode_Show(showShieldAnim);
    }

    public void UnitHideFlag_Hide()
    {
        if (!isRevealed) return;
        Reveal(false);
        foreach (var slot in Object.AllBelow<Slot>(inactiveToo: true)) slot.HideRange(false);
        if (shield != null) shield.EditMode_Hide();
    }

    void Reveal(bool isShown)
    {
        isRevealed = isShown;
        ShowBody(isShown);
        foreach (var weapon in weapons) PutOnLayer(weapon.Object, isShown);
    }

    /// <summary>What has just been fitted to a preview is as hidden or as visible as the rest of it.</summary>
    void MatchNewParts()
    {
        foreach (var weapon in weapons) PutOnLayer(weapon.Object, isRevealed);
        if (shield != null && !isRevealed) shield.EditMode_Hide();
    }

    /// <summary>Shield and weapons are only in sight while the editor is at their slots, or at none.</summary>
    public void EditMode_ShowLayer(SlotLayer layer)
    {
        foreach (var weapon in weapons)
            if (weapon.Get<Renderer>() is { } picture) picture.On = layer is SlotLayer.Weapon or SlotLayer.None;
        if (shield == null) return;
        if (layer is SlotLayer.Defence or SlotLayer.None) shield.EditMode_Active(true, false);
        else shield.EditMode_Deactive(true);
    }
}
