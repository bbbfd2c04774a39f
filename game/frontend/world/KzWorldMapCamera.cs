using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Looks at a map, which the player drags or scrolls up and down, and a little sideways.</summary>
[Needs(typeof(Camera))]
public class KzWorldMapCamera : Component
{
    const string perf_cameraPositionX = "KzWorldMapCamera_PositionX", perf_cameraPositionY = "KzWorldMapCamera_PositionY";
    const float touchDistance = 6000, zoomTime = 1.5f, scrollStep = 500;
    const int noFinger = -1;

    static readonly Vector2 dragSpeed = new(1.25f, 1.5f);

    public static KzWorldMapCamera current;

    public float worldYStart, worldYEnd = 57150, worldXBorder = 100;

    /// <summary>How much deeper the camera goes for each unit of height.</summary>
    public float zGradient;
    public bool disableMove;

    [NotAuthored] public bool lockMove, inSpecialMoving, inTouching;

    Vector2 lastPosition, cameraPosition;
    float zOrign, fieldOfView;
    int finger = noFinger;
    float buttonCtrl;

    Camera camera => Get<Camera>();

    protected override void Created()
    {
        zOrign = Object.Position.Z;
        fieldOfView = camera.FieldOfView;
        Place(new Vector2(0, worldYStart));
    }

    protected override void Enabled() => lockMove = inSpecialMoving = false;

    protected override void Disabled()
    {
        Tween.Kill(this);
        camera.FieldOfView = fieldOfView;    // a zoom that is cut short must not leave its field of view behind
        finger = noFinger;
    }

    public void SetCurrent(float zGradient) => current = this;
    public void SceneShowFirstGameRun() => current = this;

    // ---- where it stands ----

    Vector2 Limited(Vector2 place) => Vector2.Clamp(place, new Vector2(-worldXBorder, worldYStart), new Vector2(worldXBorder, worldYEnd));

    void Place(Vector2 place)
    {
        cameraPosition = place;
        Object.Position = new Vector3(place, zOrign + (place.Y - worldYStart) * MathF.Max(0, zGradient));
    }

    // Each mode has its own way through a chapter, and begins it at the first mission.
    static string MapOf(int chapter) => chapter + (KzSetting.isHard ? "Hard" : "");

    public void SaveCameraPos(int chapter)
    {
        Preferences.Set(perf_cameraPositionX + MapOf(chapter), cameraPosition.X);
        Preferences.Set(perf_cameraPositionY + MapOf(chapter), cameraPosition.Y);
    }

    public void ResetPosition(int chapterId)
    {
        Tween.Kill(this);
        Place(Limited(Vector2.Zero));
        SaveCameraPos(chapterId);
    }

    // ---- the player's hand ----

    /// <summary>Holds the camera still after a tap on the map, so that the tap does not turn into a drag.</summary>
    public void LockForAMoment()
    {
        lockMove = true;
        Tween.After(1, () => lockMove = inSpecialMoving).OnRealTime().Tag(this);
    }

    /// <summary>Moves the camera this many steps up or down; a touchpad sends small parts of a step.</summary>
    public void ButtonCtrlMove(float buttonCtrl)
    {
        if (!lockMove) this.buttonCtrl = buttonCtrl;
    }

    static bool IsOnMap(Vector2 point) => Screen.Area.Contains(point) && Pointer.HitsAt(point).Count == 0;

    protected override void Frame()
    {
        inTouching = false;
        if (lockMove || disableMove)
        {
            finger = noFinger;
            return;
        }
        FollowFinger();
        if (Input.Wheel != 0 && IsOnMap(Input.Pointer)) ButtonCtrlMove(Input.Wheel);
        if (buttonCtrl != 0 && !inTouching) _MoveDelta(new Vector2(0, scrollStep * buttonCtrl));
        buttonCtrl = 0;
    }

    // A drag begins on the map, and goes on wherever it leads.
    void FollowFinger()
    {
        for (var i = 0; i < Input.Touches.Count; i++)
        {
            var touch = Input.Touches[i];
            if (touch.Finger == finger && touch.Phase != TouchPhase.Began)
            {
                var step = camera.ToWorld(lastPosition, touchDistance) - camera.ToWorld(touch.Position, touchDistance);
                _MoveDelta(new Vector2(step.X, step.Y));
                lastPosition = touch.Position;
                inTouching = true;
                if (touch.Phase == TouchPhase.Ended) finger = noFinger;
            }
            else if (finger == noFinger && touch.Phase == TouchPhase.Began && IsOnMap(touch.Position))
            {
                finger = touch.Finger;
                lastPosition = touch.Position;
            }
        }
        if (Input.Touches.Count == 0) finger = noFinger;
    }

