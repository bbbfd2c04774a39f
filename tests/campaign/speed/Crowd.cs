using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Fills the running lane battle or cruise battle with ships of all kinds, for pictures and for measuring.</summary>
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

    /// <summary>Replaces the fallen and mends the bases, so that the battle goes on for ever with that many ships in all.</summary>
    public static void KeepUp(int ships)
    {
        KzBattle.gameTimer = 60;
        for (var side = 0; side < 2; side++)
        {
            if (BattleMain.current is Kz2BattleMain lanes) lanes.baseHulls[side].curHp = lanes.baseHulls[side].hp;
            var missing = ships / 2 - KzBattle.chlUnits[side].Sum(lane => lane.Count);
            for (var i = 0; i < Math.Min(missing, 3); i++) Launch(side, launched++, offsetY: 0);
        }
    }

    static void Launch(int side, int number, float offsetY)
    {
        var style = Common.factions[KzBattle.players[side].faction].Style;
        var ship = new DataGenericUnit { name = $"{style}_{mixedFleet[(number + 4 * side) % mixedFleet.Length]}", level = 10 };
        if (BattleMain.current is KzBattleCruiseMain cruise) cruise.CreateUnit(side, faction: 0, ship, PlaceInFormation(side));
        else Kz2BattleMain.instance.CreateUnit(side, ship, number % 3, offsetY, center: false, offsetX: 0, mustCreate: true);
    }

    static Vector3 PlaceInFormation(int side)
    {
        var slot = Dice.Looks.OneOf(side == 0 ? KzCruisePlayerBuilding.fleetSlotPosition0 : KzCruisePlayerBuilding.fleetSlotPosition1);
        return slot + new Vector3(Dice.Looks.InsideCircle() * KzConst.battleCruiseArraySize / 2, 0);
    }
}
