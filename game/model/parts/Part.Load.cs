using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public partial class Part
{
    static SceneObject __partRoot;

    // ---- on a ship ----

    /// <summary>
    /// Makes the part from a record of the ship's player, plugs it in and fills its own slots.
    /// What cannot be made leaves its slot empty and marks the ship.
    /// </summary>
    /// <param name="childSlots">Slot names and the ids of what belongs there; only hulls have any.</param>
    /// <param name="slot">None for the hull.</param>
    public static SceneObject CreatePart(int id, List<SSlot> childSlots, Slot slot, AssembleUnit unit)
    {
        if (id == 0)
        {
            TavoLog.Error("CreatePart: id is 0");
            return null;
        }
        var data = unit.player.parts.Get(id);
        if (data == null)
        {
            TavoLog.Error($"Get part from data fail,id={id}");
            unit.partError = true;
            return null;
        }
        if (slot != null && slot.slotEnable != data.sub)
        {
            TavoLog.Error($" part sub is not match with slot enable ,id={id}");
            unit.partError = true;
            return null;
        }
        var type = PartDefine.GetType(data.name);
        if (type == PartType.Error)
        {
            TavoLog.Info($" partType is error, maybe client is out of date ,id={id}");
            unit.partError = true;
            return null;
        }

        var thing = type is PartType.MainFrame or PartType.Weapon ? CreateModel(data.name, unit) : new SceneObject(data.name);
        if (thing == null)
        {
            unit.partError = true;
            return null;
        }
        thing.Name = data.name;
        var part = thing.GetOrAdd<Part>();
        part.model = thing.Get<Model>();
        part.Load(data);
        part.unit = unit;

        thing.Layer = unit.Object.Layer;
        if (unit.unitHideFlag == UnitHideFlag.Hide)
            for (var i = 0; i < thing.ChildCount; i++) thing.Child(i).Layer = Layers.Hidden;
        if (slot != null) part.PlugIn(slot);

        var starForSlots = type == PartType.MainFrame ? data.star : 0;
        foreach (var (name, childId) in childSlots ?? [])
        {
            if (childId <= 0 || string.IsNullOrEmpty(name) || thing.Find(name) is not { } place) continue;
            if (place.Get<Slot>() is { } childSlot && childSlot.IsUnlock(starForSlots)) CreatePart(childId, null, childSlot, unit);
        }
        return thing;
    }

    static SceneObject CreateModel(string partName, AssembleUnit unit)
    {
        PartDefine.GetModelRef(partName, out var modelName, out var scale, out var color);
        var template = LoadModel(partName, modelName, out var infoModel);
        if (template == null) return null;
        var thing = template.Copy();
        thing.GetOrAdd<Model>().New(infoModel, null, color.A > 0 ? color : Common.factions[unit.faction].mainColor, unit.faction, scale, "");
        return thing;
    }

    public static Template LoadModel(string partName, string modelRef, out InfoModel infoModel)
    {
        infoModel = null;
        if (string.IsNullOrEmpty(modelRef))
        {
            TavoLog.Info($"Part.LoadModel: part({partName})'s modelRef is missing");
            return null;
        }
        infoModel = InfoModel.GetIfHas(modelRef);
        var template = infoModel != null ? infoModel.modelBasic.model : InfoModel.LoadModelType(modelRef);
        if (template == null) TavoLog.Info($"Part.LoadModel: part({partName})'s model is not found : {modelRef}");
        return template;
    }

    // ---- alone ----

    /// <summary>
    /// Makes a part on the shelf, far from any battle, for panels and for the draw of affixes. Whoever made it destroys it.
    /// </summary>
    public static Part CreateSinglePartForShow(DataPart partData)
    {
        SceneObject thing;
        if (PartDefine.GetType(partData.name) is PartType.MainFrame or PartType.Weapon)
        {
            var template = LoadModel(partData.name, PartDefine.GetModelRefName(partData.name), out _);
            if (template == null) return null;
            thing = template.Copy();
        }
        else thing = new SceneObject(partData.name);

        var part = thing.GetOrAdd<Part>();
        part.Load(partData);
        part.unit = null;
        if (__partRoot == null) __partRoot = new SceneObject("Parts");
        thing.SetParent(__partRoot);
        thing.Position = new Vector3(10000, 10000, 0);
        part.RecalcSinglePartForShow();
        return part;
    }

    public void RecalcSinglePartForShow()
    {
        CalAttributes();
        skillInfoList.LoadChar(this);
        LoadCommonChar();
    }

    /// <summary>Lets the part and everything plugged into it compute its numbers.</summary>
    public void CalAttributes() => Object.Tell<ICalAttributeAtPart, int>(0, static (imp, _) => imp.MC_CalAttributeAtPart(), below: true);

    // ---- filling ----

    public void Load(DataPart partData)
    {
        dataPart = partData;
        id = partData.id;
        ilvl = partData.ilvl;
        potential = partData.potential;
        Object.Name = partData.name;
        levelBase = partData.level;
        star = partData.star;
        quality = partData.quality;
        if (quality == PartQuality.Set8) partSetName = PartDefine.GetPartSetName(partData.name);
        PartDefine.GetPartTypeInfo(partData.name, out partType, out partSub);
        Object.Tag = "Part";
        partImp = partType switch
        {
            PartType.MainFrame => Object.GetOrAdd<MainFrame>(),
            PartType.Weapon => CreateWeapon(),
            PartType.ShieldGen => Object.Add<ShieldGen>(),
            PartType.Armor => Object.Add<Armor>(),
            PartType.Module => Object.Add<Module>(),
            PartType.Extend => Object.Add<Extend>(),
            _ => null,
        };
        powerCostBase = PartDefine.GetPowerCost(partData.name);
        _CalcPowerCost();
        LoadLists();
        _starDirty = false;
    }

    // Data names the class; nothing but weapons can be named.
    Weapon CreateWeapon()
    {
        var name = TavoXmlUtils.ReadAttrStr(PartDefine.GetInfo(Name), "class", "");
        if (name == "") return null;
        var weapon = Registry<Weapon>.Has(name) ? (Weapon)Object.GetOrAdd(Registry<Weapon>.Find(name)) : null;
        if (weapon == null)
        {
            TavoLog.Info($"Create weapon fail : {name}");
            weapon = Object.Add<WeaponNone>();
        }
        weapon.LoadWeaponInfo();
        return weapon;
    }

    /// <summary>Loads the part anew after it has new stars, which may open skills and characteristics.</summary>
    public void Reload()
    {
        if (!_starDirty) return;
        _starDirty = false;
        LoadLists();
    }

    void LoadLists()
    {
        skillInfoList.Clear();
        charList = new CharacteristicsList(this);
        var hasQualityLists = dataPart.quality > PartQuality.Epic3;
        var hasStarLists = dataPart.quality > PartQuality.Common0 && dataPart.star > 4;
        if (PartDefine.GetItem(dataPart.name) is { } item)
        {
            skillInfoList.LoadXml_Fix(item.nodeFixSkillList, this);
            if (hasQualityLists) skillInfoList.LoadXml_Quality(item.nodeQualitySkillList, dataPart, this);
            if (hasStarLists) skillInfoList.LoadXml_StarUpUnlock(item.nodeStarUpUnlockSkillList, this);
            charList.LoadXml_Fix(item.nodeFixCharList, this);
            if (hasQualityLists) charList.LoadXml_Quality(item.nodeQualityCharList, dataPart, this);
            if (hasStarLists) charList.LoadXml_StarUpUnlock(item.nodeStarUpUnlockCharList, this);
        }
        skillInfoList.Load_Affix(dataPart, this);
        charList.Load_Affix(dataPart, this);
    }

    /// <summary>Fills the part of a placeholder.</summary>
    public void InitEmpty()
    {
        star = 0;
        partType = PartType.Error;
        levelBase = 1;
        charList = new CharacteristicsList(this);
    }

    /// <summary>Fills the one part of a one-piece unit.</summary>
    public void LoadSimpleUnit(string unitName, int levelInput, int starInput)
    {
        star = starInput;
        levelBase = levelInput;
        partType = PartType.SimpleUnit;
        partImp = null;
        ilvl = potential = powerCost = powerCostBase = 0;
        skillInfoList.Clear();
        skillInfoList.LoadXml_Fix(SimpleUnitDefine.GetFixSkillListNode(unitName), this);
        charList = new CharacteristicsList(this);
        charList.LoadXml_FixSimple(SimpleUnitDefine.GetFixCharListNode(unitName), this);
    }

    protected override void Start()
    {
        if (Common.gameState is not (GameState.Lab or GameState.UnitEditor) || isAssembledOnUnit) return;
        const string path = "Prefab/UnitMisc/PlugSprite";
        var template = Resources.Load<Template>(path);
        if (template == null)
        {
            TavoLog.Error("Load plug sprite fail: " + path);
            return;
        }
        var mark = template.Copy(Object);
        mark.Name = "PlugSprite";
        mark.LocalPosition = new Vector3(0, 0, -0.01f);
    }
}
