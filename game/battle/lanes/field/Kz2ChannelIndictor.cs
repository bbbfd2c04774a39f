using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lights a lane while a base skill defends it.</summary>
[Needs(typeof(SpriteRenderer))]
public class Kz2ChannelIndictor : Component
{
    const float fadeTime = 0.5f;

    public Color colorPlayer, colorEnemy;
    public bool show { get; private set; }

    SpriteRenderer glow;
    float orignAlpha;

    protected override void Created()
    {
        glow = Get<SpriteRenderer>();
        orignAlpha = glow.Color.A;
        glow.Color = glow.Color.WithAlpha(0);
        glow.On = false;
    }

    public void Show(bool isPlayer0)
    {
        if (show) return;
        show = glow.On = true;
        glow.Color = (isPlayer0 ? colorPlayer : colorEnemy).WithAlpha(glow.Color.A);
        Tween.Kill(glow);
        glow.FadeTo(orignAlpha, fadeTime);
    }

    public void Hide()
    {
        if (!show) return;
        show = false;
        Tween.Kill(glow);
        glow.FadeTo(0, fadeTime).OnDone(() => glow.On = false);
    }
}
