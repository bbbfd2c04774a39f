using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The endless mode of this player.</summary>
public class KzEndlessData
{
    public const string stateEndlessBestLevel = "EndlessBestLevel", stateEndlessCurrentLevel = "EndlessCurrentLevel";

    /// <summary>The stage that was made for him last.</summary>
    public KzMissionList.Mission mission;

    /// <summary>Keys of what is said of the stage's enemies, each ended by ";".</summary>
    public string enemyMsgList = "";    // PENDING(modes)

    public int curLevel => KzWorldData.states.GetInt(stateEndlessCurrentLevel);
    public int bestLevel => KzWorldData.states.GetInt(stateEndlessBestLevel);

    public int levelId => curLevel;

    public void FixData() { }    // PENDING(modes)
    public void GenNextLevel() { }    // PENDING(modes)

    /// <summary>A lost stage has cost its attempt already.</summary>
    public void Lose() { }

    /// <summary>The next level follows a win, whatever the best one was.</summary>
    public void AS_MissionComplete(int newBestLevel, int endlessWinPointAmount, Json reqData)
    {
        List<PlayerStateValueSet> changes = [];
        if (newBestLevel > bestLevel) changes.Add(new(stateEndlessBestLevel) { setInt = true, valueInt = newBestLevel });
        changes.Add(new(stateEndlessCurrentLevel) { setInt = true, valueInt = curLevel + 1 });
        KzWorldData.states.AS_SetValue(changes, reqData);
        reqData.Add("endlessBestLevelSet", new Json { { "level", newBestLevel } });
        reqData.Add("endlessWinPointAdd", new Json { { "amount", endlessWinPointAmount } });
    }
}
