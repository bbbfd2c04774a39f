using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the page of the breakthroughs shows while its editor is closed.</summary>
public class KzSimpleFleetMainView : Component
{
    public KzSimpleFleetInfoPanel panelFleetInfo;
    public KzSimpleMissionSelectPanel panelMissionSelect;
    public Text bossName, textBossLevel;

    /// <summary>The buttons that edit the flagships, in the order of the fleet's slots.</summary>
    public Button[] buttonCustomUnitEdit = [];
    public Button buttonCustomUnitChange, buttonUnitChange, buttonHelp, buttonInfo;
    public TavoNetButton buttonBattle;

    [NotAuthored] public bool enterBattle;

    public int missionId => panelMissionSelect.curSelectMissionId;
    KzMissionSimpleList.Mission mission => KzMissionSimpleDefine.Get(missionId, 0);
    KzSimplePage page => Object.GetAbove<KzSimplePage>();
    static DataFleetSimpleInUse fleet => KzWorldData.fleetSimpleInUse;

    protected override void Created()
    {
        buttonBattle.AddListener(OnClickBattle, OnCheckBattle, KzUIUtils.ButtonClickError);
        buttonHelp.Click += () => KzUIUtils.ShowHelp("Simple");
        buttonInfo.Click += OnClickInfo;
        buttonCustomUnitChange.Click += () => page.ShowSimpleFleetEditPanel(0);
        buttonUnitChange.Click += () => page.ShowSimpleFleetEditPanel(1);
        foreach (var (slot, button) in buttonCustomUnitEdit.Index()) button.Click += () => EditFlagship(slot);
        panelMissionSelect.onChanged = ShowMission;
        panelFleetInfo.onDriverWindow = isOpen => SetShown(!isOpen);
    }

    public void Show(float time) => SetShown(true);
    public void Hide(float time) => SetShown(false);
    void SetShown(bool isShown) => Object.IsOn = page.center.Object.IsOn = isShown;

    public void Init()
    {
        enterBattle = false;
        panelFleetInfo.Init();
        foreach (var (slot, button) in buttonCustomUnitEdit.Index()) button.Object.IsOn = fleet.customUnits[slot] > 0;
        panelMissionSelect.Init();
        buttonBattle.UpdateState();
    }

    void ShowMission()
    {
        bossName.Content = MissionTexts.BossName(mission);
        textBossLevel.Content = TavoLocalization.FormatUIType("Simple", "EnemyLevel", mission.level);
        buttonInfo.Object.IsOn = mission.bossBuilds.Count > 0;
        page.center.Show(mission);
    }

    // Without a flagship the battle would be lost in its first frame.
    bool OnCheckBattle(TavoButton button) => fleet.GetCustomInUseCount() > 0 || button.Refuse("SimpleNeedsFlagship");

    void OnClickBattle(TavoButton button)
    {
        if (enterBattle) return;
        enterBattle = true;
        KzLobbyMain.instance.EnterBattleSimple(new BattleEnterInfo { mode = KzGameMode.SimpleMission, id = missionId });
    }

    static void EditFlagship(int slot)
    {
        ClickAway();
        LobbyPageManager.instance.Show("UnitEditor", "", fleet.customUnits[slot]);
    }

    void OnClickInfo()
    {
        ClickAway();
        BookMainPanel.ShowWindow(TavoLocalization.Core, "PrefabUnitDesc", mission.bossBuilds[0].name);
    }

    static void ClickAway()
    {
        TavoModalDialogManager.ExitAllWindow();
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
    }
}

/// <summary>Steps through the breakthroughs that are won, and to the one after them.</summary>
public class KzSimpleMissionSelectPanel : Component
{
    public Button prev, next, prev10, next10;
    public Text labelMissionId;
    [NotAuthored] public Action onChanged;

    public int curSelectMissionId { get; private set; } = 1;

    static int lastOpen => Math.Min(KzWorldData.missionSimplePass.levelPass + 1, KzMissionSimpleDefine.misssionCount);

    protected override void Created()
    {
        prev10.Click += () => Step(-10);
        prev.Click += () => Step(-1);
        next.Click += () => Step(1);
        next10.Click += () => Step(10);
    }

    public void Init() => Select(lastOpen);

    void Step(int by)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Select(Math.Clamp(curSelectMissionId + by, 1, lastOpen));
    }

    void Select(int id)
    {
        curSelectMissionId = id;
        labelMissionId.Content = id.ToString();
        prev.Interactable = prev10.Interactable = id > 1;
        next.Interactable = next10.Interactable = id < lastOpen;
        onChanged?.Invoke();
    }
}

/// <summary>The flagships and ships of the fleet, a cell for each slot.</summary>
public class KzSimpleFleetInfoPanel : Component
{
    public GenericUnitGridButton[] customUnitButton = [], unitButtons = [];

    /// <summary>Seen while no ships are chosen: flagships alone win the first breakthroughs, but leave the player nothing to do.</summary>
    public SceneObject adviceToTakeShips;

    /// <summary>Called when a cell's driver list opens over the page, and when it has closed.</summary>
    [NotAuthored] public Action<bool> onDriverWindow;

    public virtual void Init()
    {
        Fill(customUnitButton, GenericType.CustomUnit);
        Fill(unitButtons, GenericType.Unit);
        adviceToTakeShips.IsOn = KzWorldData.fleetSimpleInUse.units.All(string.IsNullOrEmpty);
    }

    void Fill(GenericUnitGridButton[] cells, GenericType type)
    {
        foreach (var (slot, cell) in cells.Index())
        {
            var ship = KzSimpleFleetUIEvent.editor.GetInUseSource(type, slot);
            if (ship is { isEmpty: false }) cell.Show(ship, false, null, OnDriverWindowOpenOrClose);
            else cell.Hide();
        }
    }

    public void OnDriverWindowOpenOrClose(bool open) => onDriverWindow?.Invoke(open);
}
