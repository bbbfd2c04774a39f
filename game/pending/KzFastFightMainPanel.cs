namespace Lampwarden.Game;

public static class KzFastFightMainPanel
{
    public static void ShowSubWindow(BattleEnterInfo data, int fightCount, int fastFightTokenCost, int fuelCost) => LobbyPageManager.CurPage.OnSubWindowClose();
}
