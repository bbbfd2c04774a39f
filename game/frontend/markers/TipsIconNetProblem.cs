using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Shows that the server keeps us waiting (white) or is gone (red).</summary>
public class TipsIconNetProblem : Component
{
    const float patience = 1, withoutConnection = 3;

    public SceneObject icon;

    Image imageIcon;
    float timer;

    protected override void Created()
    {
        imageIcon = icon.Get<Image>();
        icon.IsOn = false;
    }

    protected override void Frame()
    {
        var isProblem = !GameClient.isConnectionOK || !GameClient.isLoginOK;
        if (isProblem) timer += withoutConnection * Clock.RealDelta;
        else if (GameClient.isInWaiting) timer += Clock.RealDelta;
        else timer = 0;
        icon.IsOn = timer > patience;
        if (icon.IsOn) imageIcon.Color = isProblem ? Palette.Red : Color.White;
    }
}
