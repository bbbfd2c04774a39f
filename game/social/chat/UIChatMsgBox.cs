using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum ChatType { Person, Guild }

/// <summary>The chat's dialog.</summary>
public class UIChatMsgBox : ModalDialogMoveShow
{
    const string windowName = "MessageBoxChat";

    public UIChatMainPanel chatMainPanel;

    public static TavoModalDialog ShowWindow(ChatType chatType) => TavoModalDialogManager.ShowWindow(windowName).Get<UIChatMsgBox>().Init(chatType);

    public static void ShowSubWindow(ChatType chatType) =>
        LobbyPageManager.CurPage.OpenInPassing(windowName).Get<UIChatMsgBox>().Init(chatType);

    public UIChatMsgBox Init(ChatType chatType)
    {
        chatMainPanel.Init(chatType);
        return this;
    }
}

/// <summary>A page for each kind of chat, named after it. So far there is only the one between two friends.</summary>
[Needs(typeof(TavoMultiPageFrame2))]
public class UIChatMainPanel : Component
{
    public UIChatPersonPanel chatPersonPanel;

    public void Init(ChatType chatType)
    {
        var multiPageFrame = Get<TavoMultiPageFrame2>();
        var page = Array.FindIndex(multiPageFrame.panelSub, sub => sub.Name == chatType.ToString());
        if (page >= 0) multiPageFrame.InitPage(page);
        else multiPageFrame.InitPage();
        if (chatType == ChatType.Person) chatPersonPanel.Init();
    }
}
