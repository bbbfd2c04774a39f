namespace Lampwarden.Game;

public static class RankListPanel
{
    public static void ShowWindow(RankType rankType, int fleetId) { }
}
