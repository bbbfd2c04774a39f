using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A player's ship on the hull of the drydock.</summary>
sealed class TestShip : IDisposable
{
    public readonly CustomUnit Unit;

    public TestShip(params (string Slot, string Part)[] parts) : this(0, parts) { }

    public TestShip(int star, params (string Slot, string Part)[] parts)
    {
        var player = new PlayerData { playerType = PlayerType.Computer, faction = 1, parts = new(), customUnits = new() };
        var design = new DataCustomUnit();
        player.customUnits.AddInList(design);
        design.rootId = Add("T_Hull", star);
        foreach (var (slot, part) in parts) design.slots.Add(new SSlot(slot, Add(part, 0)));
        Unit = new SceneObject("ship").Add<CustomUnit>();
        Unit.Init(player, design.id, false, UnitHideFlag.Normal);

        int Add(string name, int star)
        {
            var part = new DataPart { name = name, level = 1, star = star };
            player.parts.AddInList(part);
            return part.id;
        }
    }

    public Part Find(string name) => Unit.allParts.First(p => p.Name == name);
    public void Dispose() => Unit.Object.Destroy();
}
