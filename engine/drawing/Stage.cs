using System.Runtime.InteropServices;

namespace Lampwarden.Engine;

/// <summary>Draws a frame: each camera shows its renderers, those that fill textures first, and the interface comes over all.</summary>
internal static class Stage
{
    static readonly Batch batch = new();
    static readonly List<Renderer> renderers = [];
    static int hierarchyVersion = -1;

    public static List<Camera> Cameras { get; } = [];

    /// <summary>The picture in the window: x, y from the lower left, width and height in pixels.</summary>
    public static (int X, int Y, int Width, int Height) Port { get; set; } = (0, 0, (int)Screen.Width, (int)Screen.Height);

    public static void Add(Camera camera)
    {
        Cameras.Add(camera);
        Cameras.Sort(static (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Serial.CompareTo(b.Serial));
    }

    public static void Remove(Camera camera) => Cameras.Remove(camera);

    // A renderer that sleeps stays in the list until the next frame: pools switch their objects off and on all the time.
    public static void Add(Renderer renderer)
    {
        if (renderer.IsOnStage) return;
        renderer.IsOnStage = true;
        renderers.Add(renderer);
    }

    public static void Draw()
    {
        Arrange();
        DrawAll();
        if (Gpu.LoadMissing()) DrawAll();
    }

    static void DrawAll()
    {
        Batch.DrawCalls = Batch.QuadCount = 0;
        Gpu.ClearWindow();
        foreach (var camera in Cameras)
            if (camera.Target != null) Show(camera);
        foreach (var camera in Cameras)
            if (camera.Target == null) Show(camera);
        Gpu.Aim(null, Port);
        batch.Begin(Screen.View);
        UiView.Draw(batch);
        batch.End();
    }

    /// <summary>In place of drawing, where there is no window: the list would otherwise hold on to every scene there ever was.</summary>
    public static void ForgetTheGone()
    {
        const int framesBetween = 30;
        if (Clock.FrameCount % framesBetween == 0) renderers.RemoveAll(static renderer => renderer == null);
    }

    public static void DrawNow(Camera camera)
    {
        Arrange();
        Show(camera);
        if (Gpu.LoadMissing()) Show(camera);
        Gpu.Aim(null, Port);
    }

    static void Show(Camera camera)
    {
        Gpu.Aim(camera.Target, PortOf(camera));
        if (camera.ClearColor is { } color) Gpu.Clear(color);
        batch.Begin(camera.View);
        var mask = camera.Mask & ~(1 << Layers.Hidden);
        foreach (var renderer in renderers)
        {
            if ((mask & 1 << renderer.Object.Layer) == 0) continue;
            batch.Material = renderer.Material;
            batch.Depth = renderer.Depth;
            try { renderer.CallDraw(batch); }
            catch (Exception error)
            {
                Life.Report(renderer, error);
                renderer.On = false;    // or it would fail again in every frame
            }
        }
        batch.End();
    }

    static (int X, int Y, int Width, int Height) PortOf(Camera camera)
    {
        var (x, y, width, height) = camera.Target == null ? Port : (0, 0, camera.Target.Width, camera.Target.Height);
        var part = camera.Viewport;
        int left = Maths.Round(width * part.Min.X), bottom = Maths.Round(height * part.Min.Y);
        return (x + left, y + bottom, Maths.Round(width * part.Max.X) - left, Maths.Round(height * part.Max.Y) - bottom);
    }

    // ---- back to front ----

    static void Arrange()
    {
        if (hierarchyVersion != Life.HierarchyVersion)
        {
            hierarchyVersion = Life.HierarchyVersion;
            var place = 0;
            foreach (var scene in Scene.All)
                foreach (var root in scene.RootList) Number(root, ref place);
        }

        var isSorted = true;
        var kept = 0;
        var all = CollectionsMarshal.AsSpan(renderers);
        foreach (var renderer in all)
        {
            if (!renderer.IsRunning)
            {
                renderer.IsOnStage = false;
                continue;
            }
            renderer.Depth = renderer.Object.Position.Z;
            isSorted = isSorted && (kept == 0 || Compare(all[kept - 1], renderer) <= 0);
            all[kept++] = renderer;
        }
        CollectionsMarshal.SetCount(renderers, kept);
        if (!isSorted) renderers.Sort(Compare);
    }

    static void Number(SceneObject thing, ref int place)
    {
        if (!thing.IsActive) return;    // most objects sleep: the lobby behind a battle, and all pools
        thing.HierarchyPlace = place++;
        foreach (var child in thing.ChildList) Number(child, ref place);
    }

    static int Compare(Renderer a, Renderer b)
    {
        if (a.SortingLayer != b.SortingLayer) return a.SortingLayer < b.SortingLayer ? -1 : 1;
        if (a.Order != b.Order) return a.Order < b.Order ? -1 : 1;
        if (a.Depth != b.Depth) return a.Depth > b.Depth ? -1 : 1;
        var (placeA, placeB) = (a.Object.HierarchyPlace, b.Object.HierarchyPlace);
        return placeA != placeB ? placeA.CompareTo(placeB) : a.Serial.CompareTo(b.Serial);
    }
}
