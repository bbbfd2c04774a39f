using Lampwarden.Engine;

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
