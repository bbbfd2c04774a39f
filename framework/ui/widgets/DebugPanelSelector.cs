using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>In which builds of the program a panel is there. No screen uses it at present.</summary>
public class DebugPanelSelectOption : Component
{
    public bool editor, debug, intest, alpha, release, battle;
}

/// <summary>Leaves only the panels that belong in the game as players get it. No screen uses it at present.</summary>
public class DebugPanelSelector : Component
{
    protected override void Start()
    {
        foreach (var option in Object.AllBelow<DebugPanelSelectOption>(inactiveToo: true)) option.Object.IsOn = option.release;
    }
}
