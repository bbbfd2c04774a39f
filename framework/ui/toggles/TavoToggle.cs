using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Why a toggle reports its state.</summary>
public enum TriggerType { UIClick, SetState, Enable, Start, SetValue = SetState }

/// <summary>
/// A tab, or one of several choices. Its group turns the others off; what it looks like when it is on is a picture, a
/// layer, or both.
/// </summary>
[Needs(typeof(Button))]
public class TavoToggle : Component
{
    const float fadeTime = 0.15f;

    public TavoToggleGroup toggleGroup;
    public bool fade;
    public Image imageOn;
    public CanvasGroup cgTargetOn;

    /// <summary>The toggle that its group begins with.</summary>
    public bool defaultState;

    /// <summary>By what text the group remembers this toggle; its name when there is nothing else.</summary>
    public string perfValue = "";

    /// <summary>Asks <see cref="onCheck"/> whenever it appears.</summary>
    public bool autoCheck;

    [NotAuthored] public Action<TavoToggle, bool, TriggerType> onValueChanged;

    /// <summary>Called at every click, even when the toggle may not be chosen: to say why.</summary>
    [NotAuthored] public Action<TavoToggle> onClick;
    [NotAuthored] public Func<TavoToggle, bool> onCheck;
    [NotAuthored] public string uninteractableMsg = "";
    public Text textLabel, textDesc;

    float orginImageOnAlpha;
    Color _colorOrignLabel, _colorOrignDesc;
    bool _interactable = true;

    // Whether the toggle has been seen. A list may tell its toggles what they are before their looks are known.
    bool wasSeen;

    public bool isOn { get; private set; }

    protected override void Created()
    {
        if (toggleGroup != null) toggleGroup._Register(this, true);
        Get<Button>().Click += OnClick;
        (textLabel, _colorOrignLabel) = TextOf(textLabel, "Label");
        (textDesc, _colorOrignDesc) = TextOf(textDesc, "Desc");
        if (perfValue == "") perfValue = Name;
        if (imageOn != null)
        {
            orginImageOnAlpha = imageOn.Alpha;
            imageOn.CatchesHits = false;
        }
        if (cgTargetOn != null) cgTargetOn.CatchesHits = false;
        wasSeen = true;
        ShowAll(0);
    }

    protected override void Destroyed()
    {
        if (toggleGroup != null) toggleGroup._Register(this, false);
    }

    (Text, Color) TextOf(Text given, string child)
    {
        var text = given != null ? given : Object.Find(child)?.Get<Text>();
        return (text, text != null ? text.Color : default);
    }

    protected override void Start()
    {
        if (toggleGroup == null) TavoLog.Warning("TavoToggle: toggleGroup == null", this);
    }

    protected override void Enabled()
    {
        if (autoCheck) UpdateState();
    }

    public void UpdateState() => interactable = onCheck == null || onCheck(this);

    /// <summary>Whether it may be chosen. If not it looks as if it were off, and keeps its state.</summary>
    public bool interactable
    {
        get => _interactable;
        set
        {
            _interactable = value;
            if (wasSeen) ShowAll(fadeTime);
        }
    }

    void ShowAll(float time)
    {
        ShowState(_interactable && isOn, time);
        Paint(textLabel, _colorOrignLabel);
        Paint(textDesc, _colorOrignDesc);
    }

    void Paint(Text text, Color own)
    {
        if (text != null) text.Color = _interactable ? own : new Color(0.5f, 0.5f, 0.5f, own.A);
    }

    // ---- changing ----

    void OnClick()
    {
        onClick?.Invoke(this);
        if (_interactable) _ChangeState(!isOn, true, TriggerType.UIClick);
    }

    public void SetValue(bool value, bool valueChangeCallback)
    {
        if (_interactable) _ChangeState(value, valueChangeCallback, TriggerType.SetState);
    }

    public void _ChangeState(bool value, bool valueChangeCallback, TriggerType triggerType)
    {
        if (value == isOn) return;
        if (toggleGroup == null)
        {
            Turn(value, valueChangeCallback, triggerType);
            return;
        }
        // One can be turned off only when another has been turned on, unless the group may be all off.
        var isAllowed = value || toggleGroup.allowAllOff;
        if (isAllowed) toggleGroup.ToggleTurnOn(value ? this : null, valueChangeCallback, triggerType);
        if (triggerType == TriggerType.UIClick) TavoUISoundPlayer.Play(isAllowed ? TavoUISoundId.Click : TavoUISoundId.Error);
        if (value) Turn(true, valueChangeCallback, triggerType);
    }

    void Turn(bool value, bool isTold, TriggerType triggerType)
    {
        isOn = value;
        if (wasSeen) ShowState(value, fadeTime);
        if (isTold) onValueChanged?.Invoke(this, value, triggerType);
    }

    // ---- from the group ----

    public void OnNotifyOff(bool valueChangeCallback, TriggerType triggerType)
    {
        if (isOn) Turn(false, valueChangeCallback, triggerType);
    }

    public void OnNotifyInit(bool value) => Turn(value, true, TriggerType.Start);
    public void OnNotifyEnable() => onValueChanged?.Invoke(this, isOn, TriggerType.Start);

    // ---- the look ----

    void ShowState(bool state, float time)
    {
        Tween.Kill(this);
        if (imageOn != null)
        {
            if (fade) imageOn.FadeTo(state ? orginImageOnAlpha : 0, time).OnRealTime().Tag(this);
            else imageOn.On = state;
        }
        if (cgTargetOn == null) return;
        if (fade) cgTargetOn.FadeTo(state ? 1 : 0, time).OnRealTime().Tag(this);
        else cgTargetOn.Alpha = state ? 1 : 0;
    }
}

/// <summary>
/// A toggle without a group. It begins off and remembers nothing: what the player is known to like only goes into
/// <see cref="defaultState"/>. No screen uses it at present.
/// </summary>
[Needs(typeof(Button))]
public class TavoSingleToggle : Component
{
    public Image imageOn;
    public bool defaultState;
    public string perfName = "";
    [NotAuthored] public Action<bool, TriggerType> onValueChanged;

    public bool isOn { get; private set; }

    protected override void Created()
    {
        Get<Button>().Click += () => _ChangeValue(!isOn, true, TriggerType.UIClick);
        if (perfName == "") return;
        var perf = new TavoPerfBool("TavoSingleToggle_" + perfName);
        perf.Load(defaultState);
        defaultState = perf;
    }

    protected override void Enabled() => onValueChanged?.Invoke(isOn, TriggerType.Enable);
    protected override void Start() => onValueChanged?.Invoke(isOn, TriggerType.Start);

    public void SetValue(bool value, bool valueChangeCallback) => _ChangeValue(value, valueChangeCallback, TriggerType.SetValue);

    public void _ChangeValue(bool value, bool valueChangeCallback, TriggerType triggerType)
    {
        if (value == isOn) return;
        isOn = value;
        if (valueChangeCallback) onValueChanged?.Invoke(value, triggerType);
        if (triggerType == TriggerType.UIClick) TavoUISoundPlayer.Play(TavoUISoundId.Error);
    }
}
