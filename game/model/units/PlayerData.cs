namespace Lampwarden.Game;

public enum PlayerType { MainUser, Computer, RealPlayer, SimPlayer }

/// <summary>One participant of a battle, with the records from which its units are built.</summary>
public class PlayerData
{
    public PlayerType playerType;

    /// <summary>0 for the player, 1 for the opponent, -1 for nobody.</summary>
    public int playerId;
    public int faction;
    public DataPlayerBase playerBase;
    public DataPartList parts;
    public DataCustomUnitList customUnits;
    public DataPrefabUnitList prefabUnits;
    public PlayerGlobalChars globalChars = new();
}
