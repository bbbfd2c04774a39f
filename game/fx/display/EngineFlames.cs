using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lights the engines of a ship that is shown and not flown.</summary>
public static class EngineFlames
{
    public static SceneObject[] Light(SceneObject ship, string colour)
    {
        SceneObject[] engines = [.. ship.AllBelow<SpriteRenderer>().SelectMany(r => r.Object.ChildrenWithPrefix("Flame"))];
        foreach (var engine in engines)
        {
            var flame = engine.Add<SpriteRenderer>();
            flame.Sprite = Resources.Load<Sprite>($"Effect/Flame/{engine.Name[^1]}{colour}");
            (flame.SortingLayer, flame.Order) = (SortingLayer.Unit, -100);    // under the hulls
        }
        return engines;
    }
}
