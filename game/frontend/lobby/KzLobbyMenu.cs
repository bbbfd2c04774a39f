using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The menu of the world map: a way to every page.</summary>
[Needs(typeof(MenuResizer))]
public class KzLobbyMenu : Component
{
    public static KzLobbyMenu instance;

    public Button buttonMenuShow, buttonWorld, buttonFleet, buttonUnitEditor, buttonShop, buttonItem, buttonQuest, buttonMore, buttonArmory;
    public Button buttonSettlement, buttonBase;

    /// <summary>Leads back to normal mode; offered only in hard mode.</summary>
    public Button buttonNormalMode;
    public ToDoTipsPoint menuMainTipPoint;

    /// <summary>An arrow that points the way in which the menu will move.</summary>
    public SceneObject direction;

    bool isTurned;

    MenuResizer resizer => Get<MenuResizer>();

    protected override void Created()
    {
        instance = this;
        buttonMenuShow.Click += OnClickMenuShow;
        LeadTo(buttonWorld, "World");
        LeadTo(buttonFleet, "Fleet");
        LeadTo(buttonUnitEditor, "UnitEditor");
        LeadTo(buttonArmory, "PartShop");
        LeadTo(buttonShop, "Shop");
        LeadTo(buttonQuest, "Quest");
        LeadTo(buttonItem, "Item");
        LeadTo(buttonSettlement, "Settlement");
        buttonBase.Click += OnClickBase;
        buttonMore.Click += () => Choose(KzWorldPage.OnClickMore);
        buttonNormalMode.Click += OnClickSwitchHardMode;
        menuMainTipPoint.Show(LobbySideButtonQuest.ToDoCheck);
        buttonQuest.Object.GetBelow<ToDoTipsPoint>().Show(LobbySideButtonQuest.ToDoCheck);
    }

    void LeadTo(Button button, string page) => button.Click += () => Choose(() => KzLobbyMain.pageManager.Show(page));

    void Choose(Action go)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        go();
        resizer.Min();
    }

    void OnClickBase()
    {
        if (KzUIUtils.CheckLevel(buttonBase, ConfigMisc._.BaseModeOpenLevelCondition)) Choose(() => KzLobbyMain.pageManager.Show("Base"));
    }

    public void OnClickSwitchHardMode()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        resizer.Min();
        KzWorldMapMain.instance.SwitchHardMode(!KzSetting.isHard);
    }

    public void OnClickMenuShow()
    {
        if (!GlobalTutorial.TestWindowDisable("Menu", buttonMenuShow.Object.Rect) && !resizer.IsInShown()) SwitchMax();
    }

    public void SwitchMax()
    {
        buttonNormalMode.Object.IsOn = KzSetting.isHard;
        foreach (var marker in Object.AllBelow<ReadyMarker>()) marker.Renew();
        resizer.Max();
    }

    // The menu also closes by itself, so the arrow follows it and not the buttons.
    protected override void Frame()
    {
        if (isTurned == resizer.isMax) return;
        isTurned = resizer.isMax;
        Tween.Kill(direction);
        direction.TurnTo(isTurned ? 180 : 0, 0.25f).OnRealTime();
    }
}
