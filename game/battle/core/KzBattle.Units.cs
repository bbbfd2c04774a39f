using System.Numerics;

namespace Lampwarden.Game;

public static partial class KzBattle
{
    public static void AddUnit(Unit unit, KzUnitAI unitAi)
    {
        // PENDING(lane)
    }

    public static Unit CreateUnitSummon(Unit summoner, string name, Vector2 position, float faceZ) => null;    // PENDING(lane)

    public static void LootMoney(int money) { }    // PENDING(lane)
    public static void LootMoney(int money, Vector2 point, float radius) { }    // PENDING(lane)
}
