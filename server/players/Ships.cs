using System.Text.Json.Serialization;

namespace Lampwarden.Server;

// Parts, ships and the fleets they sail in. The short names are those of the game's messages.

public sealed class OwnedPart
{
    public int Id;
    [Wire("n")] public string Name = "";
    [Wire("q")] public int Quality;
    [Wire("i")] public int ItemLevel;
    [Wire("l")] public int Level;
    [Wire("s")] public int Star;
    [Wire("p")] public int Potential;
    [Wire("a")] public string Affixes = "";
    [Wire("t")] public string State = "";
    [Wire("f")] public string UserFlag = "";

    /// <summary>Where it has levels, what they have cost follows from this, even when the tables no longer have the part.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingDefault)] public int BaseValue;

    [JsonIgnore] public bool IsLocked => UserFlag.Length > 1 && UserFlag[1] == '1';
}

/// <summary>A ship type, turret or base skill that can be researched, with its drivers.</summary>
public sealed class ShipType : OfTable
{
    [Wire("l")] public int Level;
    [Wire("s")] public int Star;
    [Wire("b")] public int Blueprints;
    [Wire("i")] public List<int> Installed = [];
    [Wire("sl")] public List<int> SlotLevels = [];
    [Wire("d")] public List<Driver> Drivers = [];
}

public sealed class Driver
{
    public int Id;
    [Wire("n")] public string Name = "";
    [Wire("q")] public int Quality;
    [Wire("l")] public int Level;
    [Wire("s")] public int Star;
}

/// <summary>A ship that the player has put together from parts.</summary>
public sealed class CustomShip
{
    public int Id, RootId;
    public string NickName = "";
    public List<int> SpAdds = [0, 0, 0, 0, 0];
    public List<ShipSlot> Slots = [];
}

public sealed class ShipSlot
{
    [Wire("n")] public string Name = "";
    [Wire("id")] public int Part;
}

public sealed class Fleet
{
    public List<string> Units = [];
    public List<int> CustomUnits = [];
    public string? Turret, Skill;    // the fleet of the breakthroughs has none
}

public sealed class CruiseFleet
{
    public int Id;
    [Wire("l")] public int Level;
    [Wire("t")] public Moment RefreshTime;
    [Wire("a")] public Moment SailTime;
    [Wire("b")] public int Battles;
    [Wire("p")] public int WinPoints;
    [Wire("w")] public int Wins;
    [Wire("y")] public int PlayState;
    [Wire("v")] public bool WasAgainstPlayer;
    [Wire("u")] public List<string> Units = ["", "", "", "", ""];
    [Wire("c")] public List<int> CustomUnits = [0, 0, 0, 0, 0];

    [JsonIgnore] public bool IsAtSea => !RefreshTime.IsNone;
}

public sealed class FleetScore
{
    public int Id;
    [Wire("r")] public int Score;
}

public sealed class CruiseEnemy
{
    public int Id;
    public string Mode = "";
    public System.Text.Json.JsonElement? Pve, Pvp;
}

public sealed class P5v5Fleet
{
    public int Id;
    [Wire("l")] public int Level;
    [Wire("t")] public Moment RefreshTime;
    [Wire("b")] public int Battles;
    [Wire("y")] public int PlayState;
    [Wire("c")] public List<int> CustomUnits = [0, 0, 0, 0, 0, 0];
}
