namespace Lampwarden.Game;

public static class UIServerMessageListMsgBox
{
    public static void ShowSubWindow() { }
}
