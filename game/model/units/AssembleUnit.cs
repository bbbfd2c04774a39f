using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// A ship built from parts: a hull at the root and what is plugged into its slots. All its numbers are sums over them.
/// </summary>
public abstract class AssembleUnit : Unit
{
    public Part rootPart;
    public Slot rootSlot;

    /// <summary>The hull first, then in the order of the slots.</summary>
    public Part[] allParts = [];
    public readonly PartSetCharList partSetCharList = new();

    /// <summary>A part could not be made.</summary>
    public bool partError;
    public DataAssembleUnit dataAssembleUnit;
    public int curPowerUsed;
    public StatPointGrowth statPointGrowth;

    public override int powerSupply { get; set; }
    public int leftPower => powerSupply - curPowerUsed;
    public bool isError => rootPart == null;

    protected void _Init(DataAssembleUnit data, UnitHideFlag unitHideFlag)
    {
        dataAssembleUnit = data;
        this.unitHideFlag = unitHideFlag;
        rootSlot = Object.GetOrAdd<Slot>();
        rootSlot.slotEnable = PartSub.MainFrame;

        var root = Part.CreatePart(data.rootId, data.slots, null, this);
        if (root == null) return;
        root.SetParent(Object, keepPlace: false);
        root.LocalPosition = Vector3.Zero;
        rootPart = root.Get<Part>();
        rootPart.slotPlug = rootSlot;
        rootSlot.partPlugin = rootPart;
        mainFrame = root.Get<MainFrame>();
        foreach (var picture in root.AllBelow<SpriteRenderer>(inactiveToo: true)) TakeLooks(picture, "Model/Part");

        var info = PartDefine.GetInfo(rootPart.Name);
        Object.Name = unitName = KzUtils.ReadAttrStr(info, "unitName", "");
        mainInfo.LoadInfo(info);
        shieldInfo.LoadInfo(info);
        engineInfo.LoadInfo(PartDefine.GetInfoEngine(rootPart.Name));
        Recalc();
    }

    public override void Recalc()
    {
        allParts = [.. Object.AllBelow<Part>(inactiveToo: true)];
        CalCharacteristics();
        CalStatPoint();
        CalAttribute();
        if (rootPart == null) return;
        level = rootPart.level;
        star = rootPart.star;
        genericLevel = rootPart.genericLevel;
    }

    // Every number depends on this order: each pass runs over all parts before the next one begins.
    void CalCharacteristics()
    {
        foreach (var part in allParts) part.charList.ClearOthers();
        foreach (var part in allParts) part.Reload();

        partSetCharList.Clear();
        foreach (var part in allParts) part.CalcPartSetChar(partSetCharList);
        foreach (var part in allParts) part.ApplyPartSetChar(partSetCharList);

        foreach (var part in allParts) SpreadGlobalChars(part);
        foreach (var part in allParts)
        {
            part.ApplyGlobalChar();
            part.skillInfoList.LoadChar(part);
            part.LoadCommonChar();
        }
    }

    // Copies keep their provider, so they are not spread again.
    void SpreadGlobalChars(Part from)
    {
        for (var i = 0; i < from.charList.Count; i++)
        {
            var c = from.charList[i];
            if (c.scope != CharScope.Global || !ReferenceEquals(c.provider, from)) continue;
            foreach (var part in allParts)
                if (part != from && CharAppliable.ApplyCheck(part, c.type, c.target)) part.charList.ApplyFromOther(c);
        }
    }

    protected virtual void CalStatPoint()
    {
        if (rootPart == null || PartDefine.GetStatePoint(rootPart.Name) is not { } points) return;
        statPointGrowth ??= new StatPointGrowth();
        statPointGrowth.Load(points, rootPart.level);
        statPointGrowth.LoadData(dataAssembleUnit);
        statPointGrowth.Apply(this);
    }

    void CalAttribute()
    {
        if (rootPart == null) return;
        shieldInfo.Clear();
        engineInfo.Clear();
        mainInfo.Clear();
        rootPart.CalAttributes();
        mainInfo.Apply(this);
        shieldInfo.Sum(this);
        engineInfo.Apply(this);
        curHp = hp;
        curPowerUsed = 0;
        foreach (var part in allParts) curPowerUsed += part.powerCost;
    }
}

/// <summary>A ship that a player has designed.</summary>
public class CustomUnit : AssembleUnit
{
    public int customUnitId;
    public string nickName;
    public DataCustomUnit dataCustomUnit;

    public void Init(PlayerData player, int id, bool useAttackDistance2, UnitHideFlag unitHideFlag)
    {
        unitClass = UnitClass.Custom;
        this.player = player;
        this.useAttackDistance2 = useAttackDistance2;
        customUnitId = id;
        dataCustomUnit = player.customUnits.Get(id);
        nickName = dataCustomUnit.nickName;
        _Init(dataCustomUnit, unitHideFlag);
    }
}

/// <summary>A ready-made ship under a fixed name.</summary>
public class PrefabUnit : AssembleUnit
{
    public string prefabUnitName = "";

    public void Init(PlayerData player, string prefabUnitName, int level, int star, bool useAttackDistance2, UnitHideFlag hiddenFlag)
    {
        unitClass = UnitClass.Prefab;
        this.player = player;
        this.useAttackDistance2 = useAttackDistance2;
        this.prefabUnitName = prefabUnitName;
        if (player.prefabUnits.GetOrCreate(player, prefabUnitName, level, star) is { } data) _Init(data, hiddenFlag);
    }
}
