using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Luck = Lampwarden.Game.DtrlPlayerStateGoodLuckOpenChest;

namespace Lampwarden.Game;

/// <summary>
/// The window in which every chest is opened. The caller lets it draw the prize, sends that to the server, and has it shown:
/// <code>
/// var chest = KzChestPanel.Open();
/// var prize = chest.InitPirateSpin(cLevel, shown, out var luck);
/// chest.ShowSpin(shown, DataAPI.Mission_DoubleReward(…));
/// </code>
/// The prize appears only when the server has accepted it; otherwise the window closes with a message.
/// </summary>
public class KzChestPanel : Component
{
    public const int spinItemCount = 21, draw10showItemCount = 10;

    /// <summary>Stands among the player's lessons once a free chest has been opened.</summary>
    public const string freeChestMark = TutorialStateName.VedioChestReward;

    public KzChestSingleSpin panelSingleSpin;
    public KzChestDraw10 panelDraw10;
    public TavoModalDialogBlockExit blockExit;
    public Text textTitle;
    public SceneObject closeTips;

    // The mark of a draw that happens once in a player's life. It is set by that draw, and recorded when its prize is safe.
    string firstTimeMark;

    static ConfigChest chests => ConfigChest._;

    /// <param name="title">What the chest is called, if it has a name.</param>
    public static KzChestPanel Open(string title = null)
    {
        var chest = TavoModalDialogManager.ShowWindow("MessageBoxChest").Get<KzChestPanel>();
        if (title != null) chest.textTitle.Content = title;
        return chest;
    }

    protected override void Enabled()
    {
        KzUIUtils.ClosePopup();
        textTitle.Content = TavoLocalization.GetUI("Chest", "Title");
        firstTimeMark = null;
    }

    protected override void Disabled() => BalancePanel.isHeld = false;

    // ---- presents for the first time; null when none is due ----

    public IReward InitMissionSpecial(List<IReward> showList, int missionId)
    {
        var mark = TutorialStateName.MissionSpecialRewardPrefix + missionId;
        if (KzWorldData.userState.HasTutorial(mark, false) || PresentOf(missionId) is not { } present) return null;
        firstTimeMark = mark;
        return Spin(chests.MissionDoubleRewardFirst, showList, present);
    }

    static IReward PresentOf(int missionId) => missionId switch
    {
        1 => new RewardPart().Init_Special(ConstTutorial.mission1Part, 0),
        2 => new RewardPart().Init_Random(PartQuality.Superior1, ConstTutorial.mission2Part, ConfigCLevel.GetRandom_Shop(), PartRType._Error, 0)
            .CreateData(),
        3 => new RewardBlueprint(ConstTutorial.mission3Blueprint, 100, PartQuality.Epic3),
        5 => new RewardBlueprint(ConstTutorial.mission5Blueprint, 100, PartQuality.Epic3),
        _ => null,
    };

    public IReward InitTutorial(List<IReward> showList, int missionId) =>
        missionId == 1
            ? Spin(chests.MissionDoubleRewardSpecial, showList, new RewardPart().Init_Special(ConstTutorial.tutorial1HeavyWeaponName, 0))
            : null;

    public IReward InitFreeSpecial(List<IReward> showList)
    {
        if (KzWorldData.userState.HasTutorial(freeChestMark, true)) return null;
        firstTimeMark = freeChestMark;
        return Spin(chests.Free, showList, new RewardPart().Init_Random(ConstTutorial.vedioChest1PartQuality, "",
            ConstTutorial.vedioChest1PartCLevel, ConstTutorial.vedioChest1PartRType, 0).CreateData());
    }

    // ---- the shop's chests ----

    public IReward InitFreeSpin(List<IReward> showList, out Luck dtrl)
    {
        // Until the mark stands, the shop always has a free chest, even for a player who has left the lessons without one.
        if (!KzWorldData.userState.HasTutorial(freeChestMark, false)) firstTimeMark = freeChestMark;
        dtrl = new Luck(Luck.stateName_GoodLuckOpenFreeVedioChest, chests.GoodLuckOpenFreeVedioChest);
        return GetLucky(chests.Free, ConfigCLevel.GetRandom_ShopFreeVideoChest(), showList, chests.GoodLuck, dtrl);
    }

