namespace Lampwarden.Game;

/// <summary>A name and an owner, for where the rules want a unit and there is no ship: a side without a base, a storm.</summary>
public class EmptyUnit : Unit
{
    public Part part;

    public override int powerSupply { get => 0; set { } }
    public override void Recalc() { }

    public void Init(PlayerData playerNone, string nameIn)
    {
        player = playerNone;
        unitClass = UnitClass.Empty;
        unitName = Object.Name = nameIn;
        level = 1;
        star = 0;
        part = Object.GetOrAdd<Part>();
        part.InitEmpty();
        // PENDING(ships): state = UnitState.Valid; model null, score 0, SetLevel and SetUseAttackDistance2 do nothing
    }
}

/// <summary>Stands in for a unit that could not be made.</summary>
public class ErrorUnit : EmptyUnit;
