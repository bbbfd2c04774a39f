using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

// Ways to play without looking. The missions should forgive none of them for long.

/// <summary>Launches nothing but the cheapest ship, into one lane.</summary>
public class Dullard : Captain
{
    protected override bool GiveOrder() =>
        ShipButtons.MinBy(button => Purse.PriceOf(button.unitIdx)) is { } cheapest && Launch(cheapest, Battle.mission.id % lanes.Length, 1);
}

/// <summary>
/// Presses flagship, commander and skill whenever they are lit, and launches ships for all that is earned, one at a time, without
/// asking what flies where.
/// </summary>
public abstract class ButtonPresser : Captain
{
    protected abstract int NextLane();
    protected abstract Kz2BattleUnitButton NextShip();

    protected override bool GiveOrder()
    {
        var lane = NextLane();
        return CastSkill(lane) || SendFlagship(lane) || SendCommander(lane) || NextShip() is { } ship && Launch(ship, lane, 1);
    }
}

/// <summary>Sends one kind of ship round the three lanes; where there is none, what takes its place in the fleet.</summary>
public abstract class Roundsman(string favourite, DefenceType kind) : ButtonPresser
{
    int turn;

    protected override int NextLane() => turn % lanes.Length;

    protected override Kz2BattleUnitButton NextShip() =>
        ShipButtons.MaxBy(button => (button.unitName == favourite, SimpleUnitDefine.GetDefenceType(button.unitName) == kind));

    protected override bool GiveOrder()
    {
        if (!base.GiveOrder()) return false;
        turn++;
        return true;
    }
}

public class FrigateRoundsman() : Roundsman("Human_Frigate", DefenceType.Light);
public class CruiserRoundsman() : Roundsman("Human_Cruiser", DefenceType.Middle);

/// <summary>Launches any ship that can be paid for, into any lane.</summary>
public class Gambler : ButtonPresser
{
    protected override int NextLane() => TavoRandom.Range(0, lanes.Length);

    protected override Kz2BattleUnitButton NextShip()
    {
        Kz2BattleUnitButton[] lit = [.. ShipButtons.Where(button => button.CanBuild(1))];
        return lit.Length == 0 ? null : lit[TavoRandom.Range(0, lit.Length)];
    }
}

/// <summary>Sends everything into the lane that mends ships: each kind in turn, flagship, commander and skill.</summary>
public class Bull : Captain
{
    int nextShip;

    protected override bool GiveOrder() => CastSkill(MendingLane) || SendFlagship(MendingLane) || SendCommander(MendingLane) || SendNextShip();

    bool SendNextShip()
    {
        var ships = ShipButtons;
        if (ships.Length == 0 || !Launch(ships[nextShip % ships.Length], MendingLane, 1)) return false;
        nextShip++;
        return true;
    }
}

/// <summary>Only watches.</summary>
public class Bystander : Captain
{
    protected override bool GiveOrder() => false;
}
