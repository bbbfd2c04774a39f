using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A chain of quests, of which the player has one at a time. It stands in a named state, as a text: which quest it is, how
/// far the player is, whether it is claimed.
/// </summary>
public abstract class DataMajorQuest : DataQuestBase
{
    protected DataMajorQuest() => isMajor = true;

    public abstract string stateName { get; }

    /// <summary>Which quest of the chain it is, as the state has it.</summary>
    protected abstract string place { get; }

    /// <summary>How many fields of the state's text tell the place.</summary>
    protected virtual int placeLength => 1;
    protected abstract InfoQuest Find(string[] fields);

    public string stateText => $"{place},{progress},{(claimed ? 1 : 0)}";

    public virtual bool LoadFromState()
    {
        try { Read(KzWorldData.states.GetStr(stateName).Split(',')); }
        catch (Exception error)
        {
            TavoLog.Error($"{GetType().Name}.LoadFromState{error.Message}", error.StackTrace);
            return false;
        }
        if (info == null) TavoLog.Error($"{GetType().Name}.LoadFromState: info == null");
        return info != null;
    }

    protected void Read(string[] fields)
    {
        info = Find(fields);
        progress = TavoStrReader.ReadInt(fields[placeLength], 0);
        claimed = TavoStrReader.ReadBool(fields[placeLength + 1], false);
    }
}

/// <summary>The chain that asks for one mission after another.</summary>
public class DataMajorQuestMission : DataMajorQuest
{
    public const string stateMajorQuest = "MajorQuestMission";

    public DataMajorQuestMission() => dtrl = new DtrlMajorQuestMission(this);

    public override string stateName => stateMajorQuest;
    protected override string place => $"{info.diffcult},{info.missionId}";
    protected override int placeLength => 2;
    protected override InfoQuest Find(string[] fields) =>
        InfoMajorQuestList.GetMission(TavoStrReader.ReadInt(fields[0], 0), TavoStrReader.ReadInt(fields[1], 0));
}

/// <summary>The chain that asks for one level of the player after another.</summary>
public class DataMajorQuestBaseLevel : DataMajorQuest
{
    public const string stateMajorQuest = "MajorQuestBaseLevel";

    public DataMajorQuestBaseLevel() => dtrl = new DtrlMajorQuestBaseLevel(this);

    public override string stateName => stateMajorQuest;
    protected override string place => $"{info.paramInt}";
    protected override InfoQuest Find(string[] fields) => InfoMajorQuestList.GetBaseLevel(TavoStrReader.ReadInt(fields[0], 0));
}

/// <summary>The steps in which the player learns to build ships. A player whose state names no step begins with the first.</summary>
public class DataMajorQuestGrowth : DataMajorQuest
{
    public const string stateMajorQuest = "MajorQuestGrowth";
    const string start = "1,0,0";

    public DataMajorQuestGrowth() => dtrl = new DtrlMajorQuestGrowth(this);

    public override string stateName => stateMajorQuest;
    protected override string place => $"{info.paramInt}";
    protected override InfoQuest Find(string[] fields) => InfoMajorQuestList.GetGrowth(TavoStrReader.ReadInt(fields[0], 0));

    public bool isOver => info != null && claimed && info.paramInt == InfoMajorQuestList.GetGrowthCount();

    public override bool LoadFromState()
    {
        try { Read(KzWorldData.states.GetStr(stateName).Split(',')); }
        catch (Exception) { return LoadStart(); }
        return info != null || LoadStart();
    }

    bool LoadStart()
    {
        try { Read(start.Split(',')); }
        catch (Exception error)
        {
            TavoLog.Error($"DataMajorQuestGrowth.LoadFromState{error.Message}", error.StackTrace);
            return false;
        }
        return true;
    }
}
