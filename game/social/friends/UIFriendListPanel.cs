using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's friends. It asks the server which of them are there, and follows when one comes or goes.</summary>
public class UIFriendListPanel : TavoView
{
    public Template gridPanelTemplate;
    public SceneObject nodeList, goWaiting;
    public ScrollView scrollRect;
    public Text textTitle, textEmpty;

    static FriendSystem friends => OnlineSystem.friendSystem;
    static string title => TavoLocalization.GetUI("Friend", "FriendListTitle");

    protected override void Created() => RegisterMessage(new[] { FriendSystem.MessageName_Refresh });

    public void Init() => Refresh();

    public void Refresh()
    {
        StopAll();
        Run(Fetch());
    }

    public override void OnMessage(ITavoMessage message)
    {
        if (Object.IsActive && !goWaiting.IsOn) ShowFriends();
    }

    IEnumerator Fetch()
    {
        PooledRows.Clear(nodeList);
        goWaiting.IsOn = true;
        textEmpty.Object.IsOn = false;
        textTitle.Content = title;
        yield return Wait.Until(() => friends.isOK && GameClient.isLoginOK);
        var request = friends.Refresh();
        yield return Answers.Await(request);
        yield return Wait.Until(() => friends.isOK);    // a new login may have emptied the list meanwhile
        goWaiting.IsOn = false;
        ShowFriends();
        scrollRect.Position = Vector2.One;
    }

    void ShowFriends()
    {
        PooledRows.Clear(nodeList);
        textTitle.Content = $"{title} {friends.currentFriendCount}/{friends.maxFriendCount}";
        textEmpty.Object.IsOn = friends.currentFriendCount == 0;
        textEmpty.Content = TavoLocalization.GetUI("Friend", HomeServer.IsInUse ? "EmptyAlone" : "Empty");
        foreach (var friend in friends.friends)
        {
            var row = PooledRows.Add<UIFriendGridPanel>(nodeList, gridPanelTemplate);
            ListRows.Grow(row.Object);
            row.Init(this, friend);
        }
    }
}
