namespace Lampwarden.Game;

/// <summary>A slot's name and the id of the part in it, 0 for none.</summary>
public record struct SSlot(string name, int id);

/// <summary>A ship built from parts, as it is stored.</summary>
public class DataAssembleUnit
{
    /// <summary>The hull's id in the owner's parts.</summary>
    public int rootId;
    public readonly List<SSlot> slots = [];

    /// <summary>Free stat points that the player has spent on each of the five.</summary>
    public readonly int[] spAdds = new int[StatPoint.statCount];
}

/// <summary>One that a player has designed.</summary>
public class DataCustomUnit : DataAssembleUnit
{
    public int id;
    public string nickName = "";
    public int scoreOld = -1, scoreNew = -1;
}

/// <summary>A ready-made one of a participant in a battle.</summary>
public class DataPrefabUnit : DataAssembleUnit
{
    public string prefabUnitName = "";
    public int level, star;
}
