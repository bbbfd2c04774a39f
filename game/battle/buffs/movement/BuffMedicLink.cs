namespace Lampwarden.Game;

/// <summary>Marks a unit that a healing beam serves, and lets it keep pace with a faster medic.</summary>
public class BuffMedicLink : Buff
{
    public const string Name = "MedicLink";

    public Unit medicUnit;
    int speedAdd;

    protected override void OnStart()
    {
        speedAdd = Math.Max(0, medicUnit.engine.moveSpeedBuffed - unitOn.engine.moveSpeedBuffed);
        unitOn.engine.moveSpeedBuffAdd += speedAdd;
    }

    protected override void OnCancel() => unitOn.engine.moveSpeedBuffAdd -= speedAdd;
}
