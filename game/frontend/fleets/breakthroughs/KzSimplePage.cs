using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The page of the breakthroughs: the chosen one's boss, the fleet that flies them, and that fleet's editor.</summary>
public class KzSimplePage : LobbyPagePanel
{
    public const string SubLabel_SimpleFleetEdit = "SimpleFleetEdit", SubLabel_SimpleMainVIew = "SimpleMainView";
    const float slideTime = 0.25f;

    public static KzSimplePage instance;

    public KzSimpleFleetMainView simpleMainView;
    public KzSimpleFleetEditPanel simpleFleetEditPanel;

    /// <summary>Where the boss stands.</summary>
    public BossShowcase center => goWorldObject.GetBelow<BossShowcase>(inactiveToo: true);

    protected override void Created() => instance = this;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show("", null, newOpenOrGoBack);
        TavoTimeScaleManager.gameTimeScale = 1;
        KzMsgBoxUserInfo.CheckStateShow();
        simpleFleetEditPanel.Hide(0);
        ShowMainView();
    }

    // The player may leave by the main labels while the editor is open; then its fleet is sent here.
    public override void Hide()
    {
        if (subWindow == SubLabel_SimpleFleetEdit) simpleFleetEditPanel.Free();
        base.Hide();
    }

    void ShowMainView()
    {
        simpleMainView.Show(0);
        simpleMainView.Init();
    }

    /// <param name="tab">0 for the flagships, 1 for the ships.</param>
    public void ShowSimpleFleetEditPanel(int tab)
    {
        ChangeSubWindow(SubLabel_SimpleFleetEdit, tab);
        ShowUIAuto([new SPageLabelButtonInfo("Close", _ => CloseEditor())], KzAccountStatePanel.State.Default, false);
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        simpleFleetEditPanel.Show(slideTime);
        simpleFleetEditPanel.Init(tab);
        simpleMainView.Hide(0);
    }

    void CloseEditor()
    {
        OnSubWindowClose();
        ShowMainView();
        simpleFleetEditPanel.Free();
        simpleFleetEditPanel.Hide(slideTime);
    }

    // ---- for templates ----

    public void OnClickMore() => TavoModalDialogManager.ShowWindow("MessageBoxMore");
    public ToDoTipsType ToDoCheckMore() => ToDo.When(KzWorldData.HasNewMail || Announcement.HasNew());

    public void SceneShowFirstGameRun()
    {
        foreach (var layer in Object.AllBelow<KzWorldMapBackgroundLayerMover>().Where(layer => layer.On)) layer.InitPosition();
    }
}

/// <summary>Slides in over the page. Its rules are those of <see cref="SimpleFleetEditor"/>.</summary>
public class KzSimpleFleetEditPanel : SlidingFleetEditorPanel
{
    public override FleetEditor editor => KzSimpleFleetUIEvent.editor;

    public void Init(int tab) => editor.ChangeItemType(tab == 0 ? GenericType.CustomUnit : GenericType.Unit);

    /// <summary>Sends the fleet if it has changed.</summary>
    public void Free()
    {
        if (Deals.canSend) KzWorldData.fleetSimpleInUse.DTRL_LazyPush();
    }
}
