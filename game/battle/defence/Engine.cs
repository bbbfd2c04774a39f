using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How fast a unit flies and turns.</summary>
public class Engine
{
    public MoveType moveType = MoveType.Light;
    public int moveSpeed, moveSpeedMin;
    public float rotateSpeed, acceleration, accelerationBuffAdd;
    int _moveSpeedBuffAdd;

    /// <summary>What buffs add. The smallest craft cannot be slowed or hurried.</summary>
    public int moveSpeedBuffAdd
    {
        get => _moveSpeedBuffAdd;
        set
        {
            if (moveType != MoveType.Mini) _moveSpeedBuffAdd = value;
        }
    }

    public int moveSpeedBuffed => Math.Max(moveSpeedMin, moveSpeed + moveSpeedBuffAdd);
    public float backSpeed => moveSpeedBuffed * 0.5f;
    public float accelerationBuffed => acceleration + accelerationBuffAdd;
}

/// <summary>What one part adds to the speed.</summary>
public class EngineSubInfo
{
    public readonly PartAttributeIntInfo moveSpeed = new("moveSpeed", "MoveSpeed", 0);

    public void Load(XmlNode e, XmlNode e_levelup, XmlNode e_starup, Part part) => moveSpeed.LoadBase(part, e, e_levelup, e_starup, 0);

    public void ToInfoText(PartShowContentCollector pi)
    {
        if (moveSpeed.base_ > 0) pi.Add(moveSpeed);
    }
}

/// <summary>The speed of a whole unit: the hull's engine, what other parts add, characteristics and stat points.</summary>
public class EngineMainInfo
{
    // Degrees a second, by MoveType.
    static readonly float[] turnRates = [25, 35, 45, 60, 30, 60, 15, 30, 10, 10, 10];

    public MoveType moveType = MoveType.Light;
    public readonly PartAttributeIntInfo moveSpeed = new("moveSpeed", "MoveSpeed", 0);
    public float rotateSpeed, acceleration;

    public void LoadInfo(XmlNode infoNode)
    {
        moveSpeed.info = KzUtils.ReadAttrInt(infoNode, "moveSpeed", 0);
        moveType = KzUtils.ReadAttrEnum(infoNode, "moveType", MoveType.Light);
        rotateSpeed = KzUtils.ReadAttrFloat(infoNode, "rotateSpeed", turnRates[(int)moveType]);
    }

    public void Clear() => moveSpeed.Clear();

    /// <param name="isMain">The hull gives the base, all others add to it.</param>
    public void Add(EngineSubInfo sub, bool isMain)
    {
        if (isMain) moveSpeed.CopyBaseFrom(sub.moveSpeed);
        else moveSpeed.sub += sub.moveSpeed.base_;
    }

    public void LoadChar(Part part)
    {
        if (part != null) moveSpeed.LoadChar(part, CharType.MoveSpeedAdd, CharType.MoveSpeedAddPercent);
    }

    public void Apply(Unit unit)
    {
        if (unit.statPoint != null) moveSpeed.LoadSp(unit, StatGainType.MoveSpeed);
        moveSpeed.SumChar();
        var speed = moveSpeed.total;
        if (GlobalCore.useHighSpeed) speed *= PartDefine.GetTonnage(unit.mainFrame.Name) < 10 ? 4 : 2;
        unit.engine.moveSpeed = speed;
        unit.engine.moveSpeedMin = 0;
        unit.engine.rotateSpeed = rotateSpeed;
        unit.engine.moveType = moveType;
    }

    public void ToInfoText(PartShowContentCollector pi)
    {
        if (moveSpeed.total > 0) pi.Add(moveSpeed);
    }

    public string ToMoveSpeedText() => moveSpeed.ToTextString();
}
