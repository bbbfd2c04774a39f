namespace Lampwarden.Game;

/// <summary>A slot's name and the id of the part in it, 0 for none.</summary>
public record struct SSlot(string name, int id);

/// <summary>A ship built from parts, as it is stored. Its parts lie in the inventory of whoever owns it.</summary>
public class DataAssembleUnit
{
    /// <summary>The hull's id in the owner's parts.</summary>
    public int rootId;
    public readonly List<SSlot> slots = [];

    /// <summary>Free stat points that the player has spent on each of the five.</summary>
    public readonly int[] spAdds = new int[StatPoint.statCount];

    /// <summary>The hull and what is in the slots.</summary>
    public IEnumerable<int> partIds => slots.Select(slot => slot.id).Prepend(rootId).Where(id => id > 0);

    DataPart Hull(PlayerData player) => player.parts.Get(rootId);
    public string GetMainFrameName(PlayerData player) => Hull(player)?.name ?? "";
    public int GetLevel(PlayerData player) => Hull(player)?.level ?? 0;
    public int GetTonnage(PlayerData player) => PartDefine.GetTonnage(GetMainFrameName(player));
    public int GetScore(PlayerData player) => partIds.Sum(id => player.parts.all.TryGetValue(id, out var part) ? part.score : 0);
}

/// <summary>A ready-made ship of a participant in a battle.</summary>
public class DataPrefabUnit : DataAssembleUnit
{
    public string prefabUnitName = "";
    public int level, star;

    public DataGenericUnit ToGenericData() => new(prefabUnitName, level, star);
}
