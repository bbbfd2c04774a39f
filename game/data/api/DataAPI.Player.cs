using Lampwarden.Framework;

namespace Lampwarden.Game;

// The player: level, fuel, currencies, named states, talents, what they have seen.
public static partial class DataAPI
{
    // ---- level ----

    public static TavoRequest PlayerBase_ExpAdd(int expAdd) =>
        Change("playerBase.expAdd", body => KzWorldData.playerBase.AS_ExpAdd(expAdd, body), How.RefusalIsFine);

    public static TavoRequest PlayerBase_LevelUp(int levelAdd, int exp) => Tell("playerBase.levelUp", body =>
    {
        KzWorldData.playerBase.AS_LevelUp(levelAdd, exp, body);
        KzWorldData.talentTech.Check(KzWorldData.playerBase);    // each level brings a point
    });

    // ---- fuel ----

    public static TavoRequest PlayerInfo_FuelCost(int fuelCost) =>
        Change("playerInfo.fuelCost", body => KzWorldData.playerInfo.AS_FuelCost(fuelCost, body), How.RefusalIsRequest);

    public static TavoRequest PlayerInfo_FuelAdd(int fuelAdd, PlayerItemChange itemCost) =>
        Change("playerInfo.fuelAdd", body => KzWorldData.items.AS_Cost(itemCost, body) && KzWorldData.playerInfo.AS_FuelAdd(fuelAdd, body));

    /// <param name="fuelCost">What has come back.</param>
    public static TavoRequest PlayerInfo_FuelRefresh(int fuelCost, DateTime fuelRefreshTime) =>
        Change("playerInfo.fuelRefresh", body => KzWorldData.playerInfo.AS_FuelRefresh(fuelCost, fuelRefreshTime, body));

    // ---- money and its tokens ----

    public static TavoRequest Account_MoneyToToken(AccountChange accuntCost, PlayerItemChange itemAdd) =>
        Change("account.moneyToToken", body => KzWorldData.account.AS_Cost(accuntCost, body) && KzWorldData.items.AS_Add(itemAdd, body));

    public static TavoRequest Account_TokenToMoney(AccountChange accuntAdd, PlayerItemChange itemCost) => Change("account.tokenToMoney", body =>
    {
        if (!KzWorldData.items.AS_Cost(itemCost, body)) return false;
        KzWorldData.account.AS_Add(accuntAdd, body);
        return true;
    });

    // ---- named states ----

    public static TavoRequest PlayerStates_SetStrOne(string stateName, string valueStr) =>
        Change("playerStates.setStrOne", body => KzWorldData.states.AS_SetStrOne(stateName, valueStr, body), How.RefusalIsRequest);

    public static TavoRequest PlayerStates_SetIntOne(string stateName, int valueInt) =>
        Change("playerStates.setIntOne", body => KzWorldData.states.AS_SetIntOne(stateName, valueInt, body), How.RefusalIsRequest);

    public static TavoRequest PlayerStates_SetValueOne(string stateName, string valueStr, int valueInt) =>
        Change("playerStates.setValueOne", body => KzWorldData.states.AS_SetValueOne(stateName, valueStr, valueInt, body), How.RefusalIsRequest);

    public static TavoRequest PlayerStates_SetValueOne(PlayerStateValueSet set) =>
        Change("playerStates.setValueOne", body => KzWorldData.states.AS_SetValueOne(set, body), How.RefusalIsRequest);
    public static TavoRequest PlayerStates_SetValue(PlayerStateValueSet set) =>
        Change("playerStates.setValue", body => KzWorldData.states.AS_SetValue(set, body), How.RefusalIsRequest);
    public static TavoRequest PlayerStates_SetValue(List<PlayerStateValueSet> setList) =>
        Change("playerStates.setValue", body => KzWorldData.states.AS_SetValue(setList, body), How.RefusalIsRequest);

    // ---- what grows ----

    public static TavoRequest TalentTech_Push() =>
        Arrange("talentTech.push", KzWorldData.talentTech.DP_Save, KzWorldData.talentTech.DP_Dirty);

    public static TavoRequest TalentTech_Reset(IAmountChange amount) => Change("talentTech.reset", body =>
    {
        if (!amount.AS_Cost(body)) return false;
        KzWorldData.talentTech.AS_Reset(body);
        return true;
    }, How.RefusalIsRequest);

    /// <summary>Collects what the settlements have earned.</summary>
    public static TavoRequest Settlement_Collect(AccountChange add, bool isDouble) => Tell("settlement.collect", body =>
    {
        KzWorldData.account.AS_Add(add, body);
        body.Add("isDouble", isDouble);
    });

    public static TavoRequest DataSlot_Set(DataSaveSlot dataSlot, Json d, string check) =>
        Tell("dataSlots.set", body => KzWorldData.saveSlots.AS_Set(dataSlot, d, check, body));

    // ---- stories and VIP levels ----

    public static TavoRequest UserState_DialogAdd(string name) => Tell("userState.dialogAdd", body => KzWorldData.userState.AS_DialogAdd(name, body));

    /// <summary>A lesson also ends when a lost connection ends its battle. Then it is not noted, and comes once more.</summary>
    public static TavoRequest UserState_TutorialAdd(string name) => GameClient.isLoginError ? new TavoRequestError()
        : Change("userState.tutorialAdd", body => KzWorldData.userState.AS_TutorialAdd(name, body), How.RefusalIsFine);

    public static TavoRequest TopUp_VipLevelRewardClaim(int vipLevel) =>
        Change("topUp.vipLevelRewardClaim", body => KzWorldData.topUp.AS_VipLevelRewardClaim(vipLevel, body), How.AtOnce | How.RefusalIsRequest);

    /// <summary>Asks for the mail with the gift for a level that a new player has reached.</summary>
    public static TavoRequest NewUserMailGift_Require(DtrlPlayerStateNewMailGift dtrl) => Tell("newUserMailGift.require", dtrl.AS_SetState);
}
