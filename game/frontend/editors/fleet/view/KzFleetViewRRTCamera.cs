using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Films one ship for its card in the fleet view. It has a texture only while the card is on the screen.</summary>
[Needs(typeof(Camera))]
public class KzFleetViewRRTCamera : Component
{
    const int pixels = 512;

    /// <summary>The picture's side, in lengths of the hull: flames and shield need room, too.</summary>
    const float room = 1.5f;

    public RenderTexture rt { get; private set; }
    public bool inRendering => rt != null;

    /// <summary>Where the ship stands.</summary>
    public SceneObject point => Object;

    public static KzFleetViewRRTCamera Create(SceneObject parent, float offset)
    {
        var made = new SceneObject("FleetViewRRTCamera", parent) { LocalPosition = new Vector3(0, offset, 0) }.Add<KzFleetViewRRTCamera>();
        var camera = made.Get<Camera>();
        camera.On = false;
        camera.ClearColor = Color.Clear;
        return made;
    }

    public void StartRender(Kz2GenericSource source)
    {
        if (inRendering || !source.intactUnit.Lives(out var ship)) return;
        var hull = Kz2GenericSourceList.HullBounds(ship).Size;
        var camera = Get<Camera>();
        camera.Size = Math.Max(hull.X, hull.Y) * room / 2;
        camera.Target = rt = new RenderTexture("Card of " + ship.Name, pixels, pixels);
        camera.On = true;
    }

    public void StopRender()
    {
        if (!inRendering) return;
        var camera = Get<Camera>();
        camera.On = false;
        camera.Target = null;
        rt.Free();
        rt = null;
    }

    protected override void Disabled() => StopRender();
}
