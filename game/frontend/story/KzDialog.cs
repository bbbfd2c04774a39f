using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The moments at which the game looks for something to be said.</summary>
public enum KzDialogCondition
{
    WorldMapFirst, BattleTutorial, BattleTutorialWin, BattleTutorialLose, BattleTutorialItem, BattleTutorialItemStart, BattleTutorialChannel,
    BattleTutorialSkill, BattleTutorialBattle, BattleTutorialBossCome, BattleTutorialOver, BattleTutorialSkillUnit, BattleTutorialCustomUnit,
    BattleWin, BattleLose, MainMenuFirst, MissionPrepare, Battle, BattleBossIn, WorldMapMissionUnlock, WorldMapMissionPass,
    WorldMapMissionEnter, WorldMapPirateAppear, EndlessStart,
}

public enum BgEffect { Null, Lightning, MoveShock }

/// <summary>All dialogues of the story, in the player's language.</summary>
[XmlRoot("KzDialog")]
public class KzDialog
{
    const string file = "Dialog";

    public static KzDialog instance;

    [XmlElement("Stage")] public List<KzDialogStage> stages = [];

    /// <summary>Loads the dialogues from the language's bundle, or without one from the plain content.</summary>
    public static bool Load(TavoAssetBundleInfo bundle) => Take(bundle != null
        ? new TavoAssetBundleLoader().LoadXmlData<KzDialog>(bundle, file)
        : TableFile.Read<KzDialog>($"{TavoLocalization.langRootDir}/{TavoLocalization.langFileName}", file));

    static bool Take(KzDialog table)
    {
        instance = table;
        if (table == null)
        {
            TavoLog.Error("KzDialog Init fail(null)");
            return false;
        }
        foreach (var stage in table.stages)
        {
            if (stage.dialogItems.Count == 0) TavoLog.Warning($"KzDialog Init:{stage.name} has no dialog");
            try
            {
                foreach (var line in stage.dialogItems) (line.name, line.content) = (Spell(line.name), Spell(line.content));
            }
            catch (Exception error) { TavoLog.Error($"KzDialog Init fail:{stage.name}:{error.Message}", error.StackTrace); }
        }
        return true;
    }

    static string Spell(string text) => TavoLocalization.SelfRefTrans(TavoLocalization.RichTextTransHyper(text));

    /// <summary>
    /// The conversation for a moment of the game; null when there is none, or when the player has heard it and once is enough.
    /// </summary>
    public static KzDialogStage Find(KzDialogCondition condition, int param) =>
        FindNoCheck(condition, param) is { } stage && !(stage.oneTimeOnly && KzWorldData.userState.dialog.Contains(stage.name)) ? stage : null;

    public static KzDialogStage FindNoCheck(KzDialogCondition condition, int param) =>
        instance?.stages.Find(stage => stage.condition == condition && stage.conditionParam == param);
}

/// <summary>One conversation.</summary>
public class KzDialogStage
{
    [XmlAttribute] public string name = "";
    [XmlAttribute] public KzDialogCondition condition;

    /// <summary>The number that belongs to the condition: mostly that of a mission.</summary>
    [XmlAttribute] public int conditionParam = -1;
    [XmlAttribute] public bool oneTimeOnly = true, disableSkip;
    [XmlElement("d")] public List<KzDialogItem> dialogItems = [];
}

/// <summary>One line of a conversation.</summary>
public class KzDialogItem
{
    [XmlAttribute] public string avatar = "", name = "", emotion = "", background = "";

    /// <summary>What of the caller's panel is shown during this line: a pointer, a frame.</summary>
    [XmlAttribute] public string uiShow = "";

    /// <summary>True when the speaker stands on the left.</summary>
    [XmlAttribute] public bool lr;

    /// <summary>Nobody speaks: the window goes, and the next touch ends the conversation.</summary>
    [XmlAttribute] public bool hide;
    [XmlAttribute] public bool positionUp, isSearchL, isSearchR;
    [XmlAttribute] public BgEffect bgEffect;
    [XmlText] public string content = "";
}

/// <summary>The conversations that have been played on this machine. Nothing uses it at present.</summary>
[XmlRoot(filename)]
public class KzDialogPlayData
{
    public const string filename = "KzDialogPlay";

    [XmlElement("Play")] public List<string> play = [];

    public bool IsPlayed(KzDialogStage stage) => play.Contains($"{stage.name}-{stage.condition}");
    public bool IsStoryPlayed(string name) => play.Contains("Story-" + name);
    public void AddStoryPlay(string name) => Add("Story-" + name);

    public void AddPlay(KzDialogStage stage)
    {
        if (stage.oneTimeOnly) Add($"{stage.name}-{stage.condition}");
    }

    void Add(string entry)
    {
        if (!play.Contains(entry)) play.Add(entry);
        Save();
    }

    public void Save() => TavoXmlSavingFile.SaveData(this, filename);
}
