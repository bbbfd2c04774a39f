namespace Lampwarden.Game;

/// <summary>Takes all input away while its owner is at work. The owner must let go of it even when switched off in the middle of that.</summary>
public sealed class InputHold
{
    bool isOn;

    public void Set(bool on)
    {
        if (isOn == on || FullScreenBlockController.instance == null) return;
        isOn = on;
        if (on) FullScreenBlockController.instance.inputBlock.Show();
        else FullScreenBlockController.instance.inputBlock.Hide();
    }
}
