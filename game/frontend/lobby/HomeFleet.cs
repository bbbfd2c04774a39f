using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The player's ships off the harbour, as he has built them: his own design ahead, those of his fleet around it.</summary>
public class HomeFleet : Component
{
    // From the flagship's place ahead, and how near they are.
    static readonly (Vector2 Place, float Scale)[] berths = [(new(0, 0), 1.15f), (new(-290, -150), 0.8f), (new(265, -200), 0.8f), (new(-130, -400), 0.8f), (new(120, -440), 0.8f)];

    readonly List<(SceneObject Ship, Vector2 Place, SceneObject[] Flames)> ships = [];

    protected override void Start()
    {
        var player = KzWorldData.player;
        var flagship = KzWorldData.fleetInUse.GetCustomUnitIds().Concat(KzWorldData.customUnits.unitIdList).FirstOrDefault();
        if (flagship != 0)
        {
            var ship = new SceneObject("Flagship", Object);
            ship.Add<CustomUnit>().Init(player, flagship, false, UnitHideFlag.Normal);
            Moor(ship);
        }
        foreach (var name in KzWorldData.fleetInUse.GetUnitNames())
        {
            if (Resources.Load<Template>("Model/SimpleUnit/" + name) is not { } model) continue;
            var ship = model.Copy(Object);
            ship.GetOrAdd<SimpleUnit>().Init(player, name, 1, 0, false, UnitHideFlag.Normal);
            Moor(ship);
        }
    }

    void Moor(SceneObject ship)
    {
        if (ships.Count == berths.Length) return;
        var (place, scale) = berths[ships.Count];
        ship.LocalScale = new Vector2(scale);
        ships.Add((ship, place, EngineFlames.Light(ship, "Cyan")));
    }

    // Nothing lies quite still, and no two ships move alike.
    protected override void Frame()
    {
        for (var i = 0; i < ships.Count; i++)
        {
            var (ship, place, flames) = ships[i];
            var time = Clock.RealNow * 0.5f + i * 1.7f;
            ship.LocalPosition = new Vector3(place + new Vector2(MathF.Sin(time * 0.7f) * 9, MathF.Sin(time) * 14), 0);
            ship.Angle = Object.Angle + MathF.Sin(time * 0.6f) * 1.5f;
            foreach (var flame in flames) flame.LocalScale = new Vector2(1, 0.55f + 0.08f * MathF.Sin(Clock.RealNow * 23 + i));
        }
    }
}
