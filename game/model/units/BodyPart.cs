using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Parts that carry the ship rather than its guns. Each may have values for the hull, the speed and the shield; one of
/// them is the main one for a value, the others add to it.
/// </summary>
public abstract class BodyPart : PartImp, ICalAttributeAtPart, IWriteInfoText
{
    protected Unit m_myUnit;
    protected Part part;
    protected readonly UnitSubInfo unitSubInfo = new();
    protected readonly EngineSubInfo engineSubInfo = new();
    protected readonly ShieldSubInfo shieldSubInfo = new();

    public virtual void MC_CalAttributeAtPart()
    {
        part = Get<Part>();
        m_myUnit = part.unit;
        Load(PartDefine.GetInfoAttrBase(part.Name), PartDefine.GetInfoAttrLevelUp(part.Name), PartDefine.GetInfoAttrStarUp(part.Name));
        if (m_myUnit != null) AddToUnit();
    }

    protected void Load(XmlNode e_base, XmlNode e_levelup, XmlNode e_starup)
    {
        unitSubInfo.Load(e_base, e_levelup, e_starup, part);
        engineSubInfo.Load(e_base, e_levelup, e_starup, part);
        shieldSubInfo.Load(e_base, e_levelup, e_starup, part);
    }

    protected virtual void AddToUnit()
    {
        m_myUnit.mainInfo.Add(unitSubInfo, false);
        m_myUnit.engineInfo.Add(engineSubInfo, false);
        m_myUnit.shieldInfo.Add(shieldSubInfo, false);
    }

    public virtual void MC_WriteInfoText(PartShowContentCollector pi)
    {
        unitSubInfo.ToInfoText(pi);
        engineSubInfo.ToInfoText(pi);
        shieldSubInfo.ToInfoText(pi);
    }
}

/// <summary>A module: whatever its definition gives, the ship has more of.</summary>
public class Module : BodyPart;

/// <summary>The hull of a ship.</summary>
public class MainFrame : BodyPart, ICalAttributeAtUnit
{
    /// <summary>The hull of a one-piece unit has all its values, those of its shield too.</summary>
    public void MC_CalAttributeAtUnit()
    {
        part = Get<Part>();
        m_myUnit = Get<Unit>();
        var name = m_myUnit.unitName;
        Load(SimpleUnitDefine.GetInfoAttrBase(name, PartType.MainFrame), SimpleUnitDefine.GetInfoAttrLevelUp(name, PartType.MainFrame),
            SimpleUnitDefine.GetInfoAttrStarUp(name, PartType.MainFrame));
        m_myUnit.mainInfo.LoadChar(part);
        m_myUnit.engineInfo.LoadChar(part);
        m_myUnit.mainInfo.Add(unitSubInfo, true);
        m_myUnit.engineInfo.Add(engineSubInfo, true);
        m_myUnit.shieldInfo.Add(shieldSubInfo, true);
    }

    protected override void AddToUnit()
    {
        m_myUnit.mainInfo.LoadChar(part);
        m_myUnit.engineInfo.LoadChar(part);
        m_myUnit.mainInfo.Add(unitSubInfo, true);
        m_myUnit.engineInfo.Add(engineSubInfo, true);
        m_myUnit.shieldInfo.Add(shieldSubInfo, false);
    }

    public override void MC_WriteInfoText(PartShowContentCollector pi)
    {
        if (m_myUnit != null)
        {
            m_myUnit.mainInfo.ToInfoText(pi);
            m_myUnit.engineInfo.ToInfoText(pi);
            return;
        }
        // On the shelf there is no ship to ask, so the hull stands for one.
        var main = new UnitMainInfo();
        main.LoadInfo(PartDefine.GetInfo(part.Name));
        main.Add(unitSubInfo, true);
        main.LoadChar(part);
        main.ToInfoText(pi);
        var engine = new EngineMainInfo();
        engine.LoadInfo(PartDefine.GetInfoEngine(part.Name));
        engine.LoadChar(part);
        engine.Add(engineSubInfo, true);
        engine.ToInfoText(pi);
    }
}
