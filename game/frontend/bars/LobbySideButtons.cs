using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The two columns of buttons at the sides of the maps. They begin out of sight; a negative time is the usual one.</summary>
public class LobbySideButtonMainPanel : Component
{
    const float away = 500, usualTime = 0.25f;

    public SceneObject rightSideButton, leftActivityButton;

    float orignX1, orignX2;
    bool inShow;

    protected override void Created()
    {
        (orignX1, orignX2) = (rightSideButton.Rect.AnchoredPosition.X, leftActivityButton.Rect.AnchoredPosition.X);
        Move(away, 0, 0);
    }

    public void Show(float time, float delay)
    {
        if (!inShow) Move(0, time, delay);
        inShow = true;
    }

    public void Hide(float time, float delay)
    {
        if (inShow) Move(away, time, delay);
        inShow = false;
    }

    void Move(float outwards, float time, float delay)
    {
        Tween.Kill(this);
        Slide(rightSideButton.Rect, orignX1 + outwards);
        Slide(leftActivityButton.Rect, orignX2 - outwards);

        void Slide(UiRect group, float x)
        {
            if (time == 0) group.AnchoredPosition = group.AnchoredPosition with { X = x };
            else group.MoveX(x, time < 0 ? usualTime : time).Delay(delay).OnRealTime().Tag(this);
        }
    }
}

/// <summary>Asks its buttons in every frame whether to show, since a hidden one gets no frames of its own.</summary>
public class LobbySideButtonGroupPanel : Component
{
    [NotAuthored] public Action onUpdate;

    protected override void Frame() => onUpdate?.Invoke();
}

public class LobbyActivityButtonGroupPanel : LobbySideButtonGroupPanel;

[Needs(typeof(Button))]
public abstract class LobbySideButton : Component
{
    LobbySideButtonGroupPanel panelButtonGroup;

    /// <summary>What the button's marker shows.</summary>
    protected virtual ToDoTipsType toDo => ToDoTipsType.None;
    protected virtual bool isOffered => true;
    protected abstract void Open();

    protected override void Created()
    {
        Object.GetBelow<ToDoTipsPoint>(inactiveToo: true).Show(() => toDo);
        Get<Button>().Click += () =>
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIMenuSwitch);
            Open();
        };
        panelButtonGroup = Object.GetAbove<LobbySideButtonGroupPanel>();
        panelButtonGroup.onUpdate += OnUpdateAlways;
    }

    void OnUpdateAlways() => Object.IsOn = isOffered;

    protected override void Destroyed() => panelButtonGroup.onUpdate -= OnUpdateAlways;
}

public class LobbySideButtonQuest : LobbySideButton
{
    public static ToDoTipsType ToDoCheck() => ToDo.When(GameClient.isLoginOK && KzWorldData.HasQuestComplete);

    protected override ToDoTipsType toDo => ToDoCheck();
    protected override void Open() => KzLobbyMain.pageManager.Show("Quest");
}

public class LobbySideButtonMail : LobbySideButton
{
    protected override ToDoTipsType toDo => ToDoTipsType.Normal;
    protected override bool isOffered => KzWorldData.HasNewMail;
    protected override void Open() => KzLobbyMain.pageManager.Show("Mail");
}

public class LobbySideButtonMessage : LobbySideButton
{
    protected override ToDoTipsType toDo => ToDoTipsType.Normal;
    protected override bool isOffered => OnlineSystem.serverMessageManager != null && OnlineSystem.serverMessageManager.messageList.Count > 0;
    protected override void Open() => UIServerMessageListMsgBox.ShowSubWindow();
}

public class LobbySideButtonChat : LobbySideButton
{
    protected override ToDoTipsType toDo => ToDo.When(GameClient.isLoginOK && OnlineSystem.chatPersonSessionManager.hasNewMsg, ToDoTipsType.Message);
    protected override void Open() => UIChatMsgBox.ShowWindow(ChatType.Person);
}

public class LobbySideButtonFriend : LobbySideButton
{
    protected override void Open() => UIFriendListMsgBox.ShowSubWindow();
}

public class LobbySideButtonMore : LobbySideButton
{
    protected override ToDoTipsType toDo => ToDo.When(Announcement.HasNew() || GameClient.isLoginOK && DataUser.instance.isGuest);
    protected override void Open() => KzMsgBoxMore.ShowSubWindow();
}

/// <summary>The button of the growth quests. It stands in the left column for as long as Oyle has something to teach.</summary>
public class LobbySideButtonGrowthQuest : LobbySideButton
{
    static DataMajorQuestGrowth quest => KzWorldData.normalQuests.majorGrowth;

    protected override ToDoTipsType toDo => ToDo.When(GameClient.isLoginOK && quest.isReady);
    protected override bool isOffered => KzWorldData.isDataOK && !quest.isOver;
    protected override void Open() => TavoModalDialogManager.ShowWindow("MessageBoxGrowthQuest");
}
