using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The player's flagships and ship types as cards, each with a live picture.</summary>
public class KzFleetViewPage : LobbyPagePanel
{
    public const string subWindowName_CustomUnit = "CustomUnit", subWindowName_SimpleUnit = "SimpleUnit";

    public static KzFleetViewPage instance;

    public SceneObject panelMain;
    public KzFleetViewItemListPanel customUnitListPanel, simpleUnitListPanel;

    /// <summary>The distance between two ships with their cameras, so that no camera sees the other's ship.</summary>
    public float customUnitSpacing = 8000, simpleUnitSpacing = 8000;

    readonly Dictionary<int, KzFleetViewRRTCamera> customUnitShowCameraDict = [];
    readonly Dictionary<string, KzFleetViewRRTCamera> simpleUnitShowCameraDict = [];
    List<LobbyPageGuideToggleButtonInfo> toggleInfos;

    static Kz2GenericSourceList roster => KzWorldData.player.sourceList;

    public override void SceneInit()
    {
        base.SceneInit();
        instance = this;
        toggleInfos = [Tab(subWindowName_CustomUnit, customUnitListPanel), Tab(subWindowName_SimpleUnit, simpleUnitListPanel)];
    }

    LobbyPageGuideToggleButtonInfo Tab(string name, KzFleetViewItemListPanel list) => new(name, (isOn, isByClick) =>
    {
        if (isOn && isByClick) ChangeSubWindow(name, null);
        if (isOn) list.Show();
        else list.Hide();
    }, () => Kz2FleetPage.UnlockWaits(list.type));

    /// <summary>The ships' cards are made behind the loading screen; their tab opens without a mask.</summary>
    public override IEnumerator ScenePreload()
    {
        Object.IsOn = panelMain.IsOn = true;
        simpleUnitListPanel.Show();
        yield return null;
        simpleUnitListPanel.Hide();
        Object.IsOn = false;
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        _ShowPageGO();
        panelMain.IsOn = true;
        MakeCameras();
        roster.ShowAllUnit(customUnitShowCameraDict, simpleUnitShowCameraDict);
        LobbyPageGuideToggleButtonInfo.SetValue(toggleInfos, subLabel, 0);
        var toFleetInUse = SPageLabelButtonInfo.ToPage("FleetInUse") with { onCheckToDo = Kz2FleetPage.SomethingWaits };
        Show([toFleetInUse], toggleInfos, subLabel, data, newOpenOrGoBack, null);
    }

    public override void Hide()
    {
        if (Deals.canSend) KzWorldData.fleetInUse.LazyPush();
        customUnitListPanel.Hide();
        simpleUnitListPanel.Hide();
        roster.HideAllUnit();
        base.Hide();
    }

    // Cameras stay for good, so their count gives each a place of its own.
    void MakeCameras()
    {
        var designs = goWorldObject.Find("CutomUnitModelShowPoint");
        var types = goWorldObject.Find("SimpleUntiModelShowPoint");
        foreach (var source in roster.customUnits.Where(source => !customUnitShowCameraDict.ContainsKey(source.id)))
            customUnitShowCameraDict[source.id] = KzFleetViewRRTCamera.Create(designs, customUnitShowCameraDict.Count * customUnitSpacing);
        foreach (var source in roster.allUnits.Where(source => !simpleUnitShowCameraDict.ContainsKey(source.name)))
            simpleUnitShowCameraDict[source.name] = KzFleetViewRRTCamera.Create(types, simpleUnitShowCameraDict.Count * simpleUnitSpacing);
    }

    /// <summary>The camera that films a ship; null for a ship that has come since the page was opened.</summary>
    public KzFleetViewRRTCamera CameraOf(Kz2GenericSource source) => source.type == GenericType.CustomUnit
        ? customUnitShowCameraDict.GetValueOrDefault(source.id)
        : simpleUnitShowCameraDict.GetValueOrDefault(source.name);
}

/// <summary>The cards of one type of ships.</summary>
public class KzFleetViewItemListPanel : Component
{
    public SceneObject content;
    public Template unitGridPanel;
    public GenericType type;

    public bool shown { get; private set; }

    public void Show()
    {
        if (shown) return;
        shown = Object.IsOn = true;
        foreach (var source in KzWorldData.player.sourceMainPlayerList.Listed(type))
            PooledRows.Add<FleetViewCard>(content, unitGridPanel).Init(source);
    }

    public void Hide()
    {
        shown = Object.IsOn = false;
        PooledRows.Clear(content);
    }
}
