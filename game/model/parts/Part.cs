using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A part in use: on a ship, or alone for a panel or a draw of affixes. Its object is named after its definition.
/// How it is made and filled is in Part.Load.cs, what other parts and the player give it in Part.Chars.cs.
/// </summary>
public partial class Part : Component, ICharProvider, IPartProperty
{
    /// <summary>The slot that the part is plugged into; for the hull of a ship the ship's own slot.</summary>
    public Slot slotPlug;
    public AssembleUnit unit;
    public int id;
    public PartType partType;
    public PartSub partSub;
    public int levelBase;

    /// <summary>Levels that characteristics add. They cost no power.</summary>
    public int levelAdd;
    public int quality;
    public int ilvl;
    public int potential;
    public int powerCost;
    public int powerCostBase;
    public int star;
    public DataPart dataPart;

    /// <summary>Only parts of set quality belong to a set.</summary>
    public string partSetName = "";
    public CharacteristicsList charList;
    public readonly SkillInfoList skillInfoList = new();
    public PartImp partImp;
    public Model model;
    bool _starDirty;

    // ---- what others read ----

    public int level => levelBase + levelAdd;
    public float genericLevel => ConfigPartGrowth.GetGenericLevel(level, star, GetQuality());
    public string partTypeStr => partType.ToString();
    public static PartType ToType(string name) => Enum.Parse<PartType>(name);

    public int GetLevel() => level;
    public int GetStar() => star;
    public int GetPotential() => potential;
    public int GetQuality() => dataPart == null ? 0 : dataPart.quality;
    public string GetCharProviderName() => TavoLocalization.GetCore(partTypeStr, Name);

    Part IPartProperty.part => this;
    int IPartProperty.star => star;
    int IPartProperty.quality => GetQuality();
    CharacteristicsList IPartProperty.charList => charList;

    public bool isPlugIn => slotPlug != null;
    public bool isAssembled => partType == PartType.MainFrame || isPlugIn;
    public bool isAssembledOnUnit => unit != null && isAssembled;
    public bool couldRemove => true;

    // Scripts may ask any part whether it turns in its slot; no part does.
    public float GetOrignRotateInGame() => 0;
    public float GetCurRotateInGame() => 0;
    public void SetCurRotateInGame(float newAngle) { }
    public void RotateWithDoc(float deltaAngle) { }
    public XmlNode SaveXml(XmlNode doc, XmlNode parent) => null;

    public Vector3 GetDirVector() => new(Vector2.TransformNormal(Vector2.UnitY, Object.World), 0);

    // ---- level, star, power ----

    public void LevelUp(int count)
    {
        if (levelBase + count <= ConfigCommon._.PartMaxLevel.value) SetLevel(levelBase + count);
    }

    public void SetLevel(int level)
    {
        levelBase = Math.Min(level, ConfigCommon._.PartMaxLevel.value);
        _CalcPowerCost();
    }

    public void StarUp(int count) => SetStar(star + count);

    public void SetStar(int star)
    {
        this.star = star;
        _starDirty = true;
        _CalcPowerCost();
    }

    public void _CalcPowerCost() => powerCost = CalcPowerCost(powerCostBase, levelBase, star);

    public static int CalcPowerCost(int costBase, int level, int star) => costBase +
        (int)((ConfigPartGrowth.powerCostLevelUpAddRate * (level - 1) + ConfigPartGrowth.powerCostStarUpAddRate * star) * costBase);

    public int GetPowerCostAll()
    {
        var sum = powerCost;
        foreach (var part in Plugged()) sum += part.GetPowerCostAll();
        return sum;
    }

    /// <summary>Whether the part has enough stars for a condition of its quality, and how many that takes.</summary>
    public bool IsUnlockedByStar(int condition, out int starRequire)
    {
        var row = ConfigPartQuality._.StarUpUnlockCharCondition[quality];
        starRequire = condition switch { 1 => row.c1, 2 => row.c2, 3 => row.c3, 4 => row.c4, 5 => row.c5, _ => 0 };
        if (condition is < 1 or > 5) TavoLog.Error($"part[{Name}] _StarUpUnlock condition error, condition=[{condition}]");
        return starRequire >= 1 && dataPart.star >= starRequire;
    }

