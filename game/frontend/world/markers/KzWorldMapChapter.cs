using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A chapter on the world map, named after its page. Four points show its quarters: won, being fought, or still ahead.</summary>
public class KzWorldMapChapter : MapMarker
{
    const int missionsOfQuarter = MissionNumbers.perChapter / 4;

    public int chapterNum;
    public SpriteRenderer[] circles = [];

    /// <summary>The lines from each point to the next.</summary>
    public SceneObject[] lines = [];
    public Sprite circleWon, circleOpen, circleAhead;

    /// <summary>The chapter's name, and what stands in its place while it is closed.</summary>
    public SceneObject textMesh, textLocked;
    public SpriteRenderer picture;

    bool isOpen => HasWon(0);

    // The quarter before the first is the last of the chapter before.
    bool HasWon(int quarter)
    {
        var lastMission = MissionNumbers.FirstOf(chapterNum) - 1 + quarter * missionsOfQuarter;
        return lastMission == 0 || KzWorldData.missionPass.IsPass(lastMission, -1);
    }

    public override void Reload()
    {
        for (var i = 0; i < circles.Length; i++) circles[i].Sprite = HasWon(i + 1) ? circleWon : HasWon(i) ? circleOpen : circleAhead;
        for (var i = 0; i < lines.Length; i++) lines[i].IsOn = HasWon(i + 1);
        textMesh.IsOn = isOpen;
        textLocked.IsOn = !isOpen;
        if (!isOpen) textLocked.Get<WorldText>().Content = After(MissionNumbers.FirstOf(chapterNum) - 1);
        picture.Color = isOpen ? Color.White : new Color(0.3f, 0.33f, 0.4f);
    }

    protected override void OnTap(Vector2 point)
    {
        if (isOpen) GoTo(Name, KzAudio.UIButtonEnter);
        else Refuse("LockedOnClick", point);
    }
}

/// <summary>An arrow from one stretch of a chapter to another. A tap takes the camera there.</summary>
public class KzWorldMapChapterSwitch : MapMarker
{
    const float turnSpeed = 90;

    public SceneObject from, to;
    public SceneObject[] arrow = [];
    public WorldText textLabel;
    public float labelDistance = 450, arrowDistance = 2000;

    /// <summary>The camera that slides sideways in place of the map's own.</summary>
    public Camera curCamera;

    public void Init(SceneObject from, SceneObject to, string caption)
    {
        (this.from, this.to) = (from, to);
        textLabel.Content = caption;
    }

    public override void Reload()
    {
        var way = Vector2.Normalize(to.Position2 - from.Position2);
        Object.Up = way;
        Object.Position2 = from.Position2 + way * arrowDistance;
        textLabel.Object.Position2 = from.Position2 + way * (arrowDistance - labelDistance);
        textLabel.Object.Angle = 0;
    }

    // The arrow's heads sway about their axis, one after the other.
    protected override void Frame()
    {
        for (var i = 0; i < arrow.Length; i++)
            arrow[i].LocalScale = new Vector2(0.7f + 0.3f * MathF.Abs(MathF.Cos(Clock.RealNow * turnSpeed * Maths.ToRadians + i * 0.5f)), 1);
    }

    protected override void OnTap(Vector2 point)
    {
        var camera = curCamera != null ? curCamera.Object : KzWorldMapCamera.current.Object;
        if (Vector2.DistanceSquared(camera.Position2, to.Position2) <= 1) return;
        if (curCamera != null) camera.MoveTo(camera.Position2 with { X = to.Position2.X }, 1).OnRealTime();
        else if (!KzWorldMapCamera.current.ChapterPosJump(to.Position2)) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonSwitchChapter);
    }
}
