using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's VIP level and two contracts, and which level rewards have been taken.</summary>
public class DataTopUp : IPulledData
{
    public const string dataTarget = "topUp";

    public int vipLevel, topUpPoint;
    public bool contract1, contract2, contract1CanSign, contract2CanSign;
    public DateTime contract1End, contract2End;
    public int contract1Point, contract2Point;

    /// <summary>Whether the reward of each VIP level is taken. For a level that the server does not name it counts as taken.</summary>
    public bool[] vipLevelRewardClaim = [];
    public bool init;

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, "DataTopUp.FillDataFromRsp", section =>
    {
        vipLevel = section["vipLevel"].Int;
        topUpPoint = section["topUpPoint"].Int;
        contract1 = section["contract1"].Flag;
        contract2 = section["contract2"].Flag;
        contract1CanSign = section["contract1CanSign"].Flag;
        contract2CanSign = section["contract2CanSign"].Flag;
        contract1Point = section["contract1Point"].Int;
        contract2Point = section["contract2Point"].Int;
        contract1End = TavoDateTime.TimestampToDateTime(section["contract1EndTS"].Text);
        contract2End = TavoDateTime.TimestampToDateTime(section["contract2EndTS"].Text);
        var claimed = section["vipLevelRewardClaim"];
        vipLevelRewardClaim = new bool[Math.Max(claimed.Count, ConfigPrivilege._.VipLevelMaxLevel)];
        Array.Fill(vipLevelRewardClaim, true);
        for (var i = 0; i < claimed.Count; i++) vipLevelRewardClaim[i] = claimed[i].Flag;
        init = true;
    });

    public TavoRequest Pull() => GameClient.ANRequestManager.Add("topUp.pull", GameClient.GenReqJson(), FillData, null);

    public bool AS_VipLevelRewardClaim(int vipLevel, Json req)
    {
        if (vipLevel < 1 || vipLevel > vipLevelRewardClaim.Length - 1)
        {
            TavoLog.Error("DataTopUp.AS_VipLevelRewardClaim: vipLevel < 1 || vipLevel > vipLevelRewardClaim.Length - 1");
            return false;
        }
        if (vipLevelRewardClaim[vipLevel])
        {
            TavoLog.Error("DataTopUp.AS_VipLevelRewardClaim: vipLevelRewardClaim[vipLevel] == true");
            return false;
        }
        req.Add("vipLevelRewardClaim", new Json { { "vipLevel", vipLevel } });
        return vipLevelRewardClaim[vipLevel] = true;
    }

    public void Refresh()
    {
        if (!TavoNetworkTime.isStateOK) return;
        Refresh(ref contract1, ref contract1CanSign, contract1End);
        Refresh(ref contract2, ref contract2CanSign, contract2End);
    }

    // Ends a contract when its time is over. It can be signed again some days before it ends.
    static void Refresh(ref bool contract, ref bool canSign, DateTime end)
    {
        if (!contract) return;
        var now = TavoNetworkTime.time;
        if (TavoDateTime.IsNoInitTime(end) || now > end) contract = false;
        if (TavoDateTime.IsNoInitTime(end) || now > end.AddDays(-ConfigTopUp._.ContractExtensionAdvanceDay)) canSign = true;
    }
}
