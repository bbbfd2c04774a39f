using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A widget that shows something of a roster item.</summary>
public interface IShowSource
{
    void MC_Show(Kz2GenericSource source);
}

/// <summary>A widget that shows something of a ship built from parts.</summary>
public interface IShowAssembleUnit
{
    void MC_Show(AssembleUnit unit);
}

/// <summary>Shows a roster item through whatever widgets its template has put below it, above the row of its operations.</summary>
public class Kz2GenericInfoMainPanel : Component
{
    public Kz2GenericOperButtonList buttonList;

    public Kz2GenericSource source { get; private set; }

    public void Show(Kz2GenericSource source, OperButtonInfo[] buttonInfos)
    {
        this.source = source;
        if (buttonList != null) buttonList.Show(this, buttonInfos);
        Refresh();
    }

    /// <summary>A flagship is shown by its model, which has widgets of its own.</summary>
    public void Refresh()
    {
        if (source.type != GenericType.CustomUnit) Broadcast(Object, source);
        else if (source.unit is AssembleUnit { isError: false } ship) AssembleUnitInfo_MainPanel.Broadcast(Object, ship);
    }

    /// <summary>Also to widgets that have hidden themselves for the last item.</summary>
    public static void Broadcast(SceneObject root, Kz2GenericSource source)
    {
        foreach (var widget in root.AllBelow<IShowSource>(inactiveToo: true)) widget.MC_Show(source);
    }
}

/// <summary>The root of widgets that show a ship built from parts.</summary>
public class AssembleUnitInfo_MainPanel : Component
{
    public void Show(AssembleUnit unit) => Broadcast(Object, unit);

    public static void Broadcast(SceneObject root, AssembleUnit unit)
    {
        foreach (var widget in root.AllBelow<IShowAssembleUnit>(inactiveToo: true)) widget.MC_Show(unit);
    }
}
