namespace Lampwarden.Engine;

/// <summary>On or off. In a group, exactly one is on.</summary>
public class Toggle : Control, IPointerClick
{
    bool isOn, isAwake;
    ToggleGroup? group;

    /// <summary>Seen while the toggle is on, and while it is off; either may be missing.</summary>
    public SceneObject? OnMark { get; set; }
    public SceneObject? OffMark { get; set; }

    /// <summary>The group of which only one toggle is on. A toggle joins it when it wakes, or at once when it is awake already.</summary>
    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Members.Remove(this);
            group = value;
            if (isAwake) group?.Members.Add(this);
        }
    }

    /// <summary>Told of real changes only.</summary>
    public Action<bool>? ValueChanged;

    public bool IsOn { get => isOn; set => Turn(value, isSilent: false); }

    /// <summary>Changes it, and others of its group, without telling anybody.</summary>
    public void SetSilently(bool value) => Turn(value, isSilent: true);

    void Turn(bool value, bool isSilent)
    {
        if (isOn != value && (value || Group is not { AllowsNone: false })) Change(value, isSilent);
    }

    internal void Change(bool value, bool isSilent)
    {
        isOn = value;
        Show();
        if (value) Group?.TurnOthersOff(this, isSilent);
        if (!isSilent) ValueChanged?.Invoke(value);
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (Answers) IsOn = !isOn;
    }

    protected override void Created()
    {
        isAwake = true;
        Group?.Members.Add(this);
        Show();
    }

    protected override void Destroyed() => Group?.Members.Remove(this);

    void Show()
    {
        OnMark?.IsOn = isOn;
        OffMark?.IsOn = !isOn;
    }
}

/// <summary>Toggles of which one is on.</summary>
public sealed class ToggleGroup : Component
{
    internal readonly List<Toggle> Members = [];

    /// <summary>The one that is on may be switched off.</summary>
    public bool AllowsNone { get; set; }

    public Toggle? Current => Members.Find(t => t.IsOn);

    internal void TurnOthersOff(Toggle chosen, bool isSilent)
    {
        foreach (var other in Members.ToArray())
            if (other != chosen && other.IsOn) other.Change(false, isSilent);
    }

    // Turns the first toggle on when the file has none of them on.
    protected override void Start()
    {
        if (!AllowsNone && Current == null && Members.Count > 0) Members[0].SetSilently(true);
    }
}