    public IReward InitShopPartSpin(List<IReward> showList, bool bill, out Luck dtrl) =>
        GetLucky(PartList(bill), ConfigCLevel.GetRandom_Shop(), showList, chests.GoodLuck, dtrl = PartLuck(bill));

    public IReward InitShopBlueprintSpin(List<IReward> showList, bool bill, out Luck dtrl) =>
        GetLucky(BlueprintList(bill), ConfigCLevel.GetRandom_Shop(), showList, chests.GoodLuckBlueprint, dtrl = BlueprintLuck(bill));

    public IReward InitShopEpicPartSpin(List<IReward> showList) => GetSingle(chests.ShopEpicPart, ConfigCLevel.GetRandom_Shop(), showList);
    public IReward InitShopEpicBlueprintSpin(List<IReward> showList) => GetSingle(chests.ShopEpicBlueprint, ConfigCLevel.GetRandom_Shop(), showList);

    public List<IReward> InitShopPartOpen10(List<IReward> showList, bool bill, out Luck dtrl) =>
        Get10(PartList(bill), showList, chests.GoodLuck, dtrl = PartLuck(bill));

    public List<IReward> InitShopBlueprintOpen10(List<IReward> showList, bool bill, out Luck dtrl) =>
        Get10(BlueprintList(bill), showList, chests.GoodLuckBlueprint, dtrl = BlueprintLuck(bill));

    static ConfigChest.Item[] PartList(bool bill) => bill ? chests.ShopBillPart : chests.ShopPart;
    static ConfigChest.Item[] BlueprintList(bool bill) => bill ? chests.ShopBillBlueprint : chests.ShopBlueprint;

    static Luck PartLuck(bool bill) => bill
        ? new Luck(Luck.stateName_GoodLuckOpenPartChestBill, chests.GoodLuckOpenPartChestBill)
        : new Luck(Luck.stateName_GoodLuckOpenPartChest, chests.GoodLuckOpenPartChest);

    static Luck BlueprintLuck(bool bill) => bill
        ? new Luck(Luck.stateName_GoodLuckOpenBlueprintChestBill, chests.GoodLuckOpenBlueprintChestBill)
        : new Luck(Luck.stateName_GoodLuckOpenBlueprintChest, chests.GoodLuckOpenBlueprintChest);

    // ---- on top of a victory; where luck plays no part there is no counter ----

    public IReward InitMissionDoubleRewardSpin(int cLevel, List<IReward> showList, bool first, out Luck dtrl) => first
        ? LuckyVictory(chests.MissionDoubleRewardFirst, cLevel, showList, out dtrl)
        : PlainVictory(chests.MissionDoubleReward, cLevel, showList, out dtrl);

    public IReward InitEndlessSpin(int cLevel, List<IReward> showList, out Luck dtrl) => LuckyVictory(chests.Endless, cLevel, showList, out dtrl);
    public IReward InitPirateSpin(int cLevel, List<IReward> showList, out Luck dtrl) => PlainVictory(chests.Pirate, cLevel, showList, out dtrl);

    public IReward InitMissionCruiseBoss_Endless(List<IReward> showList, int cLevel, out Luck dtrl) =>
        LuckyVictory(chests.Endless, cLevel, showList, out dtrl);

    public IReward InitMissionCruiseNormal_DoubleReward(List<IReward> showList, int cLevel, out Luck dtrl) =>
        LuckyVictory(chests.MissionDoubleReward, cLevel, showList, out dtrl);

    public IReward InitMissionCruiseGuerrilla(List<IReward> showList, int cLevel, out Luck dtrl) =>
        PlainVictory(chests.CruiseGuerrilla, cLevel, showList, out dtrl);

    public IReward InitMissionCruisePVP_DoubleRewardSpecial(List<IReward> showList, int cLevel, out Luck dtrl) =>
        PlainVictory(chests.MissionDoubleRewardSpecial, cLevel, showList, out dtrl);

