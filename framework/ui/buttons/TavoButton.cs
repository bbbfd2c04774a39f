using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A button whose screen says whether it may be pressed. When it may not, it looks dimmed but still answers a click, so
/// that the player can be told why.
/// </summary>
[Needs(typeof(Button))]
public class TavoButton : Component
{
    const float dimmed = 0.35f;

    // What is heard at a click, at one in vain, and when the result has come. A button without sounds of its own clicks like all others.
    [NotAuthored] public Enum clickAudio, errorAudio, clickAsyncResultAudio;
    public string clickAudioName = "", errorAudioName = "", clickAsyncResultAudioName = "";
    public AudioClip clickAudioClip, errorAudioClip, clickAsyncResultAudioClip;

    /// <summary>Why the button may not be pressed: the screen writes it in its check, and shows it in its error handler.</summary>
    public string errorMsg = "";

    /// <summary>Asks the screen again every few frames.</summary>
    public bool autoCheck;

    /// <summary>A click begins something that ends with <see cref="ClickAsyncResult"/>; until then the button is dead.</summary>
    public bool isClickAsyncResult;

    public Text textTitle, textTips;
    public Image imageIcon, imageLight;

    float _autoCheckTimer;
    bool _interactable = true;
    Color titleColor, iconColor, lightColor;
    Action<TavoButton> _onClick, _onClickError;
    Func<TavoButton, bool> _onCheck;
    Action<TavoButton, object> _onClickAsyncResult;

    public bool inWaitingAsyncResult { get; private set; }
    protected Button button { get; private set; }

    public void AddListener(Action<TavoButton> onClick, Func<TavoButton, bool> onCheck, Action<TavoButton> onClickError) =>
        AddListener(onClick, null, onCheck, onClickError);

    public void AddListener(Action<TavoButton> onClick, Action<TavoButton, object> onClickAsyncResult,
        Func<TavoButton, bool> onCheck, Action<TavoButton> onClickError)
    {
        _onClick = onClick;
        _onClickAsyncResult = onClickAsyncResult;
        _onCheck = onCheck;
        _onClickError = onClickError;
    }

    protected override void Created()
    {
        textTitle = Part("Text", textTitle);
        textTips = Part("Tips", textTips);
        imageIcon = Part("Icon", imageIcon);
        imageLight = Part("Light", imageLight);
        titleColor = ColorOf(textTitle);
        iconColor = ColorOf(imageIcon);
        lightColor = ColorOf(imageLight);
        button = Get<Button>();
        button.Click += OnClick;
        ShowState();    // its screen may have set the state before the button was first shown
    }

    T Part<T>(string name, T given) where T : class => Object.Find(name) is { } child && child.Get<T>() is { } own ? own : given;
    static Color ColorOf(Graphic graphic) => graphic != null ? graphic.Color : Color.White;

    protected override void Start()
    {
        clickAudio ??= TavoUISoundPlayer.GetAudioType(TavoUISoundId.Click);
        errorAudio ??= TavoUISoundPlayer.GetAudioType(TavoUISoundId.Error);
    }

    protected override void Enabled()
    {
        if (autoCheck) UpdateState();
        inWaitingAsyncResult = false;
    }

    protected override void Frame()
    {
        if (!autoCheck || isClickAsyncResult && inWaitingAsyncResult) return;
        _autoCheckTimer += Clock.FixedStep;
        if (_autoCheckTimer <= 0.1f) return;
        UpdateState();
        _autoCheckTimer = 0;
    }

    /// <summary>Whether it looks as if it could be pressed. A click on it is answered either way.</summary>
    public bool interactable
    {
        get => _interactable;
        set
        {
            _interactable = value;
            if (button != null) ShowState();
        }
    }

    void ShowState()
    {
        if (textTitle != null) textTitle.Color = _interactable ? titleColor : Palette.Red;
        Dim(imageIcon, iconColor);
        Dim(imageLight, lightColor);
    }

    void Dim(Graphic graphic, Color color)
    {
        if (graphic != null) graphic.Color = _interactable ? color : color.WithAlpha(color.A * dimmed);
    }

    public virtual void UpdateState() => interactable = _onCheck == null || _onCheck(this);

    protected virtual void OnClick()
    {
        if (!AnswerClick()) return;
        if (!isClickAsyncResult)
        {
            Recheck();
            return;
        }
        inWaitingAsyncResult = true;
        button.Interactable = false;
    }

    /// <summary>Sound and handler of the click; false when the button could not be pressed.</summary>
    protected bool AnswerClick()
    {
        if (_interactable)
        {
            PlayClickSound();
            _onClick?.Invoke(this);
            return true;
        }
        PlayErrorSound();
        _onClickError?.Invoke(this);
        return false;
    }

    protected void Recheck()
    {
        if (_onCheck != null) interactable = _onCheck(this);
    }

    public void ClickAsyncResult(object data)
    {
        _onClickAsyncResult?.Invoke(this, data);
        inWaitingAsyncResult = false;
        button.Interactable = true;
        PlayClickAsyncResultSound();
        Recheck();
    }

    // ---- sounds ----

    public void PlayClickSound() => TavoUISoundPlayer.Play(clickAudioClip, clickAudioName, clickAudio);
    public void PlayErrorSound() => TavoUISoundPlayer.Play(errorAudioClip, errorAudioName, errorAudio);
    public void PlayClickAsyncResultSound() => TavoUISoundPlayer.Play(clickAsyncResultAudioClip, clickAsyncResultAudioName, clickAsyncResultAudio);
}
