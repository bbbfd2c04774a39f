using Lampwarden.Engine;

namespace Lampwarden.Game;

public interface IDisplayEffectLevelChangeObserver
{
    void OnLevelChange(DisplayEffectLevel level);
}

/// <summary>
/// How rich the picture is, one number for all effects, and what follows from it for sound and frame rate. Outside
/// battles it is always the richest; in battles it is what the player has chosen for the usual speed or for faster play.
/// </summary>
public static class SystemOptionHelper
{
    const int powerSavingFrameRate = 20, lowFrameRate = 30, fullFrameRate = 60;

    static readonly List<IDisplayEffectLevelChangeObserver> displayEffectLevelChangeObserverList = [];
    static bool _init;

    public static DisplayEffectLevel displayEffectLevel { get; private set; }

    public static bool soundEnable => KzOption.soundEnable && displayEffectLevel != DisplayEffectLevel.PowerSaving;
    public static bool musicEnable => KzOption.musicEnable && displayEffectLevel != DisplayEffectLevel.PowerSaving;

    /// <summary>Reads the player's choice; called once the options are loaded.</summary>
    public static void Init()
    {
        _init = true;
        displayEffectLevelChangeObserverList.Clear();
        _ApplySetting();
        ApplyDisplayFrame();
    }

    static void _ApplySetting()
    {
        KzAudioPlayer.ApplyOption();
        DefineEffectStyle.Init(false);
    }

    /// <param name="isBattleKz">Goes by the play speed of lane battles and breakthroughs, not by that of the others.</param>
    public static void ApplyDisplayEffectLevel(bool isBattleKz)
    {
        if (!_init) return;
        var old = displayEffectLevel;
        displayEffectLevel = LevelOf(isBattleKz);
        if (displayEffectLevel != old)
        {
            foreach (var observer in displayEffectLevelChangeObserverList.ToArray()) observer.OnLevelChange(displayEffectLevel);
            _ApplySetting();
        }
        ApplyDisplayFrame();
    }

    static DisplayEffectLevel LevelOf(bool isBattleKz)
    {
        if (!Common.isInBattle) return DisplayEffectLevel.High;
        int speed = isBattleKz ? KzOption.battlePlaySpeedBattleKz : KzOption.battlePlaySpeedCruise;
        return speed < 1 ? KzOption.displayEffectLevelNormal : KzOption.displayEffectLevelFastSpeed;
    }

    public static void ApplyDisplayFrame() => Clock.TargetFrameRate =
        displayEffectLevel == DisplayEffectLevel.PowerSaving ? powerSavingFrameRate
        : KzOption.displayFrameLevel != DisplayFrameLevel.High ? lowFrameRate
        : fullFrameRate;

    /// <summary>Adds an observer of the level, which is told the present one at once.</summary>
    public static void RegisterDisplayEffectLevelChangeObserver(IDisplayEffectLevelChangeObserver observer)
    {
        if (!_init) return;
        displayEffectLevelChangeObserverList.Add(observer);
        observer.OnLevelChange(displayEffectLevel);
    }

    public static void RemoveDisplayEffectLevelChangeObserver(IDisplayEffectLevelChangeObserver observer) =>
        displayEffectLevelChangeObserverList.Remove(observer);
}

/// <summary>Something that is only there while the picture is rich enough. Nothing uses it at present.</summary>
public class DisplayEffectLevelObjectSwitch : Component, IDisplayEffectLevelChangeObserver
{
    public SceneObject target;
    public DisplayEffectLevel levelRequire;

    protected override void Enabled() => SystemOptionHelper.RegisterDisplayEffectLevelChangeObserver(this);
    protected override void Disabled() => SystemOptionHelper.RemoveDisplayEffectLevelChangeObserver(this);
    public void OnLevelChange(DisplayEffectLevel level) => target.IsOn = level <= levelRequire;
}

/// <summary>On a camera: only the richest picture is post-processed.</summary>
public class DisplayEffectLevelPostProcessingSwitch : Component, IDisplayEffectLevelChangeObserver
{
    protected override void Enabled() => SystemOptionHelper.RegisterDisplayEffectLevelChangeObserver(this);
    protected override void Disabled() => SystemOptionHelper.RemoveDisplayEffectLevelChangeObserver(this);

    public void OnLevelChange(DisplayEffectLevel level)
    {
        var stack = Get<PostProcessing>();
        if (stack != null) stack.On = level == DisplayEffectLevel.High;
        var effectPass = Get<EffectPostProcessingBehaviour>();
        if (effectPass != null) effectPass.On = level == DisplayEffectLevel.High && EffectPostProcessingBehaviour.enableEffectPPOnly;
    }
}
