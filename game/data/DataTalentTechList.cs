using Lampwarden.Framework;

namespace Lampwarden.Game;

public class DataTalentTech
{
    public KzTalentTechType type;

    /// <summary>0 while it is not learned.</summary>
    public int level;
}

/// <summary>How far a player has learned each talent. All levels travel as one text, a digit for each in the order of the tables.</summary>
public class DataTalentTechList : IPulledData
{
    public const string dataTarget = "talentTech";

    public readonly List<DataTalentTech> techs = [];
    public int techPointLeft;
    public bool init;
    public bool dirty { get; private set; }

    string levels => string.Concat(techs.Select(tech => Math.Min(tech.level, 9)));

    // ---- filling and sending ----

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data) => KzWorldData.Fill(data, dataTarget, "DataTalentTechList.FillData", section =>
    {
        techs.Clear();
        techs.AddRange(KzTalentTechDefine.inst.techs.Select(tech => new DataTalentTech { type = tech.type }));
        dirty = false;
        for (var place = 0; place < section.Text.Length; place++) techs[place].level = int.Parse(section.Text.AsSpan(place, 1));
        init = true;
    });

    public void CheckData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataTalentTechList.CheckData", section =>
    {
        var local = levels;
        var check = section.Text;
        var common = Math.Min(local.Length, check.Length);
        if (local[..common] != check[..common])
            GameClient.SetClientDataLogicError($"DataTalentTechList.CheckData: check fail:[check]: {check}\n[local]: {local}");
    });

    public void DP_Save(Json reqData)
    {
        reqData[dataTarget] = levels;
        dirty = false;
    }

    public void DP_Dirty() => dirty = true;

    public void LazyPush()
    {
        if (dirty && init) DataAPI.TalentTech_Push();
    }

    // ---- learning ----

    public void Check(DataPlayerBase playerBase) => techPointLeft = playerBase.totalTalentTechPoint - GetTechPointUsed();
    public int GetTechPointUsed() => techs.Sum(tech => tech.level);

    DataTalentTech Find(KzTalentTechType techType) => techs.Find(tech => tech.type == techType);
    public int GetTech(KzTalentTechType techType) => Find(techType)?.level ?? 0;

    public void LevelUpTech(KzTalentTechType techType)
    {
        dirty = true;
        if (Find(techType) is not { } tech) return;
        tech.level++;
        techPointLeft--;
    }

    public void AS_Reset(Json reqData)
    {
        foreach (var tech in techs) tech.level = 0;
        techPointLeft = KzWorldData.playerBase.totalTalentTechPoint;
        DP_Save(reqData);
    }

    /// <summary>Whether enough of the talents before this one are learned.</summary>
    public bool IsTechEnable(KzTalentTechType techType)
    {
        const string branch = "Classify";
        var info = KzTalentTechDefine.Get(techType);
        if (info.front == "") return true;
        if (info.front == branch + "All") return GetTechPointUsed() >= info.frontParam;
        if (info.front.StartsWith(branch))
            return (Read<KzTalentTechClassify>(info.front[branch.Length..]) is { } classify ? PointsIn(classify) : 0) >= info.frontParam;
        return Read<KzTalentTechType>(info.front) is { } needed && GetTech(needed) >= info.frontParam;
    }

    int PointsIn(KzTalentTechClassify classify) =>
        techs.Where(tech => KzTalentTechDefine.Get(tech.type).classify == classify).Sum(tech => tech.level);

    static T? Read<T>(string name) where T : struct, Enum
    {
        try { return Enum.Parse<T>(name); }
        catch (ArgumentException error)
        {
            TavoLog.Error("DataTalentTech: invaild data: " + error.Message);
            return null;
        }
    }

    public void SetGlobal(PlayerGlobalChars chars)
    {
        foreach (var tech in techs)
            if (tech.level >= 1) KzTalentTechDefine.RunTechCharFunc(tech.type, tech.level, chars);
    }
}
