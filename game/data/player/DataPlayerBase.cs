using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's level and the way to the next one.</summary>
public class DataPlayerBase : IPulledData
{
    /// <summary>What the player's base looks like in a battle.</summary>
    public string name = "Human_Base";
    public int star;

    public int level { get; set; } = 1;
    public int exp { get; set; }
    public int talentTechPoint { get; set; }
    public string nickName;
    public bool init;

    public int totalTalentTechPoint => talentTechPoint + level;

    /// <summary>The experience that leads from a level to the next.</summary>
    public static int Requirement(int level) => ConfigCommon._.PlayerBaseLevelExpRequire.GetInt(level, 0);
    static int NextRequirement => Requirement(KzWorldData.playerBase.level);

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data) => KzWorldData.Fill(data, "playerBase", "DataPlayerBase.FillData", section =>
    {
        level = section["level"].Int;
        exp = section["exp"].Int;
        talentTechPoint = TavoJSONObjectReader.ReadInt(section, "talentTechPoint", 0);
        nickName = TavoJSONObjectReader.ReadStr(section, "nickName", "");
        init = true;
    });

    public void CheckData(ITavoRequest request) => KzWorldData.Fill(request, "playerBase", "DataPlayerBase.CheckData", section =>
    {
        var levelCheck = section["level"].Int;
        if (levelCheck != level)
            GameClient.SetClientDataLogicError(
                $"DataPlayerBase.CheckData: check fail, levelCheck={levelCheck}&&level={level}&&rsp={request.dataRsp}");
    });

    public bool AS_ExpAdd(int expAdd, Json reqData)
    {
        if (expAdd <= 0 || level >= ConfigCommon._.PlayerBaseMaxLevel) return false;
        reqData["playerBaseExpAdd"] = new Json { { "oldExp", exp }, { "expAdd", expAdd } };
        exp = Gains.Sum(exp, expAdd);
        return true;
    }

    public bool AS_LevelUp(int levelAdd, int newExp, Json reqData)
    {
        if (levelAdd <= 0) return true;
        reqData["playerBaseLevelUp"] = new Json { { "oldExp", exp }, { "oldLevel", level }, { "levelAdd", levelAdd }, { "exp", newExp } };
        level += levelAdd;
        exp = newExp;
        return true;
    }

    /// <summary>Turns experience into levels, several at once if it suffices. Each takes what the level before it asks for.</summary>
    public bool CheckLevelUp()
    {
        var (reached, left) = Rise(level, exp);
        if (reached == level) return false;
        DataAPI.PlayerBase_LevelUp(reached - level, left);
        return true;
    }

    public static (int Level, int Exp) Rise(int level, int exp)
    {
        while (level < ConfigCommon._.PlayerBaseMaxLevel && exp >= Requirement(level)) exp -= Requirement(level++);
        return (level, exp);
    }

    // ---- for the panels ----

    public int GetLevelUpExpRequire() => NextRequirement;
    public string GetLevelUpExpRequireText() => Short(NextRequirement);
    public float GetExpLevelUpRate() => Math.Min(1, (float)exp / NextRequirement);
    public string GetExpLevelUpText() => $"{Short(exp)}/{Short(NextRequirement)}";

    static string Short(int amount) => new TavoAmount(amount).Abbreviate().ToString();
}
