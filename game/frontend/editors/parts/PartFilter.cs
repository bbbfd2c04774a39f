namespace Lampwarden.Game;

[Flags]
public enum PartFilterType
{
    None = 0, PartSub = 2, PartRType = 8, SlotLayer = 16, Quality = 32, Name = 64,
    OnlyNoInstall = 128, OperEnable = 256, LockFlag = 512, Star = 1024, Level = 2048,
}

/// <summary>A query over the player's parts: <c>new PartFilter().SetOnlyNoInstall(true).SetStar(0, 0).Get()</c>.</summary>
public class PartFilter
{
    /// <summary>The criteria in force.</summary>
    public PartFilterType type { get; private set; }
    public PartSub[] partSub { get; private set; } = [];
    public PartRType partRType { get; private set; } = PartRType._Error;
    public int[] quality { get; private set; } = [];

    /// <summary>The parts that are already promised to a cost.</summary>
    public ConsumeLock consumeLock { get; private set; }

    SlotLayer slotLayer = SlotLayer.None;
    bool onlyNoInstalled = true, isLock;
    string name = "", operEnable = "";
    int starMin, starMax, levelMin, levelMax;
    List<DataPart> result = [];

    public bool noFilter => type == PartFilterType.None;

    // ---- asking ----

    /// <summary>The parts that meet the criteria, the best first. The list is the filter's own and changes with the next call.</summary>
    public List<DataPart> Get()
    {
        result.Clear();
        result.AddRange(KzWorldData.parts.all.Values.Where(Passes));
        result.Sort(Compare);
        return result;
    }

    public bool Has() => KzWorldData.parts.all.Values.Any(Passes);

    bool Passes(DataPart part)
    {
        if (consumeLock != null && consumeLock.ContainsPart(part.id)) return false;
        if (Uses(PartFilterType.OnlyNoInstall) && onlyNoInstalled && part.isInstalled) return false;
        if (Uses(PartFilterType.Name) && part.name != name) return false;
        if (Uses(PartFilterType.OperEnable) && !AllowsOperation(part)) return false;
        if (Uses(PartFilterType.Quality) && !quality.Contains(part.quality)) return false;
        if (Uses(PartFilterType.PartRType) && PartRTypeHelper.SubToRandomType(part.sub) != partRType) return false;
        if (Uses(PartFilterType.PartSub) && !partSub.Contains(part.sub)) return false;
        if (Uses(PartFilterType.SlotLayer) && !PartRTypeHelper.SlotLayerToSub(slotLayer).Contains(part.sub)) return false;
        if (Uses(PartFilterType.LockFlag) && part.isLock != isLock) return false;
        if (Uses(PartFilterType.Level) && (part.level < levelMin || part.level > levelMax)) return false;
        return !Uses(PartFilterType.Star) || part.star >= starMin && part.star <= starMax;
    }

    /// <summary>Whether any of these criteria is in force.</summary>
    public bool Uses(PartFilterType criteria) => (type & criteria) != 0;

    bool AllowsOperation(DataPart part)
    {
        var allowed = ConfigPartQuality.Get_TypeOperEnable(part.type, part.quality);
        return operEnable switch { "Resolve" => allowed.resolve, "Sell" => allowed.sell, "StarUp" => allowed.starUp, _ => true };
    }

    // The id comes last, so that equal parts keep their places from one look to the next.
    static int Compare(DataPart a, DataPart b)
    {
        if (a.quality != b.quality) return PartQuality.sort[b.quality].CompareTo(PartQuality.sort[a.quality]);
        if (a.sub != b.sub) return a.sub < b.sub ? -1 : 1;
        if (a.baseValue != b.baseValue) return b.baseValue.CompareTo(a.baseValue);
        if (a.name != b.name) return string.CompareOrdinal(a.name, b.name);
        if (a.star != b.star) return b.star.CompareTo(a.star);
        return a.level != b.level ? b.level.CompareTo(a.level) : a.id.CompareTo(b.id);
    }

    // ---- criteria ----

    PartFilter Use(PartFilterType criterion, bool inForce = true)
    {
        type = inForce ? type | criterion : type & ~criterion;
        return this;
    }

    public PartFilter SetLock(ConsumeLock consumeLock)
    {
        this.consumeLock = consumeLock;
        return this;
    }

    public PartFilter SetPartSub(PartSub sub) => sub == PartSub._Error ? UnsetPartSub() : SetPartSub([sub]);

    public PartFilter SetPartSub(PartSub[] subs)
    {
        partSub = subs;
        return Use(PartFilterType.PartSub);
    }

    public PartFilter UnsetPartSub() => SetPartSub([]).Use(PartFilterType.PartSub, false);

    public PartFilter SetPartRType(PartRType randomType)
    {
        partRType = randomType;
        return Use(PartFilterType.PartRType, randomType != PartRType._Error);
    }

    public PartFilter UnsetPartRType() => SetPartRType(PartRType._Error);

    public PartFilter SetSlotLayer(SlotLayer layer)
    {
        slotLayer = layer;
        return Use(PartFilterType.SlotLayer);
    }

    public PartFilter SetOnlyNoInstall(bool onlyNoInstalled)
    {
        this.onlyNoInstalled = onlyNoInstalled;
        return Use(PartFilterType.OnlyNoInstall);
    }

    public PartFilter SetStar(int min, int max)
    {
        (starMin, starMax) = (min, max);
        return Use(PartFilterType.Star);
    }

    public PartFilter SetLevel(int min, int max)
    {
        (levelMin, levelMax) = (min, max);
        return Use(PartFilterType.Level);
    }

    public PartFilter SetQuality(int quality) => quality < 0 ? UnsetQuality() : SetQuality([quality]);

    public PartFilter SetQuality(int[] qualities)
    {
        quality = qualities;
        return Use(PartFilterType.Quality);
    }

    public PartFilter UnsetQuality() => SetQuality([]).Use(PartFilterType.Quality, false);

    public PartFilter SetName(string name)
    {
        this.name = name;
        return Use(PartFilterType.Name);
    }

    /// <param name="operation">"Resolve", "Sell" or "StarUp".</param>
    public PartFilter SetOperEnable(string operation)
    {
        operEnable = operation;
        return Use(PartFilterType.OperEnable);
    }

    public PartFilter SetUserFlagLock(bool isLock)
    {
        this.isLock = isLock;
        return Use(PartFilterType.LockFlag);
    }

    public PartFilter Clear()
    {
        type = PartFilterType.None;
        partSub = [];
        partRType = PartRType._Error;
        slotLayer = SlotLayer.None;
        quality = [];
        onlyNoInstalled = true;
        name = "";
        operEnable = "";
        consumeLock = null;
        return this;
    }

    /// <summary>The same criteria, without the cost lock.</summary>
    public PartFilter Copy()
    {
        var copy = (PartFilter)MemberwiseClone();
        copy.partSub = [.. partSub];
        copy.quality = [.. quality];
        copy.result = [];
        copy.consumeLock = null;
        return copy;
    }
}
