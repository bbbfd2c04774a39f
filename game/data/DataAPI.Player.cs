namespace Lampwarden.Game;

// The player himself: level, fuel, currencies, named states, what he has seen, where he ranks.
public static partial class DataAPI
{
    // ---- level ----

    public static TavoRequest PlayerBase_ExpAdd(int expAdd) => Change("playerBase.expAdd", body => KzWorldData.playerBase.AS_ExpAdd(expAdd, body), How.RefusalIsFine);
    public static TavoRequest PlayerBase_LevelUp(int levelAdd, int exp) => Tell("playerBase.levelUp", body => KzWorldData.playerBase.AS_LevelUp(levelAdd, exp, body));

    public static TavoRequest ServerState_Get() => Tell("serverState.get");

    // ---- stories, VIP levels, ranks ----

    public static TavoRequest UserState_DialogAdd(string name) => Tell("userState.dialogAdd", body => KzWorldData.userState.AS_DialogAdd(name, body));
    public static TavoRequest UserState_TutorialAdd(string name) => Change("userState.tutorialAdd", body => KzWorldData.userState.AS_TutorialAdd(name, body), How.RefusalIsFine);

    public static TavoRequest TopUp_VipLevelRewardClaim(int vipLevel) =>
        Change("topUp.vipLevelRewardClaim", body => KzWorldData.topUp.AS_VipLevelRewardClaim(vipLevel, body), How.AtOnce | How.RefusalIsRequest);

    public static TavoRequest UserRank_GetCruise() => Tell("userRank.getCruise");
    public static TavoRequest UserRank_GetEndless() => Tell("userRank.getEndless");
    public static TavoRequest UserRank_GetCruiseFleet() => Tell("userRank.getCruiseFleet");
    public static TavoRequest UserRank_GetP5v5Fleet() => Tell("userRank.getP5v5Fleet");
    public static TavoRequest UserRank_GetRankList(RankType rankType) => Tell("userRank.getRankList", body => body.Add("rankType", rankType.ToString()), How.MayFail);
}
