using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the lobby hands to the battle that begins, and where the player stood on the world map.</summary>
public static class KzSetting
{
    const string prefix = "KzSetting_";

    public static readonly TavoPerfInt diffcult = new(prefix + nameof(diffcult));
    public static readonly TavoPerfEnum<KzGameMode> gameMode = new(prefix + nameof(gameMode));
    public static readonly TavoPerfInt missionId = new(prefix + nameof(missionId));

    /// <summary>The difficulty that the world map shows: 1 in hard mode.</summary>
    public static readonly TavoPerfInt diffcultShown = new(prefix + nameof(diffcultShown));

    static readonly TavoPerfBool _isHard = new(prefix + nameof(isHard));
    static readonly TavoPerfInt _missionSelect = new(prefix + nameof(missionSelect));

    /// <summary>The battle that is on is the very first one, which ends in the story and not in rewards.</summary>
    public static bool tutorialBattle;

    public static bool isHard { get => _isHard; set => SetHardMode(value); }
    public static bool IsHard() => isHard;
    public static int missionSelect { get => _missionSelect; set => _missionSelect.value = value; }

    /// <summary>Hard mode is a difficulty of its own: it has its own stars and pays more.</summary>
    public static void SetHardMode(bool hard)
    {
        _isHard.value = hard;
        diffcultShown.value = hard ? 1 : 0;
        if (KzMissionDefine.missionList != null) KzMissionDefine.SetDiffcult();
    }

    public static void Load()
    {
        _isHard.Load(false);
        diffcultShown.value = isHard ? 1 : 0;
        _missionSelect.Load(1);
        diffcult.Load(0);
        gameMode.Load(KzGameMode.Mission);
        missionId.Load(1);
    }
}
