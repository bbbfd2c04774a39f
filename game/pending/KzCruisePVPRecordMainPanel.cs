namespace Lampwarden.Game;

public static class KzCruisePVPRecordMainPanel
{
    public static void ShowSubWindow() { }
}
