using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The veteran at work in the unit editor.</summary>
public abstract class Slipway(bool overBadLine = false) : Dockyard(overBadLine)
{
    protected static CustomUnit Ship => KzUnitEditorUIEvent.events.curUnit;
    protected static List<KzUnitEditorUnitSlot> Frames => KzUnitEditorPage.instance.panelUnitView.AllBelow<KzUnitEditorUnitSlot>();
    protected static List<PartGridDragButton> Spares => Find("Grid/Page1").AllBelow<PartGridDragButton>();
    protected static KzUnitEditorUnitSlot FrameOf(PartSub kind) => Frames.First(frame => frame.slot.slotEnable == kind && frame.Get() != null);

    protected void OpenWeapons()
    {
        Open("UnitEditor", 1);
        Tap("SlotLayerButton_Weapon");
    }

    /// <summary>Records, designs and models say the same about every part.</summary>
    protected static void ExpectEveryPartInOnePlace()
    {
        var carriers = KzWorldData.customUnits.all.Values.SelectMany(design => design.partIds, (design, part) => (part, design.id)).ToDictionary();
        Assert.All(KzWorldData.parts.all.Values, part => Assert.Equal(carriers.GetValueOrDefault(part.id), part.installOn));
        foreach (var design in KzWorldData.customUnits.all.Values)
            Assert.Equal(design.partIds.Order(), Roster.GetCustomUnit(design.id).allParts.Select(part => part.id).Order());
    }

    protected static string[] Figures() => [.. KzWorldData.customUnits.unitIdList.Select(Roster.GetCustomUnit).Select(FiguresOf)];

    protected static string FiguresOf(CustomUnit ship) =>
        $"{ship.nickName} {ship.hp} {ship.curPowerUsed}/{ship.powerSupply} {string.Join(' ', ship.summaryAttr)} "
        + string.Join(' ', ship.allParts.Select(part => $"{part.slotPlug.Name.Split('.')[0]}={part.id}"));
}
