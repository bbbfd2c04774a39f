using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The hull of a ship: its size and its share of the ship's numbers. How it flies is in MainFrame.Flight.cs.</summary>
[Order(-10)]
public partial class MainFrame : BodyPart, ICalAttributeAtUnit
{
    /// <summary>A radius of the hull that is set by hand; above 0 it counts instead of the measured one.</summary>
    public float boundRadius;

    /// <summary>How far the shield reaches beyond the hull, and where its middle is.</summary>
    public float shieldBoundExtend = 100;
    public Vector2 shieldCenterOffset;

    /// <summary>Measures the collider as it lies when the hull looks up.</summary>
    public void CalcBound(out Area bound, out float boundRadius, out Vector2 center2, out float radius2)
    {
        var angle = Object.LocalAngle;
        Object.Angle = 0;
        var place = Object.Position2;
        var covered = Get<Collider>() is { } collider ? collider.Bounds : new Area(place, place);
        Object.LocalAngle = angle;

        bound = new Area(covered.Min - place, covered.Max - place);
        var halfDiagonal = bound.Size.Length() / 2;
        center2 = bound.Center;
        radius2 = halfDiagonal * 0.707f;
        boundRadius = this.boundRadius > 0 ? this.boundRadius * Object.LocalScale.X : halfDiagonal;
    }

    /// <summary>The hull of a one-piece unit has all its values, those of its shield too; and it is the hull that aims.</summary>
    public void MC_CalAttributeAtUnit()
    {
        part = Get<Part>();
        m_myUnit = Get<Unit>();
        var name = m_myUnit.unitName;
        Load(SimpleUnitDefine.GetInfoAttrBase(name, PartType.MainFrame), SimpleUnitDefine.GetInfoAttrLevelUp(name, PartType.MainFrame),
            SimpleUnitDefine.GetInfoAttrStarUp(name, PartType.MainFrame));
        JoinUnit(givesShield: true);
        unitTargetFinder ??= new TargetFinder_Unit2Enemy();
        m_myUnit.RegAimTarget(AimTarget, true);
    }

    protected override void AddToUnit() => JoinUnit(givesShield: false);

    void JoinUnit(bool givesShield)
    {
        m_myUnit.RegFaceTo(FaceTo, true);
        m_myUnit.RegMoveTo(MoveTo, true);
        m_myUnit.mainInfo.LoadChar(part);
        m_myUnit.engineInfo.LoadChar(part);
        m_myUnit.mainInfo.Add(unitSubInfo, true);
        m_myUnit.engineInfo.Add(engineSubInfo, true);
        m_myUnit.shieldInfo.Add(shieldSubInfo, givesShield);
    }

    protected override void Destroyed()
    {
        if (m_myUnit == null) return;
        m_myUnit.RegFaceTo(FaceTo, false);
        m_myUnit.RegMoveTo(MoveTo, false);
        m_myUnit.RegAimTarget(AimTarget, false);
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
