using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using static Lampwarden.Game.ChatPersonSessionManager;

namespace Lampwarden.Game;

/// <summary>The lines of one conversation, the newest at the foot.</summary>
[Needs(typeof(ScrollView), typeof(CanvasGroup))]
public class UIChatPersonMessageListPanel : TavoView
{
    public Template sendTemplate, receiveTemplate;
    public SceneObject nodeList;

    ChatPersonSession session;

    protected override void Created() => RegisterMessage(new[] { MessageName_ReceiveMsg, MessageName_SendMsg });

    public void Init(ChatPersonSession session)
    {
        this.session = session;
        PooledRows.Clear(nodeList);
        foreach (var line in session.recordList) AddBubble(line);
        var cg = Get<CanvasGroup>();
        Tween.Kill(this);
        cg.Alpha = 0;
        cg.FadeTo(1, 0.1f).OnRealTime().Tag(this);
        Run(ScrollToFoot());
    }

    public override void OnMessage(ITavoMessage message)
    {
        var partner = message.body switch
        {
            Message_ReceiveMsg received => received.senderId,
            Message_SendMsg sent => sent.targetId,
            _ => null,
        };
        if (!Object.IsActive || partner == null || OnlineSystem.chatPersonSessionManager.GetSession(partner) != session) return;
        AddBubble(session.recordList[^1]);
        Run(ScrollToFoot());
    }

    void AddBubble(DataChatPersonRecord.RecordItem line)
    {
        var avatar = line.sendOrReceive
            ? KzUIUtils.LoadUserAvaterIcon(KzWorldData.user.avatar)
            : Friend.AvatarOf(OnlineSystem.friendSystem.GetFriend(session.friendId));
        PooledRows.Add<UIChatPersonMessageGridPanel>(nodeList, line.sendOrReceive ? sendTemplate : receiveTemplate).Init(avatar, line);
    }

    // The list takes a few frames to find its new height.
    IEnumerator ScrollToFoot()
    {
        for (var frame = 0; frame < 3; frame++)
        {
            yield return null;
            Get<ScrollView>().Position = Vector2.Zero;
        }
    }
}

/// <summary>One line in a bubble as large as it needs, beside the face of whoever said it.</summary>
public class UIChatPersonMessageGridPanel : Component
{
    static readonly Vector2 margins = new(40, 20);

    public Image imageAvatarIcon;
    public Text textMessage;
    public SceneObject rtTextPanel;
    public float messageTextMaxWidthOffset = 250;

    /// <summary>The sign that a line was not sent. Only the player's own bubbles have it.</summary>
    public SceneObject goUnsent;

    DataChatPersonRecord.RecordItem line;

    public void Init(Sprite avatar, DataChatPersonRecord.RecordItem line)
    {
        this.line = line;
        imageAvatarIcon.Sprite = avatar;
        textMessage.Content = line.msg;
        var bubble = rtTextPanel.Rect;
        var leastHeight = imageAvatarIcon.Object.Parent.Rect.Height;
        // The text follows the bubble's sides, so its height is known once the width is set.
        bubble.Width = MathF.Min(textMessage.WantedAlong(0), Object.Rect.Width - messageTextMaxWidthOffset) + margins.X;
        bubble.Height = MathF.Max(textMessage.PreferredHeight + margins.Y, leastHeight);
        Object.Rect.Height = bubble.Height;
    }

    protected override void Frame()
    {
        if (goUnsent != null && line != null) goUnsent.IsOn = line.isUnsent;
    }
}
