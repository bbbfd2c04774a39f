using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>On the top object of an interface, for those who look for its camera.</summary>
[Order(-200)]
public class TavoUIRoot : Component
{
    public Camera uiCamera;
    public SceneObject uiRoot;
}

/// <summary>Fits a full-screen panel to the part of the screen that nothing covers, and its root to the screen's shape.</summary>
public class TavoUIScreenAdjust : Component
{
    public bool adjustMatch = true;
    public float matchWidthOrHeight = 0.5f;
    public UiRoot canvasScaler;

    protected override void Created()
    {
        if (canvasScaler == null && Object.Parent != null) canvasScaler = Object.Parent.Get<UiRoot>();
        if (canvasScaler == null) canvasScaler = UiRoot.All.FirstOrDefault();
    }

    protected override void Start()
    {
        var safe = SafeArea.OfScreen;
        if (canvasScaler != null) canvasScaler.Match = adjustMatch ? MatchFor(safe.Size.Y / safe.Size.X) : matchWidthOrHeight;
        var part = SafeArea.Share(safe);
        var rect = UiRect.Of(Object);
        (rect.AnchorMin, rect.AnchorMax) = (part.Min, part.Max);
        rect.OffsetMin = rect.OffsetMax = Vector2.Zero;
        Object.GetOrAdd<RectMask>();
    }

    // Broad screens follow their height, very tall ones their width.
    internal float MatchFor(float ratio) => ratio switch
    {
        <= 1.61f => 1,
        <= 1.7877778f => 0.75f,
        <= 2.223148f => matchWidthOrHeight,
        _ => 0,
    };
}

/// <summary>Fits a camera of the game to the screen's shape: it goes on showing as much as it was made for.</summary>
[Needs(typeof(Camera))]
public class TavoCameraScreenAdjust : Component
{
    /// <summary>Half of the height that it shows.</summary>
    public float orthographicSize = 2425;

    public float screenHalfHeight => orthographicSize;

    /// <summary>Known when the first frame begins.</summary>
    public float screenHalfWidth { get; private set; }

    protected override void Start()
    {
        var safe = SafeArea.OfScreen;
        var part = SafeArea.Share(safe);
        var camera = Get<Camera>();
        camera.Viewport = part;
        camera.Size = orthographicSize / part.Size.Y;
        screenHalfWidth = Screen.Width * part.Size.X / (Screen.Height * part.Size.Y) * camera.Size;
    }
}

/// <summary>Keeps a camera's picture out of what covers the screen. No screen uses it at present.</summary>
[Needs(typeof(Camera))]
public class TavoCameraScreenSafeRectAdjust : Component
{
    protected override void Start() => Get<Camera>().Viewport = SafeArea.Share(SafeArea.OfScreen);
}

/// <summary>The part of the screen that no cut-out and no bar of the system covers.</summary>
static class SafeArea
{
    /// <summary>The safe part of the screen. A window has neither cut-outs nor bars, so it is all of it.</summary>
    public static Area OfScreen => Screen.Area;

    /// <summary>As shares of the screen. All of it is used unless something covers its lower edge.</summary>
    public static Area Share(Area safe, Vector2? screen = null)
    {
        var size = screen ?? Screen.Area.Size;
        return safe.Min.Y <= 0.01f
            ? new Area(0, 0, 1, 1)
            : new Area(safe.Min / size, Vector2.Min((safe.Min + Vector2.Min(safe.Size, size)) / size, Vector2.One));
    }
}
