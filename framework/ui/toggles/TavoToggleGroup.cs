using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Toggles of which one is on. With a name, the choice is remembered over restarts.</summary>
public class TavoToggleGroup : Component
{
    public bool allowAllOff;
    public string perfName = "";
    [NotAuthored] public List<TavoToggle> toggles = [];

    TavoPerfString perf;
    bool _init;

    protected override void Start() => InitDefaultInStart();

    protected override void Enabled()
    {
        if (!_init) return;
        foreach (var toggle in toggles.ToArray()) toggle.OnNotifyEnable();
    }

    // ---- who is on ----

    /// <summary>Begins with the remembered one, else with the one that is meant to be the first, else with any.</summary>
    public void InitDefaultInStart()
    {
        if (_init || toggles.Count == 0) return;
        var choice = toggles.Find(t => t.defaultState);
        if (perfName != "")
        {
            Remembered.Load(choice != null ? choice.perfValue : "");
            if (toggles.Find(t => t.perfValue != "" && t.perfValue == perf.value).Lives(out var known)) choice = known;
        }
        if (choice == null && !allowAllOff) choice = toggles[0];
        Begin(choice);
    }

    /// <summary>Begins with this one, or goes over to it without telling anybody.</summary>
    public void InitWithSpecialOn(TavoToggle toggleOn)
    {
        if (toggleOn == null)
        {
            if (_init && allowAllOff) SetOn(null, false);
            else InitDefaultInStart();
            return;
        }
        if (perfName != "") Remembered.Set(toggleOn.perfValue);
        if (_init) toggleOn._ChangeState(true, false, TriggerType.SetState);
        else Begin(toggleOn);
    }

    void Begin(TavoToggle choice)
    {
        _init = true;
        foreach (var toggle in toggles.ToArray())
            if (toggle != choice) toggle.OnNotifyInit(false);
        if (choice != null) choice.OnNotifyInit(true);
    }

    TavoPerfString Remembered => perf ??= new TavoPerfString("TavoToggleGroup_" + perfName);

    /// <summary>Turns the others off; the chosen one sees to itself.</summary>
    public void SetOn(TavoToggle toggleOn, bool callback) => ToggleTurnOn(toggleOn, callback, TriggerType.SetState);

    public void ToggleTurnOn(TavoToggle selected, bool valueChangeCallback, TriggerType triggerType)
    {
        perf?.Set(selected != null ? selected.perfValue : "");
        foreach (var toggle in toggles.ToArray())
            if (toggle != selected) toggle.OnNotifyOff(valueChangeCallback, triggerType);
    }

    // ---- who belongs to it ----

    public void _Register(TavoToggle toggle, bool register)
    {
        if (!register) toggles.Remove(toggle);
        else if (!toggles.Contains(toggle)) toggles.Add(toggle);
    }

    public void ManualRegister(TavoToggle toggle, bool register)
    {
        _Register(toggle, register);
        toggle.toggleGroup = register ? this : null;
    }

    /// <summary>For lists that change: begin, add and remove toggles, then end with the one that is on.</summary>
    public void BeginManualRegister(bool clearToggles)
    {
        if (clearToggles) toggles.Clear();
    }

    public void EndManualRegister(TavoToggle toggle)
    {
        _init = false;
        InitWithSpecialOn(toggle);
    }
}
