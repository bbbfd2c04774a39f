namespace Lampwarden.Game;

public static class UIChatMsgBox
{
    public static void ShowWindow(ChatType chatType) { }
}
