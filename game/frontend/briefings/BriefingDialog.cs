using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the player reads before a battle that costs fuel: orders, enemies, rewards, and the button that starts it.</summary>
public abstract class BriefingDialog : ModalDialogMoveShow
{
    const float refreshTime = 0.5f;

    /// <summary>A player this many levels behind loses most battles.</summary>
    const int farBehind = 4;

    public Text textTitle, textRecommend;
    public TextKeyboardEffect textHelp;
    public KzMissionComptuerUnitIcon[] commonUnitIcon = [];
    public RewardGridListPanel missionRewardList;
    public TavoNetButton buttonBattle;

    /// <summary>Leads to the quests. Offered to players below the recommended level whose finished quests would raise them.</summary>
    public Button buttonQuests;

    readonly TavoRepeatExecutor _reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    Action refresh;

    protected BattleEnterInfo _enterInfo { get; private set; }

    /// <summary>The start has been ordered: nothing changes any more, and the dialog goes without a slide.</summary>
    protected abstract bool isStarting { get; set; }
    protected abstract int fuelCost { get; }

    /// <summary>Shows what changes with time: fuel, and what follows from it.</summary>
    protected abstract void _SetState();

    protected static List<SPageLabelButtonInfo> labels =>
    [
        SPageLabelButtonInfo.ToPage("FleetInUse"), KzUIUtils.fleetUpgradeInfo, KzUIUtils.useFuelBoxButtonInfo,
        SPageLabelButtonInfo.Close(KzAudio.UIButtonLeave),
    ];

    protected override void Created()
    {
        refresh = Refresh;
        buttonBattle.AddListener(OnClickBattle, OnCheckBattle, KzUIUtils.ButtonClickError);
        buttonQuests.Click += OnClickQuests;
    }

    protected override void Frame()
    {
        if (shown && !isStarting) _reUpdate.Update(refreshTime, refresh);
    }

    void Refresh()
    {
        _SetState();
        LobbyPageGuideLabelBar.instance.RefreshCaptions();    // fuel comes with time, and money goes in the dialogs above this one
    }

    public override void Hide()
    {
        base.Hide();
        if (isStarting) Object.IsOn = false;
    }

    protected void Describe(BattleEnterInfo battle, int recommendedLevel)
    {
        _enterInfo = battle;
        isStarting = false;
        var mission = KzMissionDefine.Get(battle.mode, battle.id, battle.diffcult);
        textTitle.Content = MissionTexts.Title(battle.mode, battle.id, battle.diffcult);
        var number = $"<b>{recommendedLevel}</b>";
        var isTooMuch = mission.level >= KzWorldData.playerBase.level + farBehind;    // pirates can be far above the highest number
        textRecommend.Content = $"{TavoLocalization.GetUI("Recommend")} {(isTooMuch ? Palette.Red.Write(number) : number)}";
        buttonQuests.Object.IsOn = KzWorldData.playerBase.level < recommendedLevel && KzWorldData.HasExperienceToClaim;
        textHelp.Type(MissionTexts.Help(battle.mode, mission), delay: 0.25f);
        missionRewardList.Show([
            new RewardAccount(AccountType.Money, ConfigBattleDrop.GetQuestMoneyBase(battle.mode, battle.diffcult, battle.id), 0)
            {
                userNameText = TavoLocalization.GetUI("KzBattle", "MissionQuestMoney"),
            },
            new RewardPlayerBaseExp(ConfigBattleDrop._.QuestPlayerBaseExp),
        ]);
        for (var i = 0; i < commonUnitIcon.Length; i++) commonUnitIcon[i].Init(mission, i);
    }

    protected virtual bool OnCheckBattle(TavoButton button) => BattleFuel.Check(button, fuelCost);

    static void OnClickQuests()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIMenuSwitch);
        KzLobbyMain.pageManager.Show("Quest");
    }

    void OnClickBattle(TavoButton button)
    {
        if (isStarting) return;
        isStarting = true;
        var battle = _enterInfo;
        if (fuelCost == 0)
        {
            buttonBattle.ClickRspMode_No();
            KzLobbyMain.instance.EnterBattle(battle);
            return;
        }
        isStarting = BattleFuel.Pay(buttonBattle, fuelCost, () => KzLobbyMain.instance.EnterBattle(battle), () => isStarting = false);
    }
}