    // ---- the tree ----

    IEnumerable<Slot> Slots()
    {
        for (var i = 0; i < Object.ChildCount; i++)
            if (Object.Child(i) is { Tag: "Slot" } child && child.Get<Slot>() is { } slot) yield return slot;
    }

    IEnumerable<Part> Plugged()
    {
        foreach (var slot in Slots())
            if (slot.partPlugin != null) yield return slot.partPlugin;
    }

    static Part OwnerOf(Slot slot) => slot.Object.Parent == null ? null : slot.Object.Parent.Get<Part>();

    public void PlugIn(Slot slot)
    {
        slotPlug = slot;
        var owner = OwnerOf(slot);
        if (unit == null && owner != null) unit = owner.unit;
        slot.partPlugin = this;
        Object.SetParent(slot.Object, keepPlace: false);
        Object.LocalPosition = Vector3.Zero;
        Object.LocalScale = Vector2.One;
        Object.Angle = partType != PartType.Weapon ? 0 : (unit == null ? 0 : unit.Object.Angle) + slot.rotate;
        slot.ShowPart();
    }

    /// <summary>Takes the part out of its slot. The hull of a ship stays where it is.</summary>
    public void PlugOut()
    {
        if (unit != null && unit.rootPart == this) return;
        Object.SetParent(null);
        if (slotPlug != null)
        {
            slotPlug.partPlugin = null;
            slotPlug.ShowPart();
        }
        slotPlug = null;
        unit = null;
    }

    public void SetUnit(AssembleUnit u)
    {
        unit = u;
        foreach (var part in Plugged()) part.SetUnit(u);
    }

    public bool HasChildPart() => Plugged().Any();
    public bool HasChild(Part part) => Plugged().Any(p => p == part || p.HasChild(part));

    public Part GetTop()
    {
        var top = this;
        for (var part = Above(); part != null; part = part.Above()) top = part;
        return top;
    }

    public bool IsOnBase()
    {
        for (var part = Above(); part != null; part = part.Above())
            if (part.partType == PartType.Base) return true;
        return false;
    }

    Part Above() => slotPlug == null ? null : OwnerOf(slotPlug);

    // ---- into the player's records ----

    public void SaveSlots(DataAssembleUnit data)
    {
        data.rootId = id;
        data.slots.Clear();
        foreach (var slot in Slots())
            if (slot.partPlugin != null) data.slots.Add(new SSlot(slot.Name, slot.partPlugin.id));
    }

    public void SaveSlotXml(XmlNode slotNode)
    {
        slotNode.Set("id", id.ToString());
        if (isPlugIn && (unit == null || unit.rootPart != this)) slotNode.Set("slotName", slotPlug.Name);
        foreach (var part in Plugged())
        {
            var node = new XmlNode("Slot");
            slotNode.Add(node);
            part.SaveSlotXml(node);
        }
    }

    // ---- may it go there? ----

    /// <param name="powerCostUseAdd">Power that other planned changes will need.</param>
    /// <param name="level">The level and star at which it is to be mounted; 0 for its own.</param>
    public static bool InstallCheck(DataPart partData, CustomUnit unit, int powerCostUseAdd, int level, int star)
    {
        var cost = level >= 1 && star >= 0 ? partData.GetPowerCost(level, star) : partData.powerCost;
        if (cost > 0 && unit.powerSupply < powerCostUseAdd + cost + unit.curPowerUsed) return false;
        return KzWorldData.playerBase.level >= partData.level && InstallCheck_WhenInit(partData, unit);
    }

    public static bool InstallCheck_WhenInit(DataPart partData, CustomUnit unit)
    {
        if (partData.quality == PartQuality.Unique9)
            foreach (var part in unit.allParts)
                if (part.quality == PartQuality.Unique9 && part.Name == partData.name && part.id != partData.id) return false;
        return FitsHull(partData, unit);
    }

    public static bool FitsHull(DataPart partData, CustomUnit unit) =>
        PartDefine.GetItem(partData.name) is not { limitMainFrame: { } hulls } || hulls.Contains(unit.mainFrame.Name);
}
