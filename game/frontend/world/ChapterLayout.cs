using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Where everything lies on a chapter's map, in units of the screen. Planets stand left and right in turn, and the route
/// bends around each of them past its three missions. Every planet is a little different, but always the same.
/// </summary>
public static class ChapterLayout
{
    public const float planetDistance = 580, orbitGap = 95;

    const float fromMiddle = 185, missionAngle = 64;

    /// <param name="Side">1 on the right, -1 on the left.</param>
    public readonly record struct Planet(int Number, Vector2 Place, float Radius, int Side);

    public static Planet PlanetOf(int missionId)
    {
        var number = MissionNumbers.PlanetOf(missionId);
        var side = number % 2 == 1 ? 1 : -1;
        var height = (number - 1) % MissionNumbers.planetsPerChapter * planetDistance;
        var place = new Vector2(side * (fromMiddle + 30 * Wobble(number, 1)), height + 15 * Wobble(number, 2));
        return new Planet(number, place, 110 + 18 * Wobble(number, 3), side);
    }

    /// <summary>Where a mission lies: on its planet's orbit, on the side towards the middle, below, beside or above the planet.</summary>
    public static Vector2 PlaceOf(int missionId)
    {
        var planet = PlanetOf(missionId);
        var angle = ((MissionNumbers.PlaceOnPlanet(missionId) - 1) * missionAngle + 4 * Wobble(missionId, 4)) * Maths.ToRadians;
        return planet.Place + (planet.Radius + orbitGap) * new Vector2(-planet.Side * MathF.Cos(angle), MathF.Sin(angle));
    }

    /// <summary>On which side of its point a mission's name is clear of the route.</summary>
    public static int LabelSideOf(int missionId) => PlanetOf(missionId).Side * (MissionNumbers.PlaceOnPlanet(missionId) == 1 ? -1 : 1);

    /// <summary>Points of the curve from a mission to the next one of its chapter.</summary>
    public static IEnumerable<Vector2> RouteFrom(int missionId, float step)
    {
        var first = MissionNumbers.FirstOf(MissionNumbers.ChapterOf(missionId));
        Vector2 At(int offset) => PlaceOf(Math.Clamp(missionId + offset, first, first + MissionNumbers.perChapter - 1));
        var before = At(-1);
        var from = At(0);
        var to = At(1);
        var after = At(2);
        var count = (int)(Vector2.Distance(from, to) / step);
        for (var i = 0; i < count; i++)
        {
            var t = (float)i / count;
            yield return from + 0.5f * t * (to - before + t * (2 * before - 5 * from + 4 * to - after + t * (3 * (from - to) + after - before)));
        }
    }

    // A number from -1 to 1 that makes every planet a little different, without a pattern that the eye would find.
    static float Wobble(int number, int salt) => MathF.Sin(number * 12.9898f + salt * number * 4.1414f + salt);
}
