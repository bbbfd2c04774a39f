using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A small front end beside the lobby, with a list of the first missions. The screen of logged errors leads back here.</summary>
public class KzMainMenu : Component
{
    public static KzMainMenu instance;

    /// <summary>The state panel stands in for the menu while one of its dialogs is open.</summary>
    public SceneObject mainMenu, panelState, loadingShow, tutorialPanel;

    protected override void Created()
    {
        instance = this;
        if (!Common.configLoaded) Common.InitConfigNow();
        KzAudioPlayer.Init();
        Common.InitScene(GameState.MainMenu, "");
        KzMissionDefine.SetDiffcult();
        loadingShow.IsOn = true;
        panelState.IsOn = false;
        if (!ConfigPrivilege.disableAds) TavoAppTool.AutoAdsInit();
        ShopMain.InitAds();
    }

    protected override void Start()
    {
        KzAudioPlayer.PlayBGM(KzAudioPlayer.BGM_MENU);
        mainMenu.IsOn = true;
        loadingShow.IsOn = false;
        TavoAppTool.InitSystemUtils();
        TavoAppTool.AnalyticsInit();
        if (!ConfigPrivilege.disableAds)
        {
            TavoAppTool.AutoAdsPrepareInterstitial();
            TavoAppTool.AutoAdsPrepareRewardedVideo();
        }
        if (KzWorldData.missionPass.IsPassNormal(1)) return;
        Tween.After(0.45f, () => KzMsgBoxDialog.Play(KzDialogCondition.MainMenuFirst, -1, tutorialPanel)).OnRealTime().Tag(this);
    }

    protected override void Frame()
    {
        KzWorldData.TimeRefreshPerSecond();
        ShopMain.Update();
    }

    // These three only answer with the sound of a click.
    public void OnClickStartGame() => KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
    public void OnClickEndless() => OnClickStartGame();
    public void OnClickMute() => OnClickStartGame();

    public void OnClickDailySign()
    {
        if (TavoNetworkTime.isStateOK) Open("MessageBoxDailySign");
        else KzAudioPlayer.PlayOneShot(KzAudio.UIError);
    }

    public void OnClickShop() => Open("MessageBoxShop");

    void Open(string dialogName)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        if (!TavoModalDialogManager.ShowWindow(dialogName).Lives(out var dialog)) return;
        ShowMenu(false);
        dialog.SetExitCallback(_ => ShowMenu(true));
    }

    void ShowMenu(bool isShown)
    {
        mainMenu.IsOn = isShown;
        panelState.IsOn = !isShown;
    }

    protected override void Destroyed()
    {
        if (instance == this) instance = null;
    }
}

/// <summary>Scatters small groups of stars.</summary>
public class KzMainMenuBackground : Component
{
    const int cell = 200;

    public List<Template> starType = [];

    protected override void Start()
    {
        for (var x = -1800; x <= 1600; x += cell)
            for (var y = -2500; y <= 2300; y += cell)
                if (Dice.Looks.Range(0, 100) >= 90) Scatter(new Vector2(x, y), KzStar.ClusterSize());
    }

    void Scatter(Vector2 corner, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var place = corner + new Vector2(Dice.Looks.Range(-400f, 600f), Dice.Looks.Range(-400f, 600f));
            var star = starType[Dice.Looks.Range(0, starType.Count)].Copy(new Vector3(place, Object.Position.Z), 0, Object);
            star.Get<KzStar>().SetDepthLayer(Dice.Looks.Range(0, 3));
        }
    }
}
