using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ship of any player's fleet. A tap opens its popup.</summary>
public class GenericUnitGridButton : UnitCellBase, IOpensPopup, IPointerClick
{
    UnitPopup popup;
    Action onUnitModified;
    Action<bool> onWindowOpenOrClose;
    bool isCruiseMode;

    /// <param name="onWindowOpenOrClose">Told when the driver list opens over the cell's panel, and when it has closed.</param>
    public void Show(Kz2GenericSource source, bool isCruiseMode, Action onUnitModified, Action<bool> onWindowOpenOrClose)
    {
        this.isCruiseMode = isCruiseMode;
        this.onUnitModified = onUnitModified;
        this.onWindowOpenOrClose = onWindowOpenOrClose;
        Show(source);
    }

    public void Refresh()
    {
        Draw();
        onUnitModified?.Invoke();
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (source == null || isEmpty) return;
        Feedback.Click();
        (popup ??= new UnitPopup(this, Refresh, OpenDrivers)).Open(source, isCruiseMode);
    }

    void OpenDrivers(Kz2GenericSource ship)
    {
        onWindowOpenOrClose?.Invoke(true);
        Kz2DriverListPanel.ShowSubWindow(ship).SetExitCallback(_ =>
        {
            onWindowOpenOrClose?.Invoke(false);
            Refresh();
        });
    }
}
