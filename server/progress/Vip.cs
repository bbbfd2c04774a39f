using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>VIP levels and contracts, and what they grant.</summary>
static class Vip
{
    public static int Sum(Player player, PrivilegeType type) => ConfigPrivilege.GetPrivilegeInt(type, Standing(player));

    static DataTopUp Standing(Player player) => new() { vipLevel = player.TopUp.VipLevel, contract1 = player.TopUp.Contract1, contract2 = player.TopUp.Contract2 };

    [Event("topUp.pull", IsAutomatic = true)]
    static void Pull(Request request)
    {
        Refresh(request.Player.TopUp, request.Now);
        request.Answer("topUp", request.Player.TopUp);
    }

    /// <summary>The level that the points are worth, and contracts that have run out.</summary>
    static void Refresh(TopUp topUp, DateTime now)
    {
        topUp.VipLevel = ConfigTopUp._.VipLevelRequire.TakeWhile(points => topUp.TopUpPoint >= points).Count();
        (topUp.Contract1, topUp.Contract1CanSign) = Refresh(topUp.Contract1, topUp.Contract1EndTS, now);
        (topUp.Contract2, topUp.Contract2CanSign) = Refresh(topUp.Contract2, topUp.Contract2EndTS, now);
    }

    static (bool IsActive, bool CanSign) Refresh(bool isActive, Moment end, DateTime now) =>
        !isActive || !end.IsAfter(now) ? (false, true) : (true, !end.IsAfter(now.AddDays(ConfigTopUp._.ContractExtensionAdvanceDay)));
}
