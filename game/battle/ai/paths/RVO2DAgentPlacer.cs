using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Fills the scene "Crowd" with a column of agents that all want to reach one point.</summary>
public class RVO2DAgentPlacer : Component
{
    public int agents = 100;
    public Template prefab;

    protected override void Start() => Run(Place());

    IEnumerator Place()
    {
        yield return null;
        for (var i = 0; i < agents; i++)
        {
            var thing = prefab.Copy(new Vector3(80, 10 * i, 0), 0, Object);
            if (thing.Get<RVO2DPathAI>() is not { } agent)
            {
                TavoLog.Error("Prefab does not have an RVOExampleAgent component attached");
                yield break;
            }
            if (thing.Get<SpriteRenderer>() is { } picture) picture.Color = GetColor(MathF.Tau * i / agents);
            agent.SetTarget(new Vector2(-80, 0.5f));
        }
    }

    /// <param name="angle">Round the colour wheel, in radians.</param>
    public static Color GetColor(float angle) => HSVToRGB(angle * Maths.ToDegrees, 0.8f, 0.6f);

    public static Color HSVToRGB(float h, float s, float v)
    {
        return new Color(Channel(5), Channel(3), Channel(1));

        float Channel(int sixths)
        {
            var place = Maths.Repeat(sixths + h / 60, 6);
            return v - v * s * Maths.Clamp01(MathF.Min(place, 4 - place));
        }
    }
}
