namespace Lampwarden.Game;

/// <summary>A slot of a ship, and the part from the warehouse that would serve it best.</summary>
public class CoreCustomUnitPartAnalyticSlotInfo(CustomUnit unit, Slot slot)
{
    public readonly CustomUnit unit = unit;
    public readonly Slot slot = slot;

    /// <summary>What was in the slot when the analysis began.</summary>
    public DataPart cur { get; private set; }
    public DataPart suggest { get; private set; }

    public DataPart curPart => slot.partPlugin != null ? slot.partPlugin.dataPart : null;
    public bool isCurStarUp => curPart is { star: > 0 };
    public bool hasSuggest => suggest != null;
    public int genericScoreUp => hasSuggest ? suggest.genericScore - (curPart?.genericScore ?? 0) : 0;

    public void Reset()
    {
        cur = curPart;
        suggest = null;
    }

    public bool CheckSuggest_Empty(DataPart newSuggest)
    {
        if (cur != null || hasSuggest) return false;
        suggest = newSuggest;
        return true;
    }

    /// <summary>Stars are the player's own choice, and are never advised against.</summary>
    public bool CheckSuggest_Better(DataPart newSuggest)
    {
        if (isCurStarUp || (suggest ?? cur) is { } rival && newSuggest.genericScore <= rival.genericScore) return false;
        suggest = newSuggest;
        return true;
    }
}

/// <summary>Finds the parts in the warehouse that would make one ship better.</summary>
public class CoreCustomUnitPartAnalyticBase
{
    static readonly PartSub[] resultTypeList =
    [
        PartSub.WeaponHeavy, PartSub.WeaponLight, PartSub.ShieldGen, PartSub.ArmorLeft, PartSub.ArmorRight, PartSub.ArmorBack,
        PartSub.ModuleSkill, PartSub.ModuleNormal,
    ];

    public readonly CustomUnit unit;
    readonly ILookup<PartSub, CoreCustomUnitPartAnalyticSlotInfo> slotPartInfos;

    public int customUnitId => unit.customUnitId;

    // A part in a slot that the hull's stars have not opened would be gone from the ship at the next login.
    public CoreCustomUnitPartAnalyticBase(CustomUnit unit)
    {
        this.unit = unit;
        slotPartInfos = unit.rootPart.Object.AllBelow<Slot>().Where(slot => slot.IsUnlock(unit.rootPart.star))
            .ToLookup(slot => slot.slotEnable, slot => new CoreCustomUnitPartAnalyticSlotInfo(unit, slot));
    }

    /// <summary>Adds the slots that have a suggestion to the list.</summary>
    public bool Analyze(List<CoreCustomUnitPartAnalyticSlotInfo> suggestResult, bool useNewPartOnly)
    {
        foreach (var info in slotPartInfos.SelectMany(kind => kind)) info.Reset();
        var powerPromised = 0;
        foreach (var part in KzWorldData.parts.all.Values)
        {
            if (part.isInstalled || part.isLock || useNewPartOnly && !part.isNew) continue;
            if (!Part.InstallCheck(part, unit, powerPromised, Deals.playerLevel, 0)) continue;
            var slots = slotPartInfos[part.sub];
            var isTaken = slots.Any(slot => slot.CheckSuggest_Empty(part)) || slots.Any(slot => slot.CheckSuggest_Better(part));
            if (isTaken) powerPromised += part.powerCost;
        }
        var found = resultTypeList.SelectMany(kind => slotPartInfos[kind]).Where(info => info.hasSuggest).ToList();
        suggestResult.AddRange(found);
        return found.Count > 0;
    }
}

/// <summary>
/// Finds better parts for all ships of the fleet in use, among the new parts only. Two ships may be offered the same part.
/// </summary>
public class CoreCustomUnitPartAnalyticFleet
{
    public readonly List<CoreCustomUnitPartAnalyticBase> unitPartAnalytics = [];
    public readonly List<CoreCustomUnitPartAnalyticSlotInfo> suggestResult = [];

    public bool AnalyzeFleet()
    {
        if (!GameClient.isLoginOK) return false;
        unitPartAnalytics.Clear();
        suggestResult.Clear();
        unitPartAnalytics.AddRange(CoreFleetSuggestUpgrade.flagships.Select(ship => new CoreCustomUnitPartAnalyticBase(ship)));
        foreach (var analysis in unitPartAnalytics) analysis.Analyze(suggestResult, useNewPartOnly: true);
        return suggestResult.Count > 0;
    }
}

/// <summary>Finds better parts for a single ship, among the new parts only. Nothing uses it at present.</summary>
public class CoreCustomUnitPartAnalyticSingle
{
    public readonly List<CoreCustomUnitPartAnalyticSlotInfo> suggestResult = [];

    public bool Analyze(CustomUnit unit)
    {
        if (!GameClient.isLoginOK) return false;
        suggestResult.Clear();
        return new CoreCustomUnitPartAnalyticBase(unit).Analyze(suggestResult, useNewPartOnly: true);
    }
}
