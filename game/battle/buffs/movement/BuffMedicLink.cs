namespace Lampwarden.Game;

/// <summary>Marks a unit that a healing beam serves, and lets it keep pace with a faster medic for as long as the beam holds.</summary>
public class BuffMedicLink : Buff
{
    public const string Name = "MedicLink";

    public Unit medicUnit;
    int speedAdd;

    protected override void OnInit() => speedAdd = 0;
    protected override void OnStart() => KeepPace();
    protected override void OnUpdate() => KeepPace();
    protected override void OnCancel() => unitOn.engine.moveSpeedBuffAdd -= speedAdd;

    // In every frame: a medic that has just come still sprints, and its patient must slow down with it.
    void KeepPace()
    {
        var engine = unitOn.engine;
        engine.moveSpeedBuffAdd -= speedAdd;
        speedAdd = Math.Max(0, SpeedOfMedic() - engine.moveSpeedBuffed);
        engine.moveSpeedBuffAdd += speedAdd;
    }

    // The medic's speed without what a beam gives the medic itself: otherwise two medics that mend each other would never slow down again.
    int SpeedOfMedic() =>
        medicUnit.engine.moveSpeedBuffed - (medicUnit.buffList.Get(Name) is BuffMedicLink link ? link.speedAdd : 0);
}
