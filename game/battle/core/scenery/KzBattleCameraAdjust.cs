using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Fits the battle's camera to the shape of the screen.</summary>
[Needs(typeof(Camera))]
public class KzBattleCameraAdjust : Component
{
    const float leastRatio = 1.778f, mostRatio = 2.001f;

    // For screens about twice as high as wide, and for all others.
    public float cameraPosY1 = -315, cameraSize1 = 2500;
    public float cameraPosY2 = -350, cameraSize2 = 1000;

    protected override void Created() => Set(Get<Camera>());

    // The picture is letterboxed into the window, so the whole screen is always safe to draw on.
    public void Set(Camera camera)
    {
        var isUsualShape = Screen.Area.Size.Y / Screen.Area.Size.X is >= leastRatio and <= mostRatio;
        camera.Size = isUsualShape ? cameraSize1 : cameraSize2;
        camera.Viewport = new Area(0, 0, 1, 1);
        var shaker = camera.Get<BattleCamera>();
        if (shaker != null) shaker.InitPosition(new(0, isUsualShape ? cameraPosY1 : cameraPosY2, camera.Object.Position.Z));
    }
}

/// <summary>Fits a second camera like the first. Nothing uses it at present.</summary>
[Needs(typeof(Camera))]
public class KzBattleCameraAdjustFollower : Component
{
    public KzBattleCameraAdjust main;

    protected override void Created() => main.Set(Get<Camera>());
}

/// <summary>Gives the camera the image effects that suit the machine.</summary>
public class Kz2BattlePPEffectAdapter : Component
{
    public PostProcessing pp;
    public string pc = "", mobile = "";

    protected override void Start()
    {
        if (pp == null && Camera.Main != null) pp = Camera.Main.Get<PostProcessing>();
        if (pp != null) pp.Profile = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS() ? mobile : pc;
    }
}
