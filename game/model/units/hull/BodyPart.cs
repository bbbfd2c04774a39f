using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// All parts but the weapons. Each may have values for the hull, the speed and the shield; one of
/// them is the main one for a value, the others add to it.
/// </summary>
public abstract class BodyPart : PartImp, ICalAttributeAtPart, IWriteInfoText
{
    protected Unit m_myUnit;
    public Part part;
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
