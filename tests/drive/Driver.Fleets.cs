using System.Collections;
using Lampwarden.Game;

namespace Lampwarden.Tests.Drive;

// A crowded field at once, for whoever judges how a battle looks.
sealed partial class Driver
{
    static readonly string[] mixedFleet =
        ["Tank", "Fighter", "Cruiser", "Flash", "SmallTank", "Ranger", "BattleShip", "Shootgun", "Frigate", "Medic", "Flamer", "Bomber", "Carry"];

    static IEnumerable SendFleets(int shipsASide)
    {
        foreach (var wait in Until(() => Kz2BattleMain.instance != null && Kz2BattleMain.instance.initBattleOK ? null : "there is no lane battle."))
            yield return wait;
        for (var i = 0; i < shipsASide * 2; i++)
        {
            var (side, number) = (i % 2, i / 2);
            var style = Common.factions[KzBattle.players[side].faction].Style;
            var ship = new DataGenericUnit { name = $"{style}_{mixedFleet[(number + 4 * side) % mixedFleet.Length]}", level = 10 };
            Kz2BattleMain.instance.CreateUnit(side, ship, number % 3, offsetY: number / 6 * 150 - 700, center: false, offsetX: 0, mustCreate: true);
        }
    }
}
