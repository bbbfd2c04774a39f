using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The column of those with whom the player talks, the latest on top.</summary>
[Needs(typeof(TavoToggleGroup))]
public class UIChatPersonSessionTargetListPanel : Component
{
    public Template gridTemplate;
    public SceneObject nodeList;

    readonly List<UIChatPersonSessionTargetGridPanel> gridList = [];
    UIChatPersonPanel chatPanel;

    TavoToggleGroup toggleGroup => Get<TavoToggleGroup>();
    static ChatPersonSessionManager chats => OnlineSystem.chatPersonSessionManager;

    public void Init(UIChatPersonPanel chatPanel) => this.chatPanel = chatPanel;

    public void Show(ChatPersonSession activeSession)
    {
        StopAll();
        Run(Rebuild(activeSession));
    }

    IEnumerator Rebuild(ChatPersonSession activeSession)
    {
        while (!chats.isOK) yield return null;
        toggleGroup.BeginManualRegister(clearToggles: false);
        while (gridList.Count < chats.sessionList.Count) AddGrid();
        while (gridList.Count > chats.sessionList.Count) RemoveGrid(gridList[^1]);
        foreach (var (grid, session) in gridList.Zip(chats.sessionList)) grid.Set(chatPanel, session);
        if (GridOf(activeSession).Lives(out var chosen)) toggleGroup.EndManualRegister(chosen.toggle);
    }

    public void Show_RemoveSession(ChatPersonSession session)
    {
        if (GridOf(session).Lives(out var grid)) RemoveGrid(grid);
    }

    UIChatPersonSessionTargetGridPanel GridOf(ChatPersonSession session) => gridList.Find(grid => grid.session == session);

    void AddGrid()
    {
        var grid = PooledRows.Add<UIChatPersonSessionTargetGridPanel>(nodeList, gridTemplate);
        gridList.Add(grid);
        toggleGroup.ManualRegister(grid.toggle, true);
    }

    void RemoveGrid(UIChatPersonSessionTargetGridPanel grid)
    {
        gridList.Remove(grid);
        toggleGroup.ManualRegister(grid.toggle, false);
        TavoInstancePool.Free(grid.Object);
    }
}

/// <summary>One partner, who stays in the column when the friendship ends, without name and face.</summary>
[Needs(typeof(TavoToggle))]
public class UIChatPersonSessionTargetGridPanel : Component
{
    public Button buttonClose;
    public Image imageAvatarIcon;
    public Text textNickName;
    public ToDoTipsPoint hasNew;

    [NotAuthored] public ChatPersonSession session;
    UIChatPersonPanel chatPanel;

    public TavoToggle toggle => Get<TavoToggle>();

    protected override void Created()
    {
        toggle.onValueChanged = OnToggleValueChange;
        buttonClose.Click += OnClickClose;
    }

    public void Set(UIChatPersonPanel chatPanel, ChatPersonSession session)
    {
        this.chatPanel = chatPanel;
        this.session = session;
        var friend = OnlineSystem.friendSystem.GetFriend(session.friendId);
        imageAvatarIcon.Sprite = Friend.AvatarOf(friend);
        textNickName.Content = friend?.nickName ?? TavoLocalization.GetUI("Chat", "FormerFriend");
        hasNew.Show(CheckToDo);
    }

    public ToDoTipsType CheckToDo() => ToDo.When(session is { hasNewMsg: true }, ToDoTipsType.Message);

    protected override void Frame()
    {
        if (session != null && session == chatPanel.activeSession) session.ReadNew();
    }

    void OnToggleValueChange(TavoToggle changed, bool on, TriggerType triggerType)
    {
        if (on && triggerType == TriggerType.UIClick && session != chatPanel.activeSession) chatPanel.ChangeSession(session);
    }

    void OnClickClose()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UICancel);
        chatPanel.RemoveSession(session);
    }
}
