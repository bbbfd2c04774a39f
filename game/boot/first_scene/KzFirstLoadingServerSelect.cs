using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A server, with the player's face and level there, if any.</summary>
public class KzFirstLoadingServerSelectGridPanel : Component
{
    public SceneObject goUseBaseInfo;
    public Text textPlayerBaseLevel, textNickname, textServerName;
    public Image imageAvatar, imageStateIcon;
    public Color colorStateNormal, colorStateCrowd, colorStateFull, colorStateOffline, colorStateStop, colorUnknown;

    ServerInfo serverInfo;
    Action<ServerInfo> onClick;

    protected override void Created() => Get<Button>().Click += () =>
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        onClick?.Invoke(serverInfo);
    };

    public void Init(ServerInfo serverInfo, Action<ServerInfo> onClick)
    {
        this.serverInfo = serverInfo;
        this.onClick = onClick;
        goUseBaseInfo.IsOn = false;
        textServerName.Content = serverInfo.name;
        imageStateIcon.Color = serverInfo.state switch
        {
            ServerInfo.State_Normal => colorStateNormal,
            ServerInfo.State_Crowd => colorStateCrowd,
            ServerInfo.State_Full => colorStateFull,
            ServerInfo.State_Offline => colorStateOffline,
            ServerInfo.State_Stop => colorStateStop,
            _ => colorUnknown,
        };
        // Checked before the answer is used, since a late one may find another server in this row.
        LiteServer.instance.Query_User_BaseInfo(serverInfo.liteURL).AddRspSucc(request =>
        {
            if (this != null && this.serverInfo == serverInfo && request.dataRsp.Find("userBaseInfo") is { IsObject: true } player)
                ShowPlayer(player);
        });
    }

    void ShowPlayer(Json player)
    {
        goUseBaseInfo.IsOn = true;
        if (goUseBaseInfo.Get<CanvasGroup>() is { } group)
        {
            group.Alpha = 0;
            group.FadeTo(1, 0.1f).OnRealTime();
        }
        textPlayerBaseLevel.Content = TavoLocalization.Format("LevelText", TavoJSONObjectReader.ReadInt(player, "playerBaseLevel", 0));
        textNickname.Content = TavoJSONObjectReader.ReadStr(player, "nickName", "");
        imageAvatar.Sprite = KzUIUtils.LoadUserAvaterIcon(TavoJSONObjectReader.ReadStr(player, "avatar", ""));
    }
}

public class KzFirstLoadingServerSelectListPanel : Component
{
    public SceneObject contentList;
    public Template gridPanelTemplate;

    public void Init(IEnumerable<ServerInfo> serverInfoList, Action<ServerInfo> onServerChange)
    {
        foreach (var cell in contentList.Children) cell.Destroy();
        foreach (var server in serverInfoList) gridPanelTemplate.Copy<KzFirstLoadingServerSelectGridPanel>(contentList).Init(server, onServerChange);
    }
}

/// <summary>All servers, and above them the one of last time. A tap chooses.</summary>
public class KzFirstLoadingServerSelectMsgBox : TavoModalDialog
{
    const int mostRows = 6;
    const float rowHeight = 132, heightAroundRows = 560;

    public SceneObject box;
    public KzFirstLoadingServerSelectListPanel allList, frequentList;

    public ServerInfo resultServerInfo { get; private set; }

    public static TavoModalDialog ShowWindow(EntryInfoRequest entryInfo)
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxFirstLoadingServerSelect");
        dialog.Get<KzFirstLoadingServerSelectMsgBox>().Init(entryInfo);
        return dialog;
    }

    void Init(EntryInfoRequest entryInfo)
    {
        box.Rect.Height = heightAroundRows + Math.Min(entryInfo.data.servers.Count, mostRows) * rowHeight;
        allList.Init(entryInfo.data.servers, OnServerChange);
        frequentList.Init([entryInfo.FindOrRecommended(DataUser.instance.serverId)], OnServerChange);
    }

    void OnServerChange(ServerInfo server)
    {
        resultServerInfo = server;
        Exit(ModalDialogExitCode.Ok);
    }
}
