using Lampwarden.Engine;

namespace Lampwarden.Game;

public abstract class UnitBars : Component
{
    public void Init(Unit u) { }    // PENDING(fx)
}

public class UnitHpBarAdvCustom : UnitBars;
public class UnitHpBarAdv : UnitBars;
public class UnitHpBarSimpleAdv : UnitBars;

public class UnitHpBarNoShield : UnitBars
{
    public void Init(Unit u, int playerTurretPos) { }    // PENDING(fx)
}
