using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The root of the world map: changes its mode, and lets the story speak when it is opened.</summary>
public class KzWorldMapMain : Component
{
    /// <summary>Up to this mission the map has something to say.</summary>
    public const int misssionCount = 40;

    public static KzWorldMapMain instance;

    /// <summary>0 or 1: two sets of pirate markers take turns.</summary>
    public static int RandomMissionShowSub;

    /// <summary>What dialogues on the map may point at.</summary>
    public SceneObject tutorialShowPanel;
    [NotAuthored] public KzWorldMapUI ui;

    protected override void Created() => instance = this;
    protected override void Destroyed() => MovePirates();

    /// <summary>
    /// Lets the other set of pirate markers take its turn, whenever the player has been away. The map sees it when it is shown.
    /// </summary>
    public static void MovePirates() => RandomMissionShowSub = 1 - RandomMissionShowSub;

    /// <summary>Fits the pirates to the player's level.</summary>
    public void Reload() => KzMissionDefine.missionList.SetRandomLevel(KzWorldData.playerBase.level, 0, 0, 4);

    /// <summary>Reloads all markers of the map, even those that have hidden themselves.</summary>
    public void ReloadMarkers()
    {
        foreach (var marker in Object.AllBelow<MapMarker>(inactiveToo: true)) marker.Reload();
    }

    public void SwitchHardMode(bool isHard)
    {
        KzSetting.SetHardMode(isHard);
        ReloadMarkers();
        ui.ShowSwitchHardMode();
        KzWorldMapCamera.current.WorldPosJump(Object.Find("World/Chapter" + KzWorldData.missionPass.GetChapter()).Position2);
    }

    public void TellStory()
    {
        var isTold = MapStory.TellOnWorld(tutorialShowPanel);
        foreach (var pirates in Object.AllBelow<KzMissionPirate>(inactiveToo: true)) pirates.Reload(mayIntroduce: !isTold);
    }
}

/// <summary>What lies over the world map.</summary>
public class KzWorldMapUI : Component
{
    public SceneObject panelMenu, panelSwitchHardMode;
    public KzSettlementButton buttonSettlement;

    protected override void Enabled() => panelSwitchHardMode.IsOn = false;

    public void ShowSwitchHardMode()
    {
        panelSwitchHardMode.IsOn = false;    // begins anew
        panelSwitchHardMode.IsOn = true;
    }
}

/// <summary>Names the mode that the maps are in.</summary>
public class KzWorldMapMode : Component
{
    public Text textMode;

    public static string modeText => TavoLocalization.GetUI(KzSetting.isHard ? "HardMode" : "NormalMode");

    protected override void Frame() => textMode.Content = modeText;
}

/// <summary>The banner that tells of a change of mode. A value animation beside it lets it fade.</summary>
[Needs(typeof(CanvasGroup))]
public class KzWorldMapPanelSwitchHardMode : Component
{
    public Text textTitle;

    /// <summary>The portal to hard mode is gone once one is through, and all missions begin anew.</summary>
    public SceneObject wayBack;

    protected override void Enabled()
    {
        textTitle.Content = KzWorldMapMode.modeText;
        wayBack.IsOn = KzSetting.isHard;
        _OnUpdate(1);
    }

    public void _OnUpdate(float value) => Get<CanvasGroup>().Alpha = value;
    public void _OnComplete() => Object.IsOn = false;
}
