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

    static DataPlayerInfo tank => WorldData.playerInfo;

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

/// <summary>The keys for drivers' seats in the account bar. A change is counted up or down.</summary>
public class KzDriverSlotKeyPanel : Component
{
    const string key = PlayerItemName.DriverSlotKey;

    public Text textValue;

    TavoGradientNumber shown;

    protected override void Created() => Object.GetOrAdd<Button>().Click += Explain;

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        shown ??= new TavoGradientNumber(WorldData.items[key], 100, 0.2f);
        shown.Set(WorldData.items[key]);
        textValue.Content = new TavoAmount((int)MathF.Round(shown.Get())).Abbreviate().ToString();
        shown.Update(Clock.RealDelta);
    }

    void Explain()
    {
        if (!GameClient.isLoginOK) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var held = new TavoAmount(WorldData.items[key]).ThousandSeparate();
        var text = $"{TavoLocalization.Get("PlayerItem", key)} {held}\n{TavoLocalization.Get("PlayerItemDesc", key)}";
        Cells.Explain(this, text, new Vector2(0, -2));
    }
}
