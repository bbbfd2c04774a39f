using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Toggles for one option: they show what is stored whenever they appear, and store what the player clicks.</summary>
[Needs(typeof(TavoToggleGroup))]
public abstract class OptionToggleGroup : Component
{
    bool _start;

    /// <summary>One for each value of the option, in their order.</summary>
    protected abstract TavoToggle[] Choices { get; }
    protected abstract int Stored { get; }
    protected abstract void Choose(int choice);

    protected override void Created()
    {
        foreach (var toggle in Choices) toggle.onValueChanged = OnValueChanged;
    }

    protected override void Start()
    {
        _start = true;
        Enabled();
    }

    protected override void Enabled()
    {
        if (!_start) return;
        Get<TavoToggleGroup>().InitDefaultInStart();
        Choices[Math.Clamp(Stored, 0, Choices.Length - 1)].SetValue(true, false);
    }

    void OnValueChanged(TavoToggle toggle, bool isOn, TriggerType trigger)
    {
        if (isOn && trigger == TriggerType.UIClick) Choose(Array.IndexOf(Choices, toggle));
    }
}

/// <summary>How rich the effects of a battle are, at the usual play speed or at faster ones.</summary>
public class KzDisplayEffectLevelToggleGroup : OptionToggleGroup
{
    public TavoToggle high, middle, low, powerSaveing;
    public bool isBattleFastSpeed;

    TavoPerfEnum<DisplayEffectLevel> Option => isBattleFastSpeed ? KzOption.displayEffectLevelFastSpeed : KzOption.displayEffectLevelNormal;

    protected override TavoToggle[] Choices => [high, middle, low, powerSaveing];
    protected override int Stored => (int)Option.value;

    protected override void Choose(int choice)
    {
        Option.value = (DisplayEffectLevel)choice;
        if (Common.gameState == GameState.Lobby) SystemOptionHelper.ApplyDisplayEffectLevel(false);
    }
}

/// <summary>How finely pictures are drawn.</summary>
public class KzDisplayEffectTextureQualityToggleGroup : OptionToggleGroup
{
    const string highName = "Normal", lowName = "Low";

    public TavoToggle high, low;

    protected override TavoToggle[] Choices => [high, low];
    protected override int Stored => Quality.Name == highName ? 0 : 1;
    protected override void Choose(int choice) => Quality.Name = choice == 0 ? highName : lowName;
}

/// <summary>Sixty frames a second, or thirty.</summary>
public class KzDisplayFrameLevelToggleGroup : OptionToggleGroup
{
    public TavoToggle high, middle;

    protected override TavoToggle[] Choices => [high, middle];
    protected override int Stored => (int)KzOption.displayFrameLevel.value;

    protected override void Choose(int choice)
    {
        KzOption.displayFrameLevel.value = (DisplayFrameLevel)choice;
        SystemOptionHelper.ApplyDisplayFrame();
    }
}
