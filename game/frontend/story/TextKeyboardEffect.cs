using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Types the text beside it. One of several sections (key_1, key_2 …) gives way to the next after a pause.</summary>
public class TextKeyboardEffect : Component
{
    const float latinShare = 0.33f, laterSectionPause = 2;

    public bool autoShowWhenEnabled, useUnscaleTime = true;
    public float delay, charDuration = 0.03f, stopTimeWhenSectionEnd = 2;

    /// <summary>The text comes from the language files: from this file, category and key.</summary>
    public bool loadFromLang, multiSection;
    public TextLocalizationType langType = TextLocalizationType.UI;
    public string type = "", key = "";

    TypedText typed;
    float _nextDuration, _nextAddTimer, _stopTimer, _delayTimer, _suggestMaxTime;
    int section = 1;

    public bool isComplete { get; private set; }

    Text text => Get<Text>();

    protected override void Enabled()
    {
        if (!autoShowWhenEnabled) return;
        RefreshFromLang();
        Show(delay, charDuration, -1);
    }

    public void RefreshFromLang()
    {
        if (!loadFromLang) return;
        section = 1;
        text.Content = TavoLocalization.Get((int)langType, type, multiSection ? key + "_1" : key);
    }

    /// <summary>Writes a text and begins to type it.</summary>
    public void Type(string content, float delay)
    {
        text.Content = content;
        Show(delay, -1, -1);
    }

    /// <summary>Begins to type what the text says now. A negative time stays as it was.</summary>
    public void Show(float delay, float charDuration, float stopTimeWhenSectionEnd)
    {
        Take(delay, charDuration, stopTimeWhenSectionEnd);
        Begin();
    }

    /// <summary>Types what the text says now. To keep to the suggested time it shortens the pause at the end, and if need be types faster.</summary>
    public void ShowWithMaxTime(float suggestMaxTime, float delay, float charDuration, float stopTimeWhenSectionEnd)
    {
        Take(delay, charDuration, stopTimeWhenSectionEnd);
        _suggestMaxTime = suggestMaxTime;
        if (suggestMaxTime < this.charDuration * typed.Length) this.charDuration = suggestMaxTime / (typed.Length + 1);
        this.stopTimeWhenSectionEnd = MathF.Min(this.stopTimeWhenSectionEnd, suggestMaxTime - this.charDuration * typed.Length);
        Begin();
    }

    void Take(float newDelay, float newCharDuration, float newStopTime)
    {
        // Begun anew while it types, it must not take its own hidden rest for the text.
        if (typed == null || text.Content != typed.ToString()) typed = new TypedText(text.Content);
        if (newDelay >= 0) delay = newDelay;
        if (newCharDuration >= 0) charDuration = newCharDuration;
        if (newStopTime >= 0) stopTimeWhenSectionEnd = newStopTime;
    }

    void Begin()
    {
        typed.Typed = 0;
        isComplete = false;
        _nextAddTimer = 0;
        _stopTimer = stopTimeWhenSectionEnd;
        _delayTimer = delay;
        _nextDuration = TypedText.isLatin ? latinShare * charDuration : charDuration;
        text.Content = typed.ToString();
    }

    protected override void Frame()
    {
        if (typed == null || isComplete) return;
        var time = useUnscaleTime ? Clock.RealDelta : Clock.Delta;
        if (_delayTimer > 0) _delayTimer -= time;
        else if (!typed.IsComplete) TypeOn(time);
        else if ((_stopTimer -= time) < 0) NextSection();
    }

    void TypeOn(float time)
    {
        if ((_nextAddTimer += time) <= _nextDuration) return;
        // Several at once when frames are slow, or the line would be taken away half written.
        for (; _nextAddTimer > _nextDuration && !typed.IsComplete; _nextAddTimer -= _nextDuration) typed.Typed++;
        text.Content = typed.ToString();
    }

    void NextSection()
    {
        var next = multiSection ? TavoLocalization.GetEmptyIfNull((int)langType, type, $"{key}_{++section}") : "";
        isComplete = next == "";
        if (isComplete) return;
        text.Content = next;
        if (_suggestMaxTime > 0) ShowWithMaxTime(_suggestMaxTime, -1, -1, -1);
        else Show(-1, -1, -1);
        _stopTimer = laterSectionPause;
    }
}