    IReward LuckyVictory(ConfigChest.Item[] list, int cLevel, List<IReward> showList, out Luck dtrl)
    {
        dtrl = new Luck(Luck.stateName_GoodLuckOpenDoubleRewardChest, chests.GoodLuckOpenDoubleRewardChest);
        return GetLucky(list, cLevel, showList, chests.GoodLuck, dtrl);
    }

    IReward PlainVictory(ConfigChest.Item[] list, int cLevel, List<IReward> showList, out Luck dtrl)
    {
        dtrl = null;
        return GetSingle(list, cLevel, showList);
    }

    // ---- from any list ----

    public IReward GetSingle(ConfigChest.Item[] list, int cLevel, List<IReward> showList) => GetSingleSpecial(list, cLevel, showList, list);

    public IReward GetSingleSpecial(ConfigChest.Item[] list, int cLevel, List<IReward> showList, ConfigChest.Item[] prizeList) =>
        Spin(list, showList, ChestDraws.One(prizeList, cLevel));

    IReward GetLucky(ConfigChest.Item[] list, int cLevel, List<IReward> showList, ConfigChest.Item[] luckyList, Luck luck) =>
        Spin(list, showList, ChestDraws.WithLuck(luck, () => ChestDraws.One(luckyList, cLevel), () => ChestDraws.One(list, cLevel)));

    IReward Spin(ConfigChest.Item[] list, List<IReward> showList, IReward prize)
    {
        Prepare(isTenfold: false);
        showList.Clear();
        showList.Add(prize);
        ChestDraws.AddDecoys(list, showList, spinItemCount);
        return prize;
    }

    public List<IReward> Get10(ConfigChest.Item[] list, List<IReward> showList) => Get10Special(list, showList, []);

    public List<IReward> Get10(ConfigChest.Item[] list, List<IReward> showList, ConfigChest.Item[] luckyList, Luck luck)
    {
        var drawPlain = ChestDraws.OfTen(list);
        var drawLucky = ChestDraws.OfTen(luckyList);
        return FillTen(list, showList, [], () => ChestDraws.WithLuck(luck, drawLucky, drawPlain));
    }

    public List<IReward> Get10Special(ConfigChest.Item[] list, List<IReward> showList, IEnumerable<IReward> given) =>
        FillTen(list, showList, [.. given], ChestDraws.OfTen(list));

    List<IReward> FillTen(ConfigChest.Item[] list, List<IReward> showList, List<IReward> prizes, Func<IReward> draw)
    {
        Prepare(isTenfold: true);
        while (prizes.Count < draw10showItemCount) prizes.Add(draw());
        showList.Clear();
        ChestDraws.AddDecoys(list, showList, draw10showItemCount);
        return prizes;
    }

    // ---- showing ----

    void Prepare(bool isTenfold)
    {
        panelSingleSpin.Object.IsOn = !isTenfold;
        panelDraw10.Object.IsOn = isTenfold;
        AllowClosing(false);
    }

    public void ShowSpin(List<IReward> showList, TavoRequest request)
    {
        if (Follow(request)) panelSingleSpin.Spin(showList, 0, request, OnChestOpend);
    }

    public void ShowDraw10(List<IReward> results, List<IReward> showList, TavoRequest request)
    {
        if (Follow(request)) panelDraw10.Draw10(results, showList, request, OnChestOpend);
    }

    bool Follow(TavoRequest request)
    {
        if (Answers.HasFailed(request))
        {
            GiveUp(request);
            return false;
        }
        if (firstTimeMark is { } mark) request.AddRspSucc(_ => DataAPI.UserState_TutorialAdd(mark));
        Run(Watch());
        return true;

        IEnumerator Watch()
        {
            yield return Answers.Await(request);
            if (!request.isRspOK) GiveUp(request);
        }
    }

    void GiveUp(TavoRequest request)
    {
        Get<TavoModalDialog>().ExitIncludeAbove();
        Answers.TellFailure(request);
    }

    public void OnChestOpend() => AllowClosing(true);

    void AllowClosing(bool isAllowed)
    {
        blockExit.On = isAllowed;
        closeTips.IsOn = isAllowed;
        BalancePanel.isHeld = !isAllowed;
    }
}
