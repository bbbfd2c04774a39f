using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Lets an arrow fade while nothing lies in its direction.</summary>
[Needs(typeof(Button), typeof(CanvasGroup))]
public class DimsWhileDead : Component
{
    const float dim = 0.35f;

    protected override void Late() => Get<CanvasGroup>().Alpha = Get<Button>().Interactable ? 1 : dim;
}
