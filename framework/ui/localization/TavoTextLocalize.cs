using System.Collections;
using System.Globalization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Shows a text of the player's language, with its font. Until the texts are loaded nothing is seen.
/// Templates write it short: <c>&lt;Label text="UI/Button/OK"/&gt;</c>.
/// </summary>
public abstract class TextLocalize : Component, ILanguageChanged
{
    public enum UISourceFrom { Key, Name, Text }

    /// <summary>Where the key comes from: the field below, the object's name, or the text that the control was laid out with.</summary>
    public UISourceFrom sourceFrom = UISourceFrom.Text;
    public string key = "", type = "";

    /// <summary>The value that stands at {0}.</summary>
    public string param = "";
    public TextLocalizationType langType = TextLocalizationType.UI;

    /// <summary>File, category and key in one: "UI/Button/OK". It wins over the fields above.</summary>
    public string text = "";
    public bool disableTextTransfer, disableFontTransfer;
    public int fontIndex;

    /// <summary>Sizes of single languages by their code: "En,-4;Zh,2".</summary>
    public string specialCaseAdjust = "";

    protected bool _defaultUISource = true;
    bool _start, _langReady;
    int _langId;

    protected abstract string content { get; set; }
    protected abstract void Hide();
    protected abstract void Reveal();

    protected override void Created()
    {
        if (_defaultUISource) key = sourceFrom switch { UISourceFrom.Name => Name, UISourceFrom.Text => content, _ => key };
    }

    protected override void Start() => Run(ShowWhenReady());

    IEnumerator ShowWhenReady()
    {
        _start = true;
        if (!disableTextTransfer) content = "";
        Hide();
        while (!TavoLocalization.initializeAndNoError) yield return null;
        Show();
    }

    protected override void Enabled()
    {
        if (_langReady) Transfer();
        else if (_start && TavoLocalization.initializeAndNoError) Show();
    }

    void Show()
    {
        Reveal();
        _langReady = true;
        Transfer();
    }

    void Transfer()
    {
        _TransferFont();
        _TransferText();
    }

    public virtual void LanguageChanged()
    {
        if (_langReady) Transfer();
    }

    /// <summary>From now on shows this text, whatever the template says.</summary>
    public virtual void Set(int langId, string type, string key, string param)
    {
        _defaultUISource = false;
        _langId = langId;
        this.type = type;
        this.key = key;
        this.param = param;
        if (_langReady) _TransferText();
    }

    /// <summary>Another value for {0}.</summary>
    public virtual void Refresh(string param)
    {
        this.param = param;
        if (_langReady) _TransferText();
    }

    protected virtual void _TransferText()
    {
        if (!disableTextTransfer)
            Write(_defaultUISource && text != "" ? TavoLocalization.GetByPath(text) : TavoLocalization.Get(file, category, key));
    }

    protected int file => _defaultUISource ? (int)langType : _langId;
    protected string category => _defaultUISource && string.IsNullOrEmpty(type) ? TavoLocalization.sceneName : type;

    // Shows a text with its value. One that wants more than one value leaves what is there.
    protected void Write(string found)
    {
        try { content = string.IsNullOrEmpty(param) ? found : TavoLocalization.FillIn(found, param); }
        catch (FormatException) { }
    }

    protected abstract void _TransferFont();

    /// <summary>The font of the language for this text, and how much larger it is written; null leaves all as it is.</summary>
    protected (Font font, int larger)? languageFont =>
        !TavoFontLocalizeMgr.enableFontLocalize || disableFontTransfer || TavoFontLocalizeMgr.fonts?.ElementAtOrDefault(fontIndex) is not { } font
            ? null : (font, extraSize + TavoFontLocalizeMgr.fontSizeAdjusts.ElementAtOrDefault(fontIndex));

    int extraSize
    {
        get
        {
            var extra = 0;
            foreach (var entry in specialCaseAdjust.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                var parts = entry.Split(',');
                if (!TavoLocalization.langEigen.Contains(parts[0], StringComparison.Ordinal)) continue;
                if (parts.Length < 2 || !int.TryParse(parts[1], CultureInfo.InvariantCulture, out var size)) break;
                extra = size;
            }
            return extra;
        }
    }
}

/// <summary>Texts of the interface.</summary>
[Kind("text")]
[Needs(typeof(Text))]
public class TavoTextLocalize : TextLocalize
{
    Text control;
    Font laidOutFont;
    float laidOutSize, laidOutMinSize, orignAlpha = 1;

    protected override string content { get => control.Content; set => control.Content = value; }

    protected override void Created()
    {
        control = Get<Text>();
        laidOutFont = control.Font;
        laidOutSize = control.Size;
        laidOutMinSize = control.MinSize;
        base.Created();
    }

    protected override void Hide()
    {
        orignAlpha = control.Alpha;
        control.Alpha = 0;
    }

    protected override void Reveal() => control.Alpha = orignAlpha;

    protected override void _TransferFont()
    {
        var (font, larger) = languageFont ?? (laidOutFont, 0);
        control.Font = font;
        // A text that shrinks to fit keeps its bounds when the language would be written smaller.
        if (laidOutMinSize > 0 && larger < 0) larger = 0;
        control.Size = laidOutSize + larger;
        if (laidOutMinSize > 0) control.MinSize = laidOutMinSize + larger;
    }
}

/// <summary>A text that keeps what it was laid out with when the language has none for it. No screen uses it at present.</summary>
public class TavoTextLocalizeKN : TavoTextLocalize
{
    string _orignText;

    protected override void Created()
    {
        base.Created();
        _orignText = content;
    }

    protected override void _TransferText()
    {
        if (disableTextTransfer) return;
        if (TavoLocalization.GetNullIfNull(file, category, key) is { } found) Write(found);
        else content = _orignText;
    }
}

/// <summary>Texts among the ships and planets. No screen uses it at present.</summary>
[Needs(typeof(WorldText))]
public class TavoTextMeshLocalize : TextLocalize
{
    WorldText control;
    Font laidOutFont;
    float laidOutSize;

    protected override string content { get => control.Content; set => control.Content = value; }

    protected override void Created()
    {
        control = Get<WorldText>();
        laidOutFont = control.Font;
        laidOutSize = control.Size;
        base.Created();
    }

    // An empty text is unseen already.
    protected override void Hide() { }
    protected override void Reveal() { }

    protected override void _TransferFont()
    {
        var (font, larger) = languageFont ?? (laidOutFont, 0);
        control.Font = font;
        control.Size = laidOutSize + larger;
    }
}
