namespace Lampwarden.Game;

public static class KzCruisePVPDefenceNoticeMainPanel
{
    public static void CheckShow() { }
}
