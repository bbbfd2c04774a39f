using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>
/// Many small pictures with short lives: sparks, smoke, thruster flames. It runs on game time. Pairs of numbers are a
/// range out of which each particle takes its own value.
/// </summary>
public sealed class ParticleSystem : Renderer
{
    struct Particle
    {
        public Vector2 Position, Velocity;
        public float Age, Life, Size, Angle, Spin;
        public Color Color;
    }

    Particle[] particles = new Particle[16];
    int count;
    float playTime, owed;
    bool isEmitting;

    public Sprite Sprite { get; set; } = Sprite.White;

    /// <summary>How long it emits; looping, it begins again after that.</summary>
    public float Duration { get; set; } = 1;
    public bool Loops { get; set; } = true;

    /// <summary>Begins by itself whenever its object becomes active.</summary>
    public bool PlaysAtStart { get; set; } = true;

    /// <summary>Twice as fast at 2.</summary>
    public float Speed { get; set; } = 1;

    public Vector2 Lifetime { get; set; } = Vector2.One;
    public Vector2 StartSpeed { get; set; } = new(100);

    /// <summary>The width in world units; the picture keeps its proportions.</summary>
    public Vector2 StartSize { get; set; } = new(20);
    public Vector2 StartAngle { get; set; }

    /// <summary>Degrees a second.</summary>
    public Vector2 Spin { get; set; }

    /// <summary>One colour, or two between which each particle picks.</summary>
    public Color[] StartColor { get; set; } = [Color.White];

    /// <summary>New particles a second, and how many come at once at the beginning of each round.</summary>
    public float Rate { get; set; } = 10;
    public int Burst { get; set; }

    /// <summary>Off, no new ones come, and the living ones go on.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Particles come from within a circle and fly outwards; without a shape all come from the middle and fly up.</summary>
    public bool HasShape { get; set; } = true;
    public float Radius { get; set; }

    /// <summary>The part of the circle, in degrees, around the object's up.</summary>
    public float Arc { get; set; } = 360;

    /// <summary>Factors over a life from 0 to 1.</summary>
    public Curve Size { get; set; } = new((0, 1), (1, 1));
    public Curve Alpha { get; set; } = new((0, 1), (0.5f, 1), (1, 0));

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    /// <summary>The faster a particle, the more of this colour it takes on.</summary>
    public Color? ColorBySpeed { get; set; }

    /// <summary>Particles move along with their object instead of staying behind.</summary>
    public bool IsLocal { get; set; }

    // ---- playing ----

    public void Play()
    {
        foreach (var each in WithAllBelow) each.Begin();
    }

    /// <summary>No new particles; those that live finish.</summary>
    public void Stop()
    {
        foreach (var each in WithAllBelow) each.isEmitting = false;
    }

    /// <summary>Takes all particles away at once.</summary>
    public void Clear()
    {
        foreach (var each in WithAllBelow) each.count = 0;
    }

    /// <summary>Whether a particle lives, or can still come, here or below.</summary>
    public bool IsAlive => WithAllBelow.Exists(static p => p.count > 0 || p.isEmitting);
    public bool IsStopped => !IsAlive;

    static readonly List<ParticleSystem> together = [];    // pools ask in every frame

    List<ParticleSystem> WithAllBelow
    {
        get
        {
            together.Clear();
            Object.AllBelow(together);
            return together;
        }
    }

    void Begin()
    {
        if (isEmitting) return;
        isEmitting = true;
        playTime = owed = 0;
    }

    protected override void Enabled()
    {
        base.Enabled();
        if (PlaysAtStart) Begin();
    }

    protected override void Disabled()
    {
        isEmitting = false;
        count = 0;
    }

    // ---- a frame ----

    protected override void Frame()
    {
        var delta = Clock.Delta * Speed;
        if (delta == 0) return;
        for (var i = count - 1; i >= 0; i--) Move(ref particles[i], delta);
        if (!isEmitting) return;
        if (playTime == 0) owed += Burst;
        if (Emits) owed += Rate * MathF.Min(delta, Duration);
        for (; owed >= 1; owed--)
            if (Emits) Emit();
        playTime += delta;
        if (playTime < Duration) return;
        playTime = 0;
        if (!Loops) isEmitting = false;
    }

    void Move(ref Particle particle, float delta)
    {
        particle.Age += delta;
        if (particle.Age >= particle.Life)
        {
            particle = particles[--count];
            return;
        }
        particle.Velocity *= MathF.Max(0, 1 - Drag * delta);
        particle.Position += particle.Velocity * delta;
        particle.Angle += particle.Spin * delta;
    }

    void Emit()
    {
        if (count == particles.Length) Array.Resize(ref particles, count * 2);
        var direction = Maths.Direction(HasShape ? Dice.Looks.Range(-Arc / 2, Arc / 2) : 0);
        var position = HasShape ? direction * Radius * MathF.Sqrt(Dice.Looks.Value) : Vector2.Zero;
        var velocity = direction * Pick(StartSpeed);
        var size = Pick(StartSize);
        var angle = Pick(StartAngle);
        if (!IsLocal)
        {
            position = Object.ToWorld(position);
            velocity = Object.WayToWorld(velocity);
            size *= MathF.Abs(Object.Scale.X);
            angle += Object.Angle;
        }
        particles[count++] = new Particle
        {
            Position = position,
            Velocity = velocity,
            Life = Pick(Lifetime),
            Size = size,
            Angle = angle,
            Spin = Pick(Spin),
            Color = StartColor.Length < 2 ? StartColor[0] : Color.Lerp(StartColor[0], StartColor[1], Dice.Looks.Value),
        };
    }

    static float Pick(Vector2 range) => range.X == range.Y ? range.X : Dice.Looks.Range(range.X, range.Y);

    // ---- on the screen ----

    public override Area Bounds
    {
        get
        {
            var at = Object.Position2;
            var area = new Area(at, at);
            for (var i = 0; i < count; i++)
            {
                var point = IsLocal ? Object.ToWorld(particles[i].Position) : particles[i].Position;
                area = area.With(new Area(point, point).Grown(particles[i].Size / 2));
            }
            return area;
        }
    }

    protected override void Draw(Batch batch)
    {
        var around = IsLocal ? Object.World : Matrix3x2.Identity;
        var fastest = MathF.Max(StartSpeed.X, StartSpeed.Y) * MathF.Abs(Object.Scale.X);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            var age = particle.Age / particle.Life;
            var color = particle.Color * Color;
            if (ColorBySpeed is { } fast && fastest > 0) color = Color.Lerp(color, color * fast, particle.Velocity.Length() / fastest);
            color = color with { A = color.A * Alpha.At(age) };
            var scale = particle.Size * Size.At(age) / Sprite.Area.Size.X;
            var (sin, cos) = MathF.SinCos(particle.Angle * Maths.ToRadians);
            var place = new Matrix3x2(cos * scale, sin * scale, -sin * scale, cos * scale, particle.Position.X, particle.Position.Y);
            batch.Sprite(Sprite, IsLocal ? place * around : place, color);
        }
    }
}
