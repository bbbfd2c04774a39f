using System.Globalization;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The player's way into the endless dark. The server knows their stage and their best one; the stage itself, made in
/// KzEndlessData.Stages.cs, and the attempts that are left on it are kept on this machine.
/// </summary>
[XmlRoot(filename)]
public partial class KzEndlessData
{
    public const string filename = "KzEndlessData";
    public const string stateEndlessBestLevel = "EndlessBestLevel", stateEndlessCurrentLevel = "EndlessCurrentLevel";

    const int attempts = 3;
    const string dayFormat = "yyyy-MM-dd";

    /// <summary>A jump ends at least this far before the best stage.</summary>
    const int jumpMargin = 10, leastBestToJump = 21;
    const int shortJump = 10, longJump = 100;

    public KzMissionList.Mission mission;

    /// <summary>Keys of the texts about the stage's enemies, each ended by ";".</summary>
    public string enemyMsgList = "";

    // Only looks: the tint of the nebula, and the number by which the charts know the planet.
    public string colorNebulaColor = "";
    public int plantAgentId;

    /// <summary>The attempts that are left on this stage.</summary>
    public int battleCounter = 1;

    public string deviceId = "";

    public int curLevel => KzWorldData.states.GetInt(stateEndlessCurrentLevel);
    public int bestLevel => KzWorldData.states.GetInt(stateEndlessBestLevel);
    public int levelId => curLevel;

    public bool IsNew() => curLevel == 1 && battleCounter == attempts;

    // ---- on this machine ----

    /// <summary>Without a file of this machine the player goes on at the stage that the server knows, made anew.</summary>
    public static KzEndlessData Load()
    {
        var saved = TavoXmlSavingFile.Exists(filename) ? TavoXmlSavingFile.LoadData<KzEndlessData>(filename, false) : null;
        if (KzWorldData.states.GetInt(stateEndlessCurrentLevel) < 1) DataAPI.PlayerStates_SetIntOne(stateEndlessCurrentLevel, 1);

        // The file is of another stage when the server has booked a step whose answer was lost. And such a stage may no longer be made.
        if (saved?.mission == null || saved.deviceId != Device.Id || saved.mission.level != saved.curLevel || !saved.isStillMade)
        {
            var fresh = new KzEndlessData { deviceId = Device.Id };
            fresh.GenNextLevel();
            return fresh;
        }

        saved.FixData();
        saved.mission.missionSpecialName = NameOf(saved.curLevel);
        return saved;
    }

    // The stage names ships in its roster and in its script, and a base, which may all be gone. And turrets change sides.
    bool isStillMade => TurretsOf(isRebelStage).Contains(mission.turret) && $"{mission.baseInfo.unitName},{mission.eventList}".Split(',', ';', '/')
        .Where(word => word.StartsWith("Human_", StringComparison.Ordinal) || word.StartsWith("Alien_", StringComparison.Ordinal))
        .Concat(mission.units.Select(unit => unit.name))
        .All(ship => SimpleUnitDefine.GetItem(ship) != null || PrefabUnitDefine.GetAllPrefabUnitsName().Contains(ship));

    public void Save() => TavoXmlSavingFile.SaveData(this, filename);

    /// <summary>Makes sure that the stage is as strong as its number says, and has its boss.</summary>
    public void FixData()
    {
        var wasWrong = FixLevels();
        if (MissingBossEvent() is { } missing)
        {
            TavoLog.MWarning(filename, $"FixData(me), check fail: {missing}, levelId={curLevel}");
            _CreateNewState(curLevel);
            wasWrong = true;
        }
        if (wasWrong) Save();
    }

