using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

// Ways to play without looking. The missions should forgive none of them for long.

/// <summary>Launches nothing but his cheapest ship, into one lane.</summary>
public class Dullard : Captain
{
    protected override bool GiveOrder() =>
        ShipButtons.MinBy(button => Purse.PriceOf(button.unitIdx)) is { } cheapest && Launch(cheapest, Battle.mission.id % lanes.Length, 1);
}

/// <summary>Sends Cruisers round the three lanes, or the ship that takes their place in his fleet, and flagships where he has just got to.</summary>
public class Roundsman : Captain
{
    int nextLane;

    protected override bool GiveOrder()
    {
        if (SendFlagship(nextLane)) return true;
        var cruiser = ShipButtons.MaxBy(button => (button.unitName == "Human_Cruiser", ClassOf(button) == DefenceType.Middle));
        if (cruiser == null || !Launch(cruiser, nextLane, 1)) return false;
        nextLane = (nextLane + 1) % lanes.Length;
        return true;
    }

    static DefenceType ClassOf(Kz2BattleUnitButton button) => SimpleUnitDefine.GetDefenceType(button.unitName);
}

/// <summary>Sends all that he has into the lane that mends his ships: each kind in turn, flagship, commander and skill.</summary>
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
