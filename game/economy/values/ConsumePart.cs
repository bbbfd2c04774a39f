using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Parts that are picked for one price already: no part pays twice.</summary>
public class ConsumeLock
{
    public readonly HashSet<int> setParts = [];

    public bool ContainsPart(int id) => setParts.Contains(id);
    public void AddParts(int id) => setParts.Add(id);
    public void RemovePart(int id) => setParts.Remove(id);
    public void ClearParts() => setParts.Clear();
}

/// <summary>A part of a certain kind, which the player picks from their own.</summary>
public class ConsumePart : ConsumeBase
{
    const string bindMapping = "__BindStarUpMapping";

    public PartRType randomType { get; private set; } = PartRType._Error;
    public PartSub subType { get; private set; }
    public DataPart dataPartPicked { get; private set; }
    public ConsumeLock consumeLock;

    public override RewardClazz clazz => RewardClazz.Part;
    public override bool isPicked => dataPartPicked != null;

    bool hasSub => subType != PartSub._Error;

    /// <param name="bindTarget">The part that the price is for, when the price depends on it.</param>
    public ConsumePart Init(InfoConsume info, DataPart bindTarget, ConsumeLock consumeLock)
    {
        var mapped = -1;
        name = info.name;
        randomType = info.partRType;
        subType = info.partSub;
        if (bindTarget != null)
        {
            if (randomType == PartRType.__Bind__) randomType = PartRTypeHelper.SubToRandomType(bindTarget.sub);
            if (subType == PartSub.__Bind__) subType = bindTarget.sub;
            if (name == ConsumeBlueprint.bind) name = bindTarget.name;
            else if (name == bindMapping + "__") name = InfoPartStarUpMapping.Get(bindTarget.name, out mapped);
            else if (name.StartsWith(bindMapping + "#"))
                name = InfoPartStarUpMapping.Get(bindTarget.name, name[bindMapping.Length..].Replace("__", ""), out mapped);
        }
        quality = mapped != -1 ? mapped : info.quality >= 0 ? info.quality : name == "" ? 0 : PartDefine.GetDefaultQuality(name);
        amount = 1;
        this.consumeLock = consumeLock;
        return this;
    }

    // ---- picking ----

    /// <summary>Whether the part is of the kind that is asked for.</summary>
    public bool CheckType(DataPart part) =>
        part.quality == quality
        && (name != "" ? part.name == name
            : hasSub ? part.sub == subType
            : randomType == PartRType._Error || PartRTypeHelper.SubToRandomType(part.sub) == randomType);

    /// <summary>What the player can pick: parts of the kind that are not in use, not locked, and not picked for the same price.</summary>
    public PartFilter partFilter
    {
        get
        {
            var filter = new PartFilter().SetOnlyNoInstall(true).SetUserFlagLock(false).SetQuality(quality).SetLock(consumeLock);
            return name != "" ? filter.SetName(name) : hasSub ? filter.SetPartSub(subType) : filter.SetPartRType(randomType);
        }
    }

    public override void Pick(DataPart data)
    {
        if (!CheckType(data))
        {
            TavoLog.Warning("ConsumePart.Pick: pick with error type");
            return;
        }
        Unpick();
        consumeLock?.AddParts(data.id);
        dataPartPicked = data;
    }

    public override void Unpick()
    {
        if (dataPartPicked != null) consumeLock?.RemovePart(dataPartPicked.id);
        dataPartPicked = null;
    }

    public override void Reset() => dataPartPicked = null;

    public override bool AS_ApplyCost(Json request)
    {
        if (dataPartPicked == null)
        {
            TavoLog.Error("ConsumePart.AS_ApplyCost: no pick");
            return false;
        }
        if (!KzWorldData.parts.AS_Cost(dataPartPicked, request)) return false;
        dataPartPicked = null;
        return true;
    }

    // ---- how it looks ----

    public override Sprite image =>
        dataPartPicked != null || name != "" ? IconOrUnknown("PartIcon", PartDefine.GetIcon(dataPartPicked?.name ?? name))
        : Icon("CommonIcon", hasSub ? "PartSubType/" + subType : randomType != PartRType._Error ? "PartRType/" + randomType : "Part");

    public override string nameText =>
        name != "" ? KzUtils.QualityColor(TavoLocalization.GetCore(PartDefine.GetType(name).ToString(), name), quality)
        : hasSub ? OfKind(TavoLocalization.Get("PartSub", subType.ToString()))
        : randomType != PartRType._Error ? OfKind(TavoLocalization.Get("PartRType", randomType.ToString()))
        : KzUtils.PartQualityText(quality, isShort: true);

    string OfKind(string kind) => KzUtils.QualityColor($"{TavoLocalization.Get("Quality", "i" + quality)} {kind}", quality);

    public override string desc => nameText;
    public override string longDesc => nameText;
    public override string stateText =>
        isPicked ? nameText : $"{TavoLocalization.Get(partFilter.Has() ? "ConsumePickable" : "ConsumeNoSuitable")}\n{nameText}";
}
