using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A cloud that drifts to the right, comes in again from the left, and breathes, even while a battle stands still.</summary>
[Needs(typeof(SpriteRenderer))]
public abstract class Nebula(float slowest, float fastest, float leftEnd, float rightEnd) : Component
{
    const float halfBreath = 3, leastShare = 0.35f, stall = 0.5f;

    protected SpriteRenderer cloud;

    /// <summary>The cloud's full opacity; it is seen with between 35 and 70 percent of this.</summary>
    protected float alpha;

    float speed, phase;

    protected override void Created()
    {
        cloud = Get<SpriteRenderer>();
        alpha = cloud.Color.A;
        speed = Dice.Looks.Range(slowest, fastest);
        phase = Dice.Looks.Range(0, halfBreath);
        Object.Angle = Dice.Looks.Range(0f, 360f);
    }

    protected override void Frame()
    {
        if (Clock.RealDelta > stall) return;
        var x = Object.LocalPosition.X + speed * Clock.RealDelta;
        Object.LocalPosition = Object.LocalPosition with { X = x > rightEnd ? leftEnd : x };
        var breath = Maths.PingPong(Clock.RealNow + phase, halfBreath) / halfBreath;
        cloud.Color = cloud.Color.WithAlpha((1 + breath) * leastShare * alpha);
    }
}

/// <summary>The cloud behind a battle.</summary>
public class KzBattleNebula() : Nebula(slowest: 20, fastest: 25, leftEnd: -1800, rightEnd: 1800);
