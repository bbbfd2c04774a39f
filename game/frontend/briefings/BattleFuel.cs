using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a battle asks of the player before it begins: fuel, and room for the parts that it may bring.</summary>
public static class BattleFuel
{
    /// <summary>Why the player cannot begin a battle of this cost; null when they can.</summary>
    public static string Refusal(int cost)
    {
        if (KzWorldData.playerInfo.fuel < cost) return KzUIUtils.Msg("NoEnoughFuel");
        return KzWorldData.parts.isFull ? KzUIUtils.Msg("PartCapacityLimit") : null;
    }

    /// <summary>For the check of a button that starts a battle.</summary>
    public static bool Check(TavoButton button, int cost)
    {
        if (Refusal(cost) is not { } reason) return true;
        button.errorMsg = reason;
        return false;
    }

    /// <summary>Pays for a battle, which begins only when the server has taken the fuel. Until it answers, the screen waits.</summary>
    /// <returns>Whether the server was asked at all.</returns>
    public static bool Pay(TavoNetButton button, int cost, Action onPaid, Action onRefused)
    {
        var request = DataAPI.PlayerInfo_FuelCost(cost);
        if (!Answers.WasSent(request)) return false;
        request.AddRspSucc(_ => onPaid()).AddRspFail(_ => onRefused());
        button.RTRequestMode(request);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        return true;
    }
}
