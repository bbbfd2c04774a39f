using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Raises a panel from below the lower edge and lowers it again, in game time. No screen uses it at present.</summary>
public class PanelMover : Component
{
    const float below = -1, raised = 8, duration = 0.15f;

    float height;

    /// <summary>How far the panel is raised: 0 lowered, 1 raised.</summary>
    float value;

    protected override void Start()
    {
        height = Object.Rect.Height;
        _OnUpdate(0);
    }

    public void Show(float delay)
    {
        if (value > 0.999f) return;
        if (delay > 0) Tween.After(delay, _Show).Tag(this);
        else _Show();
    }

    public void _Show() => MoveTo(1, (1 - value) * duration);

    /// <returns>How long it takes.</returns>
    public float Hide()
    {
        if (value < 0.001f) return 0;
        var time = value * duration;
        MoveTo(0, time);
        return time;
    }

    void MoveTo(float end, float time)
    {
        Tween.Kill(this);
        Tween.Number(value, end, time, _OnUpdate).Tag(this);
    }

    public void _OnUpdate(float v)
    {
        value = v;
        var rect = Object.Rect;
        var y = Maths.Lerp(below - height, raised, v);
        rect.OffsetMin = rect.OffsetMin with { Y = y };
        rect.OffsetMax = rect.OffsetMax with { Y = y + height - raised };
    }
}
