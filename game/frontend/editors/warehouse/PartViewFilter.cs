namespace Lampwarden.Game;

/// <summary>A screen's filter, narrowed by the kind buttons of the warehouse.</summary>
public class PartViewFilter
{
    const PartFilterType namesAKind = PartFilterType.PartSub | PartFilterType.PartRType | PartFilterType.SlotLayer | PartFilterType.Name;

    readonly PartFilter filter;

    /// <summary>Whether the kind buttons may change the filter. False when the screen has already chosen the kind.</summary>
    public readonly bool enableChange;
    public PartRType partRType { get; private set; } = PartRType._Error;

    public PartViewFilter(PartFilter filter, PartRType partRType)
    {
        enableChange = !filter.Uses(namesAKind);
        // A copy drops the cost lock, and without it one part could be picked for two costs.
        this.filter = enableChange ? filter.Copy().SetLock(filter.consumeLock) : filter;
        ChangeType(partRType);
    }

    public bool noFilter => filter.noFilter;
    public List<DataPart> GetParts() => filter.Get();

    public void ChangeType(PartRType type)
    {
        if (enableChange) filter.SetPartRType(partRType = type);
    }
}
