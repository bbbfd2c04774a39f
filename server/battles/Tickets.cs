using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// Fuel buys a ticket for one battle, and the result of that battle uses it. It is kept with the player, so that a
/// restart in between costs nobody the battle.
/// </summary>
sealed class Ticket
{
    const string section = "ticket";

    public bool IsOpen;

    [Event("playerInfo.fuelCost", Records = "fuelCost")]
    static void Buy(Request request)
    {
        var misc = ConfigMisc._;
        var amount = request.Read<Tank.Cost>("fuelCost").FuelCost;
        if (amount != misc.BattleFuelCost && amount != misc.BattlePirateFuelCost && amount != misc.BattleEndlessFuelCost) throw new Refusal($"No battle costs {amount} fuel.");
        request.Player.Get<Ticket>(section).IsOpen = true;
    }

    /// <summary>False when no battle was paid for.</summary>
    public static bool Use(Player player)
    {
        var ticket = player.Get<Ticket>(section);
        var wasOpen = ticket.IsOpen;
        ticket.IsOpen = false;
        return wasOpen;
    }
}
