using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How far the player has come in the breakthroughs.</summary>
public class DataMissionSimplePass : IPulledData
{
    public const string dataTarget = "missionSimplePass";

    public int levelPass;
    public bool init;

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataMissionSimplePass.FillDataFromRsp", section =>
    {
        levelPass = section["levelPass"].Int;
        init = true;
    });

    public bool AS_Set(int id, Json reqData)
    {
        if (id == 0) return false;
        if (levelPass >= id) return true;
        reqData["missionSimplePassSet"] = new Json { { "levelPass", id }, { "oldLevelPass", levelPass } };
        levelPass = id;
        return true;
    }

    public bool IsOpen(int id) => id <= levelPass;
    public bool GetNextMission(ref int missionId) => DataMissionPass.Next(ref missionId, KzMissionSimpleDefine.misssionLength);
}
