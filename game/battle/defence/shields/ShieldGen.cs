namespace Lampwarden.Game;

/// <summary>A shield generator.</summary>
public class ShieldGen : BodyPart, ICalAttributeAtUnit
{
    /// <summary>The hull of a one-piece unit has the values; this switches them on.</summary>
    public void MC_CalAttributeAtUnit()
    {
        part = Get<Part>();
        m_myUnit = Get<Unit>();
        m_myUnit.shieldInfo.ShieldEnable();
        m_myUnit.shieldInfo.LoadChar(part);
    }

    protected override void AddToUnit()
    {
        m_myUnit.shieldInfo.ShieldEnable();
        m_myUnit.shieldInfo.LoadChar(part);
        m_myUnit.mainInfo.Add(unitSubInfo, false);
        m_myUnit.engineInfo.Add(engineSubInfo, false);
        m_myUnit.shieldInfo.Add(shieldSubInfo, true);
    }

    public override void MC_WriteInfoText(PartShowContentCollector pi)
    {
        if (m_myUnit != null)
        {
            m_myUnit.shieldInfo.ToInfoText(pi);
            return;
        }
        var alone = new ShieldMainInfo();
        alone.LoadChar(part);
        alone.Add(shieldSubInfo, true);
        alone.Sum(null);
        alone.ToInfoText(pi);
    }
}
