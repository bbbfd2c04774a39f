using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>An image that pulses, turns, or circles something.</summary>
public class ImageMotion : Component
{
    public enum MotionType { Alpha, AlphaHalf, AlphaBreath, Rotaton, RotatonRev, Revolution, RevolutionRev, None }

    public MotionType type = MotionType.None;

    /// <summary>Seconds from faint to bright, or for one turn.</summary>
    public float duration = 10;
    public SceneObject revolutionOrign;

    /// <summary>An image that circles something also spins.</summary>
    public bool isRotation;

    Image image;
    Pulse pulse;
    float authoredAlpha, brightness, delay;

    protected override void Start()
    {
        image = Get<Image>();
        if (image != null) authoredAlpha = image.Alpha;
        delay = Dice.Looks.Range(0f, 0.75f);    // neighbours do not march in step
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        delay -= Clock.Delta;
        if (delay > 0) return;
        var turn = 360 / duration * Clock.Delta;
        switch (type)
        {
            case MotionType.Alpha: image.Alpha = authoredAlpha * brightness; break;
            case MotionType.AlphaHalf: image.Alpha = authoredAlpha * (0.5f * brightness + 0.5f); break;
            case MotionType.AlphaBreath: image.Alpha = MathF.Max(1.25f * brightness - 0.1f, 0) + 0.25f * authoredAlpha; break;
            case MotionType.Rotaton: Object.LocalAngle += turn; break;
            case MotionType.RotatonRev: Object.LocalAngle -= turn; break;
            case MotionType.Revolution: Circle(-turn); break;
            case MotionType.RevolutionRev: Circle(turn); break;
        }
        brightness = pulse.Step(duration);
    }

    // Moves the image round the centre, always with the same side towards it, as a moon does.
    void Circle(float turn)
    {
        if (revolutionOrign == null) return;
        var centre = revolutionOrign.Position2;
        Object.Position2 = centre + Maths.Rotate(Object.Position2 - centre, turn);
        Object.LocalAngle += isRotation ? 2 * turn : turn;
    }
}

/// <summary>Three arrows that light up one after another and go dark together, once a second. Nothing uses it at present.</summary>
public class ArrowLightAnim : Component
{
    public Template typeArrowLight1, typeArrowLight2, typeArrowLight3;

    Image[] arrows;
    float _timer;

    protected override void Created() => arrows = [MakeArrow(typeArrowLight1), MakeArrow(typeArrowLight2), MakeArrow(typeArrowLight3)];

    Image MakeArrow(Template template)
    {
        var arrow = template.Copy<Image>(Object);
        UiRect.Of(arrow.Object).Stretch();
        arrow.Object.IsOn = true;
        arrow.On = false;
        return arrow;
    }

    protected override void Frame()
    {
        if (Clock.RealDelta > 0.5f) return;    // the window was away
        _timer = Maths.Repeat(_timer + Clock.RealDelta, 1);
        for (var i = 0; i < arrows.Length; i++) arrows[i].On = _timer > 0.25f * (i + 1);
    }
}

/// <summary>Marks the light of a button as one that breathes, and says how. The button's look switches it.</summary>
public class KzBreathLight : Component
{
    public float circle = 3, min = 0.5f, max = 0.8f;
}
