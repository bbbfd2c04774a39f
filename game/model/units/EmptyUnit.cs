namespace Lampwarden.Game;

/// <summary>A name and an owner, for where the rules want a unit and there is no ship: a side without a base, a storm.</summary>
public class EmptyUnit : Unit
{
    public Part part;

    public override int powerSupply { get => 0; set { } }
    public override Model model => null;
    public override int score => 0;
    public override void Recalc() { }
    public override void SetLevel(int level, int star, bool recalc) { }
    public override void SetUseAttackDistance2(bool useAttackDistance2, bool recalc) { }

    public void Init(PlayerData playerNone, string nameIn)
    {
        player = playerNone;
        unitClass = UnitClass.Empty;
        unitName = Object.Name = nameIn;
        level = 1;
        star = 0;
        part = Object.GetOrAdd<Part>();
        part.InitEmpty();
        state = UnitState.Valid;
    }
}

/// <summary>Stands in for a unit that could not be made. Nothing uses it at present.</summary>
public class ErrorUnit : EmptyUnit;