    bool FixLevels()
    {
        var level = curLevel;
        var star = StarOf(curLevel);
        var ofShips = mission.units.Select(unit => (unit.level, unit.star));
        (int, int)[] found = [(mission.baseInfo.level, mission.baseInfo.star), (mission.level, mission.star), .. ofShips];
        if (found.All(pair => pair == (level, star))) return false;

        TavoLog.MWarning(filename, $"FixLevel, check fail,msg=baseLevel={level}\nbaseStar={star}\nunitLevel={level}\nunitStar={star}\n"
            + $"mission.baseInfo.level={mission.baseInfo.level}\nmission.baseInfo.star={mission.baseInfo.star}\n"
            + $"mission.level={mission.level}\nmission.star={mission.star}\n"
            + string.Concat(mission.units.Select((unit, i) => $"mission.units.{i}={unit.level}:{unit.star}\n")));
        mission.SetLevel(level, star);
        return true;
    }

    string MissingBossEvent()
    {
        var wanted = KindOf(curLevel) switch
        {
            StageKind.BossesInAllLanes => "MEBoss",
            StageKind.GreatBoss => "MEBossMini",
            StageKind.RebelFlagship => "Lua_MEPrefabUnit",
            _ => null,
        };
        return wanted == null || mission.eventList.Split(';', ',').Any(field => field.StartsWith(wanted, StringComparison.Ordinal)) ? null : wanted;
    }

    // ---- battles ----

    /// <summary>Spends an attempt, once the server has taken the fuel.</summary>
    public void StartBattle()
    {
        battleCounter--;
        Save();
    }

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

    /// <summary>Makes the stage at which the player now stands, with all its attempts.</summary>
    public void GenNextLevel()
    {
        battleCounter = attempts;
        _CreateNewState(Math.Max(curLevel, 1));
        Save();
    }

    // ---- to another stage without a battle ----

    public bool CanJump() => bestLevel >= leastBestToJump && battleCounter == attempts && curLevel < bestLevel - jumpMargin;
    public TavoRequest JumpOver(bool jumpOver100) => MoveTo(Math.Min(curLevel + (jumpOver100 ? longJump : shortJump), bestLevel - jumpMargin));
    public TavoRequest Reset() => MoveTo(1);

    TavoRequest MoveTo(int level)
    {
        var request = DataAPI.PlayerStates_SetIntOne(stateEndlessCurrentLevel, level);
        request.AddRspSucc(_ => GenNextLevel());
        return request;
    }

    /// <summary>
    /// The best stage falls back with every day, and takes the player with it. Days that a fast clock has counted early are not counted again.
    /// </summary>
    public void CheckReduce()
    {
        var today = TavoNetworkTime.time.Date;
        var todayText = today.ToString(dayFormat, CultureInfo.InvariantCulture);
        var lastText = KzWorldData.states.GetStr(stateEndlessBestLevel);
        if (lastText == "") DataAPI.PlayerStates_SetStrOne(stateEndlessBestLevel, todayText);
        if (!DateTime.TryParse(lastText, CultureInfo.InvariantCulture, out var last)) return;
        var daysPassed = (today - last).Days;
        if (daysPassed < 1) return;

        var level = Decayed(bestLevel, daysPassed);
        var fallsBack = level < curLevel;
        List<PlayerStateValueSet> changes = [new(stateEndlessBestLevel) { setInt = true, valueInt = level, setStr = true, valueStr = todayText }];
        if (fallsBack)
        {
            changes.Add(new(stateEndlessCurrentLevel) { setInt = true, valueInt = level });
            battleCounter = attempts;
            _CreateNewState(level);
        }
        var request = DataAPI.PlayerStates_SetValue(changes);
        if (fallsBack) request.AddRspSucc(_ => Save());
    }

    /// <summary>The deeper a stage lies, the faster it falls.</summary>
    public static int Decayed(int level, int days)
    {
        var rules = ConfigMisc._;
        for (var day = 0; day < days; day++)
        {
            level -= level switch
            {
                >= 200 => rules.EndlessBestReducePerDay200,
                >= 100 => rules.EndlessBestReducePerDay100,
                >= 50 => rules.EndlessBestReducePerDay50,
                _ => rules.EndlessBestReducePerDay,
            };
        }
        return Math.Max(level, rules.EndlessBestReduceMinLimit);
    }
}
