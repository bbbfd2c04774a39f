using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The row of a quest. While it is open, "Go" leads to where it is done.</summary>
public class QuestInfoPanel : QuestPanel
{
    public Button buttonGo;
    public SceneObject completeMark;
    public RewardGridListPanel panelRewardGridList;

    IQuestListPanel listPanel;

    protected override Color finishColor => Palette.Green;

    protected override void Created()
    {
        base.Created();
        buttonGo.Click += OnClickGo;
    }

    public void Show(DataQuestBase quest, IQuestListPanel listPanel)
    {
        this.quest = quest;
        this.listPanel = listPanel;
        textDesc.Content = quest.info.GetDesc(listPanel.category.ToString());
        panelRewardGridList.Show(RewardsOf(quest.info));
        buttonClaim.UpdateState();
        Frame();
    }

    protected override void Frame()
    {
        if (quest == null) return;
        ShowProgress(quest.progress, quest.info.count);
        completeMark.IsOn = buttonClaim.Object.IsOn = quest.isComplete;
        buttonGo.Object.IsOn = !quest.isComplete && LeadsSomewhere(quest.info.quest);
    }

    protected override void OnClaimed() => listPanel.Refresh();

    // ---- where it is done ----

    enum Place { Nowhere, Mission, Pirates, Endless, Cruise, World, Shop, Items, Drivers }

    static Place PlaceOf(QuestType type) => type switch
    {
        QuestType.MissionFirstPass or QuestType.Mission3Star or QuestType.MissionBattleWin or QuestType.MissionBattleLoot => Place.Mission,
        QuestType.PirateBattleWin => Place.Pirates,
        QuestType.EndlessBattleWin => Place.Endless,
        QuestType.CruiseBossWin or QuestType.CruiseNormalWin or QuestType.CruiseGuerrillaWin or QuestType.CruisePVPWin => Place.Cruise,
        QuestType.AnyBattleLoot or QuestType.AnyMissionBattleWin or QuestType.AnyBattleWin or QuestType.FuelUse => Place.World,
        QuestType.ShopPurchase or QuestType.AccountUse => Place.Shop,
        QuestType.PlayerItemUse or QuestType.PlayerItemGet => Place.Items,
        QuestType.DriverCreate => Place.Drivers,
        _ => Place.Nowhere,
    };

    internal static bool LeadsSomewhere(QuestType type) => PlaceOf(type) != Place.Nowhere;

    static int OpeningLevel(Place place) => place switch
    {
        Place.Pirates => ConfigMisc._.PirateModeOpenLevelCondition,
        Place.Endless => ConfigMisc._.EndlessModeOpenLevelCondition,
        Place.Cruise => ConfigMisc._.CruiseModeOpenLevelCondition,
        _ => 0,
    };

    /// <summary>Whether the quest's mode is open to the player; if not, the row says at which level it opens.</summary>
    public bool CheckOpen() => KzUIUtils.CheckLevel(this, OpeningLevel(PlaceOf(quest.info.quest)));

    void OnClickGo()
    {
        var info = quest.info;
        var place = PlaceOf(quest.info.quest);
        var isMissionLocked = place == Place.Mission && !KzWorldData.missionPass.IsOpen(info.missionId, info.diffcult);
        if (KzWorldData.playerBase.level < OpeningLevel(place)) Refuse(KzUIUtils.Msg("QuestTargetIsLocked2", OpeningLevel(place)));
        else if (isMissionLocked) Refuse(KzUIUtils.Msg("QuestTargetIsLocked"));
        else
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
            GoTo(place, info);
        }
    }

    void Refuse(string why)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        KzUIUtils.PopText(buttonGo, why);
    }

    static void GoTo(Place place, InfoQuest info)
    {
        var pages = LobbyPageManager.instance;
        switch (place)
        {
            case Place.Mission: GoToBattle(KzGameMode.Mission, info.missionId, info.diffcult); break;
            case Place.Pirates: GoToBattle(KzGameMode.Pirate, 0, 0); break;
            case Place.Endless: GoToBattle(KzGameMode.Endless, 0, 0); break;
            case Place.Cruise: pages.Show("Base"); break;
            case Place.World:
                if (info.quest == QuestType.AnyMissionBattleWin) KzSetting.SetHardMode(info.diffcult > 0);    // others do not count
                pages.Show("World");
                break;
            case Place.Shop: pages.Show("Shop", "Chest"); break;
            case Place.Items: pages.Show("Item"); break;
            case Place.Drivers: pages.Show("FleetView", "SimpleUnit"); break;
        }
    }

    static void GoToBattle(KzGameMode mode, int missionId, int diffcult)
    {
        KzLobbyMain.Utils_GetBattleGotoPage(mode, missionId, diffcult, true, true, out _, out _, out var page, out var subLabel, out var data);
        LobbyPageManager.instance.Show(page, subLabel, data);
    }
}
