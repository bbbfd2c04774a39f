using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Hears from the hull or the missile that carries it how fast that flies.</summary>
public interface ISetSpeed
{
    void MC_SetSpeed(float speed);
}

/// <summary>The wake of an engine, equally long at any speed.</summary>
[Needs(typeof(Trail))]
public class TrailEffect : Effect, ISetSpeed
{
    public float whiteLerpWhenUseFactionColor = 0.3f;

    /// <summary>How long the wake is, in world units.</summary>
    public float trailLength = 200;

    Trail trail;

    protected override void Created()
    {
        base.Created();
        trail = Get<Trail>();
    }

    public override void Init(Color color) => TrailColor.Paint(trail, color.Whiter(whiteLerpWhenUseFactionColor));
    public override void Stop() => trail.On = false;
    public override void Reset() => trail.Clear();

    public void MC_SetSpeed(float speed)
    {
        if (speed > 0) trail.Time = trailLength / speed;
    }
}

/// <summary>A trail that is part of a model, in its owner's colour.</summary>
[Needs(typeof(Trail))]
public class TrailColor : Component, ISetColor
{
    public float whiteLerpWhenUseFactionColor = 0.3f;

    protected override void Enabled() => Get<Trail>().Clear();

    public void SetColor(Color color) => Paint(Get<Trail>(), color.Whiter(whiteLerpWhenUseFactionColor));

    /// <summary>Colours a trail; both of its ends keep their alphas.</summary>
    internal static void Paint(Trail trail, Color color)
    {
        trail.On = true;
        trail.SetHue(color);
        trail.EndColor = color.WithAlpha(trail.EndColor.A);
    }
}
