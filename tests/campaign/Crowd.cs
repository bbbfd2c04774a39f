using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Fills the lanes of the running battle with ships of all kinds, for pictures and for measuring.</summary>
static class Crowd
{
    static readonly string[] mixedFleet =
        ["Tank", "Fighter", "Cruiser", "Flash", "SmallTank", "Ranger", "BattleShip", "Shootgun", "Frigate", "Medic", "Flamer", "Bomber", "Carry"];

    static int launched;

    public static void Send(int shipsASide)
    {
        for (var number = 0; number < shipsASide; number++)
            for (var side = 0; side < 2; side++) Launch(side, number, offsetY: number / 6 * 150 - 700);
    }

    /// <summary>Replaces the fallen and mends the bases, so that the battle goes on for ever with so many ships in all.</summary>
    public static void KeepUp(int ships)
    {
        KzBattle.gameTimer = 60;
        for (var side = 0; side < 2; side++)
        {
            var hull = Kz2BattleMain.instance.baseHulls[side];
            hull.curHp = hull.hp;
            var missing = ships / 2 - KzBattle.chlUnits[side].Sum(lane => lane.Count);
            for (var i = 0; i < Math.Min(missing, 3); i++) Launch(side, launched++, offsetY: 0);
        }
    }

    static void Launch(int side, int number, float offsetY)
    {
        var style = Common.factions[KzBattle.players[side].faction].Style;
        var ship = new DataGenericUnit { name = $"{style}_{mixedFleet[(number + 4 * side) % mixedFleet.Length]}", level = 10 };
        Kz2BattleMain.instance.CreateUnit(side, ship, number % 3, offsetY, center: false, offsetX: 0, mustCreate: true);
    }
}
