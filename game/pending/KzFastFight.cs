namespace Lampwarden.Game;

public static class KzFastFight
{
    public static int GetFastFightCount(int maxCount) => Math.Min(maxCount, Math.Min(WorldData.playerInfo.fuel / ConfigMisc._.BattleFuelCost,
        WorldData.items["FastFightToken"] / ConfigMisc._.BattleFastFightTokenCost));
}