    void _MoveDelta(Vector2 delta) => Place(Limited(Object.Position2 + dragSpeed * delta));

    // ---- moves of its own ----

    /// <summary>
    /// Puts the camera at the place that is suggested; otherwise at the planet nearest to where the player left this chapter.
    /// </summary>
    public void TutorialLocal(int chapter, bool useSuggestPosition, Vector2 posSuggestPosition)
    {
        if (chapter <= 0) Place(new Vector2(0, worldYStart));
        else if (useSuggestPosition) Place(Limited(posSuggestPosition));
        else Place(Limited(NearestCenter(new Vector2(Preferences.Float(perf_cameraPositionX + MapOf(chapter), posSuggestPosition.X),
            Preferences.Float(perf_cameraPositionY + MapOf(chapter), posSuggestPosition.Y)))));
    }

    Vector2 NearestCenter(Vector2 place) => Scene.Tagged("ChapterCenter").Where(center => center.Scene == Object.Scene)
        .Select(center => center.Position2).DefaultIfEmpty(place).MinBy(center => Vector2.DistanceSquared(center, place));

    public void ChapterFirstFocus(int chapter, bool useSuggestPosition, Vector2 posSuggestPosition)
    {
        TutorialLocal(chapter, useSuggestPosition, posSuggestPosition);
        ZoomIn(80);
    }

    public void WorldFirstFocus(BattleEnterInfo enterInfo)
    {
        ZoomIn(90);
        // The ways to all other battles begin at the foot of the map.
        if (enterInfo?.mode is KzGameMode.Pirate or KzGameMode.Endless or KzGameMode.Movie) Place(Vector2.Zero);
        else if (Object.Parent.Find("World/Chapter" + KzWorldData.missionPass.GetChapter()) is { } chapter) Place(chapter.Position2);
    }

    void ZoomIn(float from)
    {
        Tween.Kill(this);
        lockMove = inSpecialMoving = true;
        camera.FieldOfView = from;
        Zoom(fieldOfView, zoomTime).OnDone(Release);
    }

    /// <summary>Flies to a place on the map; false while the camera is locked.</summary>
    public bool ChapterPosJump(Vector2 pos)
    {
        if (lockMove) return false;
        lockMove = inSpecialMoving = true;
        Fly(pos, 0.75f).Delay(0.125f).Ease(Ease.Linear).OnDone(Release);
        Zoom(fieldOfView + 20, 0.25f).OnDone(() => Zoom(fieldOfView, 0.25f).Delay(0.5f));
        return true;
    }

    public void WorldPosJump(Vector2 pos) => ChapterPosJump(pos);

    Tween Zoom(float to, float time) => camera.FieldOfViewTo(to, time).Ease(Ease.InOutQuad).OnRealTime().Tag(this);

    Tween Fly(Vector2 to, float time)
    {
        var from = cameraPosition;
        return Tween.Number(0, 1, time, share => Place(Vector2.Lerp(from, to, share))).OnRealTime().Tag(this);
    }

    void Release() => lockMove = inSpecialMoving = false;
}

/// <summary>Lets a map's camera show the same width on every screen.</summary>
[Needs(typeof(Camera))]
public class KzWorldMapCameraScreenAdjust : Component
{
    public float referenceCameraHalfWidth = 1350;

    public float screenHalfWidth => referenceCameraHalfWidth;
    public float screenHalfHeight => referenceCameraHalfWidth / Screen.Width * Screen.Height;

    protected override void Created() => Init();

    public void Init() => Get<Camera>().Size = screenHalfHeight;
}

/// <summary>Sets the field of view of a map's camera: very tall screens get a wider one.</summary>
[Needs(typeof(Camera))]
[Order(-10)]
public class KzWorldMapCameraScreenAdjust3D : Component
{
    protected override void Created() => Set(Get<Camera>());

    public void Set(Camera camera) => camera.FieldOfView = Screen.Area.Size.Y / Screen.Area.Size.X > 2.01f ? 65 : 60;
}
