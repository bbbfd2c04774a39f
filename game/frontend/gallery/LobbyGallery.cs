using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>For whoever builds a page or a map: what the lobby has in store and uses nowhere yet, with made-up data.</summary>
[Order(-100)]
public class LobbyGallery : Component
{
    public KzWorldMapCamera mapCamera;
    public KzMapUnit[] mapUnits = [];
    public LobbyPageLabelBar labelBar;
    public AccountTypeIcon[] currencies = [];
    public SceneObject packs, partList, partGrid;

    bool areLabelsUp;

    protected override void Created()
    {
        Common.InitConfigNow();
        KzWorldData.Init();
        Common.InitScene(GameState.MainMenu, "");
        TavoAppTool.cfg.appConfig["ChHealthGameAdvice"] = "yes";
        KzWorldData.account.productPoint = 12_345;
        Man(mapUnits[0], KzMapUnitsData.Type.Player, Common.playerFaction, "Human_BattleShip");
        Man(mapUnits[1], KzMapUnitsData.Type.Mission, KzConst.alienFaction, "Alien_BattleShip");
    }

    static void Man(KzMapUnit place, KzMapUnitsData.Type type, int faction, string ship)
    {
        var owner = new PlayerData();
        owner.LoadDefaultComputer(1, faction);
        place.unit = UnitManager.CreateSimpleUnitNoReg(owner, ship, 1, 0, UnitHideFlag.ShowButNoBattle);
        place.unit.Object.SetParent(place.Object, keepPlace: false);
        place.textName.Content = TavoLocalization.GetCore("Unit", ship);
        place.Init(new KzMapUnitsData.MapUnit { type = type, faction = faction, unitName = ship });
    }

    protected override void Start()
    {
        mapCamera.SetCurrent(0);
        foreach (var (icon, type) in currencies.Zip(Enum.GetValues<AccountType>())) icon.Show(type);
        ListParts();
    }

    void ListParts()
    {
        var gun = XmlNode.Parse($"""<{LobbyLessons.firstGun} type="Weapon" quality="3" star="2" new=""/>""", nameof(LobbyGallery));
        UIUtils.CreateItemTextButton(partList, gun);
        UIUtils.CreatePartTextButton(partList, gun);
        UIUtils.CreatePartButton(partGrid, gun);
    }

    public void SwitchLabels()
    {
        areLabelsUp = !areLabelsUp;
        if (areLabelsUp)
        {
            LobbyPageLabelBarAnim.instance.Show(-1, 0);
            labelBar.Show([new("Fleet", null, () => ToDoTipsType.New), new("FleetUpgrade", null), new("Close", _ => SwitchLabels())], 0.3f, 0);
        }
        else
        {
            labelBar.Hide(0.3f, 0);
            LobbyPageLabelBarAnim.instance.Hide(-1, 0.3f);
        }
    }

    /// <summary>No shop sells a pack yet. A small one and a large one list their contents in different windows.</summary>
    public void SwitchPacks()
    {
        packs.IsOn = !packs.IsOn;
        foreach (var (row, things) in packs.OfChildren<KzShopItemGiftPanel>().Zip([4, 12]))
            if (row.shop == null) row.New(PackOf(things)).Init();
    }

    static Shop PackOf(int things)
    {
        InfoReward[] contents =
        [
            new() { clazz = RewardClazz.Account, name = "Money", amount = 5000 },
            new() { clazz = RewardClazz.Blueprint, name = "Human_Frigate", amount = 60 },
            .. InfoPlayerItem.itemDict.Keys.Select(item => new InfoReward { clazz = RewardClazz.PlayerItem, name = item, amount = 3 }),
        ];
        return new Shop(new InfoShopProduct
        {
            name = "Pack", icon = "BlueprintChest", quality = PartQuality.Epic3, isRecommend = true, rewardList = contents[..things],
            gameCost = AmountChange.Create(AmountClazz.Account, "Bill", 20 * things),
            infoPurchaseController = new() { name = nameof(PurchaseCommonReward) },
        });
    }

    public void Slide() => Tell("MessageBoxGalleryMoveShow");
    public void SlideSlowly() => Tell("MessageBoxGallerySliderInOut");
    public void TellStory() => TavoModalDialogManager.ShowWindow("MessageBoxStory").Get<KzMsgBoxStory>().Init("S0");

    static void Tell(string box) =>
        TavoModalDialogManager.ShowWindow(box).Get<TavoMessageBox>().ShowLabelWithText(TavoLocalization.GetUI("Gallery", "SlideTitle"))
            .ShowMsgWithText(TavoLocalization.GetUI("Gallery", "Slide")).ShowOK("OK");
}
