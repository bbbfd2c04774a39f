namespace Lampwarden.Game;

/// <summary>The one door from the game to the services of its machine and of the channel that delivered it.</summary>
public static partial class TavoAppTool
{
    public static TavoChlCfg cfg = new();
}
