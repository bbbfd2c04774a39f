using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>VIP levels and contracts. Playing earns the points for both.</summary>
static class Vip
{
    public const int ContractDays = 30;

    internal record Claim(int VipLevel);

    // ---- what they grant ----

    /// <summary>
    /// What VIP level and contracts grant, as the game counts it: a level that was reached since the game last asked does not count
    /// yet.
    /// </summary>
    public static int Sum(Player player, PrivilegeType type) => ConfigPrivilege.GetPrivilegeInt(type, Held(player));
    public static bool Has(Player player, PrivilegeType type, int value) => ConfigPrivilege.GetPrivilegeBool(type, value, Held(player));
    public static bool Has(Player player, PrivilegeType type) => ConfigPrivilege.GetPrivilegeBool(type, Held(player));

    static DataTopUp Held(Player player) =>
        new() { vipLevel = player.TopUp.VipLevel, contract1 = player.TopUp.Contract1, contract2 = player.TopUp.Contract2 };

    // ---- points ----

    public static void AddPoints(Player player, int points, DateTime now)
    {
        if (points <= 0) return;
        var topUp = player.TopUp;
        topUp.TopUpPoint = Gains.Sum(topUp.TopUpPoint, points);
        if (CanSign(topUp.Contract1EndTS, now))
            (topUp.Contract1Point, topUp.Contract1EndTS) =
                Sign(topUp.Contract1Point + points, ConfigTopUp._.Contract1PointRequire, topUp.Contract1EndTS, now);
        if (CanSign(topUp.Contract2EndTS, now))
            (topUp.Contract2Point, topUp.Contract2EndTS) =
                Sign(topUp.Contract2Point + points, ConfigTopUp._.Contract2PointRequire, topUp.Contract2EndTS, now);
    }

    // A contract can be signed again some days before it ends.
    static bool CanSign(Moment end, DateTime now) => !end.IsAfter(now.AddDays(ConfigTopUp._.ContractExtensionAdvanceDay));

    static (int Points, Moment End) Sign(int points, int price, Moment end, DateTime now) =>
        points < price ? (points, end) : (0, (end.IsAfter(now) ? end.Time!.Value : now).AddDays(ContractDays));

    // ---- what the game asks ----

    [Event("topUp.pull", IsAutomatic = true)]
    static void Pull(Request request)
    {
        Refresh(request.Player, request.Now);
        request.Answer("topUp", request.Player.TopUp);
    }

    /// <summary>Works out level and contracts anew; from then on the game counts with them.</summary>
    public static void Refresh(Player player, DateTime now)
    {
        ContractEnds.PutRight(player, now);
        var topUp = player.TopUp;
        topUp.VipLevel = ConfigTopUp._.VipLevelRequire.TakeWhile(points => topUp.TopUpPoint >= points).Count();
        topUp.Contract1 = topUp.Contract1EndTS.IsAfter(now);
        topUp.Contract1CanSign = CanSign(topUp.Contract1EndTS, now);
        topUp.Contract2 = topUp.Contract2EndTS.IsAfter(now);
        topUp.Contract2CanSign = CanSign(topUp.Contract2EndTS, now);
    }

    [Event("topUp.vipLevelRewardClaim", MayWait = true)]
    static void ClaimLevelReward(Request request)
    {
        var topUp = request.Player.TopUp;
        var level = request.Read<Claim>("vipLevelRewardClaim").VipLevel;
        if (level < 1 || level > topUp.VipLevel || level >= topUp.VipLevelRewardClaim.Count) throw new Refusal($"VIP level {level} is not reached.");
        if (topUp.VipLevelRewardClaim[level]) return;
        topUp.VipLevelRewardClaim[level] = true;
        Mails.Send(request.Server, request.PlayerId, "VipLevel", ConfigPrivilege.GetVipReward(level), level);
    }
}
