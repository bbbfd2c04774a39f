namespace Lampwarden.Game;

/// <summary>What differs between the channels over which the game is delivered.</summary>
public class TavoChlCfg
{
    public string chlName = "";
}
