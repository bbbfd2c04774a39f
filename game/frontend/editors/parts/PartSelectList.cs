namespace Lampwarden.Game;

/// <summary>The parts that the player has picked in a grid. The cells change it; the grid's owner reads it.</summary>
public class PartSelectList
{
    /// <summary>The most parts that can be picked; 0 for any number.</summary>
    public int maxCount;
    public Action refreshViewList;

    /// <summary>Called when one tap ends the choice.</summary>
    public Action<DataPart> selectReturn;

    readonly HashSet<DataPart> list = [];

    public List<DataPart> GetList() => [.. list];
    public int CurCount() => list.Count;
    public bool Contains(DataPart part) => list.Contains(part);
    public bool IsFull() => maxCount > 0 && list.Count >= maxCount;
    public bool CanAdd(DataPart part) => !IsFull() && !Contains(part);
    public void Clear() => list.Clear();

    public void Add(DataPart part) => AddRange([part]);

    public void AddRange(IEnumerable<DataPart> parts)
    {
        list.UnionWith(parts);
        refreshViewList?.Invoke();
    }

    public void Remove(DataPart part)
    {
        list.Remove(part);
        refreshViewList?.Invoke();
    }
}
