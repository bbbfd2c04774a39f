using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The display over a battle of two fleets: a countdown while they fly in, then the clock, and how many ships each has left.</summary>
public abstract class FleetBattlePlayUI : Component
{
    const float countdown = 3;

    public Text textTime, textStartTimer;

    /// <summary>The panels of the player's fleet and of the enemy's.</summary>
    public FleetStrengthPanel panelFleet1, panelFleet2;

    protected abstract string FleetName(int side);

    protected override void Created() => textStartTimer.Content = "";

    /// <summary>Names the two fleets, once both stand.</summary>
    public void Init()
    {
        panelFleet1.fleetName = FleetName(0);
        panelFleet2.fleetName = FleetName(1);
    }

    public void SetFleetInfo(int fleet1Count, int fleet2Count)
    {
        panelFleet1.Show(fleet1Count);
        panelFleet2.Show(fleet2Count);
    }

    protected override void Frame()
    {
        var secondsLeft = (int)MathF.Ceiling(countdown - KzBattle.gameTimer);
        var isCounting = secondsLeft > 0;
        textStartTimer.Object.IsOn = isCounting;
        textTime.Object.Parent.IsOn = !isCounting;    // with its plate
        if (isCounting) textStartTimer.Content = secondsLeft.ToString();
    }
}

/// <summary>A fleet's name, and how many of its ships are left.</summary>
public class FleetStrengthPanel : Component
{
    public Text textFleetName;
    public Image imageLeft;

    [NotAuthored] public string fleetName = "";

    int shown = -1, most = 1;

    public void Show(int count)
    {
        if (count == shown) return;
        shown = count;
        most = Math.Max(most, count);
        textFleetName.Content = $"{fleetName}: {count}";
        imageLeft.FillAmount = (float)count / most;
    }
}
