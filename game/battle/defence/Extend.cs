namespace Lampwarden.Game;

public enum ExtendType { Up, Side, Front, Back }

/// <summary>A piece built onto the hull: more hit points, perhaps more speed.</summary>
public class Extend : BodyPart
{
    public ExtendType extendType;

    protected override void AddToUnit()
    {
        m_myUnit.mainInfo.Add(unitSubInfo, false);
        m_myUnit.engineInfo.Add(engineSubInfo, false);
    }

    public override void MC_WriteInfoText(PartShowContentCollector pi) => unitSubInfo.ToInfoText(pi);
}
