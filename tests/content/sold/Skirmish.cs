using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// A short battle with three ships of a kind and the same dice every time: one meets enemies on its way, one flies to the enemy's wall,
/// and one is in trouble at close quarters. Each has a hurt friend beside it. When all goes the same way without a skill of theirs, that
/// skill does nothing.
/// </summary>
static class Skirmish
{
    const float frame = 1 / 20f;
    const int seconds = 45;

    record Scene(float X, float Y, float Toughness, float ShareLeft, string[] Enemies, float EnemyY);

    static readonly Scene[] scenes =
    [
        new(-800, -900, 6, 1, ["Alien_Frigate", "Alien_Fighter", "Alien_Tank"], 600),
        new(0, 1200, 3, 1, [], 0),
        new(800, 0, 1, 0.45f, ["Alien_Shootgun", "Alien_Flamer", "Alien_SmallTank"], 150),
    ];

    public static IEnumerable<double> Course(Func<PlayerData, Unit> build)
    {
        GameLoop.Rewind(1);
        using var lane = new TestLane();
        foreach (var (scene, ship) in scenes.Zip(scenes.Select(_ => build(lane.Players[0])).ToArray()))
        {
            ship.hp = (int)(ship.hp * scene.Toughness);
            ship.curHp = (int)(ship.hp * scene.ShareLeft);
            lane.Place(ship, scene.X, scene.Y, KzUnitConfigDefine.Get(ship.unitName)?.ai ?? "KzUnitAI_Super", KzUnitAI.KzMove);
            foreach (var (i, enemy) in scene.Enemies.Index()) lane.Launch(1, enemy, x: scene.X + 150 * i - 200, y: scene.EnemyY);
            var friend = lane.Launch(0, "Alien_Tank", x: scene.X + 150, y: scene.Y - 150);
            friend.curHp /= 2;
            friend.shield.curHp /= 2;
        }
        Dice.Seed(1);
        TavoRandom.Rewind();
        for (var second = 0; second < seconds; second++)
        {
            for (var time = 0f; time < 1; time += frame) lane.Frame(frame);
            yield return lane.Bases.Sum(wall => wall.curHp) + UnitManager.allUnits.Sum(unit => unit.curHp + unit.position.Y);
        }
    }

    /// <summary>Whether the battle takes another course with such ships.</summary>
    public static bool Differs(List<double> course, Func<PlayerData, Unit> build) =>
        Course(build).Zip(course).Any(second => second.First != second.Second);
}
