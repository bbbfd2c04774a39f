using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The fuel in the account bar, and how far the next unit has come.</summary>
public class KzFuelPanel : Component
{
    public Text textFuel, textFuelRecover;
    public Image imageFuelRecoverProcess;

    (int Fuel, int Second) shown;

    static DataPlayerInfo tank => KzWorldData.playerInfo;

    protected override void Created() => Object.GetOrAdd<Button>().Click += Explain;

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        var now = (tank.fuel, TavoNetworkTime.time.Second);
        if (now == shown) return;
        shown = now;
        textFuel.Content = $"{tank.fuel}/{tank.maxFuel}";
        textFuelRecover.Content = tank.fuel < tank.maxFuel ? TavoLocalization.FormatUI("FuelRecover", tank.GetFuelAddLeftTime()) : "";
        imageFuelRecoverProcess.FillAmount = tank.GetFuelAddLeftRate();
    }

    void Explain()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var text = $"{TavoLocalization.Get("Fuel")} {tank.fuel}/{tank.maxFuel}\n{TavoLocalization.Get("DefaultDesc", "Fuel")}";
        Cells.Explain(this, text, new Vector2(0, -2));
    }
}

/// <summary>The keys for drivers' seats in the account bar.</summary>
public class KzDriverSlotKeyPanel() : ExplainedBalancePanel(100, "PlayerItem")
{
    protected override string key => PlayerItemName.DriverSlotKey;
    protected override int balance => KzWorldData.items[key];
}
