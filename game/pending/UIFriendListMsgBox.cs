namespace Lampwarden.Game;

public static class UIFriendListMsgBox
{
    public static void ShowSubWindow() { }
}
