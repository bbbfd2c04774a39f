namespace Lampwarden.Game;

public static class KzBattleDataChecker
{
    public static bool isRsp, isError;
    // PENDING(lane)
}
