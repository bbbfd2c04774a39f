using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The display over a drill: the buttons and points of the lane battle, with one place to drop things and no bases.</summary>
public class KzBattleMoviePlayUI : LaunchHud
{
    public static KzBattleMoviePlayUI instance;

    public override LaunchStyle style { get; } =
        new(FlashesWhenReady: false, ShowsLimits: false, BreathesWhenLit: true, FlagshipSoundsAtDrop: true, MarkScale: 0.75f);

    protected override (float First, float Later) questTime => (60, 20);

    protected override void Created() => instance = this;

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }

    protected override void Frame()
    {
        if (player0Building != null) ShowQuest(KzBattleMovieMain.instance.questInfo);
    }
}

/// <summary>Marks the camera of a drill, which its lesson may fly about.</summary>
public class KzBattleMovieCamera : Component;

// It is fitted to the screen like that of the lane battle.
public class KzBattleMovieCameraAdjust : KzBattleCameraAdjust;

/// <summary>Nothing uses it at present.</summary>
public class KzBattleMovieCameraAdjustFollower : KzBattleCameraAdjustFollower;
