using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cell that shows a roster item through the widgets below it.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class UnitCellBase : Component
{
    /// <summary>Null while the cell is hidden.</summary>
    public Kz2GenericSource source { get; private set; }

    public bool isEmpty => source == Kz2GenericSource.EMPTY;

    /// <summary>An empty cell lets the pointer through to what lies below.</summary>
    public void Show(Kz2GenericSource source)
    {
        this.source = source ?? Kz2GenericSource.EMPTY;
        Object.IsOn = true;
        Get<CanvasGroup>().CatchesHits = !isEmpty;
        Draw();
    }

    public void ShowEmpty() => Show(null);

    public void Hide()
    {
        source = null;
        Object.IsOn = false;
    }

    protected void Draw()
    {
        if (source != null) Kz2GenericInfoMainPanel.Broadcast(Object, source);
    }
}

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
        (this.isCruiseMode, this.onUnitModified, this.onWindowOpenOrClose) = (isCruiseMode, onUnitModified, onWindowOpenOrClose);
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
