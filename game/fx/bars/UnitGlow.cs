using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A boss that gathers its strength: its hull darkens, its lights go out, and a glow lies over it.</summary>
public class UnitGlow : Component
{
    const float darkest = 0.4f;

    public SpriteRenderer spriteUnit, spriteGlow;

    /// <summary>The glow's alpha over one <see cref="Glow"/>.</summary>
    public Curve glowShow = new((0, 0.5f), (0.5f, 1), (1, 0.5f));

    // The hull's colour before the glow, while there is one.
    Color? _orignColor;

    protected override void Created() => spriteGlow.SetAlpha(0);

    // A boss that dies in the middle of a cast must not come back dark.
    protected override void Disabled()
    {
        Tween.Kill(this);
        Shade(1);
        _orignColor = null;
        spriteGlow.SetAlpha(0);
        SwitchLights(true);
    }

    /// <summary>Takes the glow in the faction's own colours, where there is one.</summary>
    public void Init(int faction)
    {
        var looks = Common.factions[faction].DefaultPartLooks;
        if (looks != 0 && Resources.Load<Sprite>($"SimpleUnit/Sprite/UnitGlow{spriteGlow.Sprite.Name}_{looks}") is { } own) spriteGlow.Sprite = own;
        spriteGlow.Object.IsOn = false;
    }

    /// <param name="duration">Above 0, a <see cref="Glow"/> of this length follows.</param>
    public void GlowStart(float startDuration, float duration = -1)
    {
        Tween.Kill(this);
        _orignColor ??= spriteUnit.Color;
        spriteGlow.Object.IsOn = true;
        Animate(0, glowShow.At(0), startDuration, spriteGlow.SetAlpha);
        Animate(1, darkest, startDuration, Shade).OnDone(() =>
        {
            SwitchLights(false);
            if (duration > 0) Glow(duration);
        });
    }

    public void Glow(float duration)
    {
        spriteGlow.Object.IsOn = true;
        Animate(0, 1, duration, time => spriteGlow.SetAlpha(glowShow.At(time)));
    }

    public void GlowEnd(float endDuration)
    {
        Tween.Kill(this);
        Animate(glowShow.At(1), 0, endDuration, spriteGlow.SetAlpha).OnDone(() => spriteGlow.Object.IsOn = false);
        Animate(darkest, 1, endDuration, Shade).OnDone(() =>
        {
            _orignColor = null;
            SwitchLights(true);
        });
    }

    Tween Animate(float from, float to, float duration, Action<float> step) => Tween.Number(from, to, duration, step).Tag(this);

    void Shade(float light)
    {
        if (_orignColor is { } color) spriteUnit.Color = new Color(color.R * light, color.G * light, color.B * light, color.A);
    }

    void SwitchLights(bool isOn)
    {
        foreach (var light in Object.ChildrenWithPrefix("Light")) light.IsOn = isOn;
    }
}
