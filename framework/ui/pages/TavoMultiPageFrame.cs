using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Tabs over pages: choosing a tab lets its page take the place of the one that is seen.</summary>
public abstract class MultiPageFrame : Component
{
    /// <summary>Shows the selected page whenever the frame appears.</summary>
    public bool autoInitPageOnEnable;
    public TavoMultiPageSub[] panelSub = [];

    /// <summary>A page that opens shows the beginning of its list.</summary>
    public bool autoBackToTopWhenOpen = true;

    protected bool _start { get; private set; }

    protected virtual int currentSelect { get; set; }

    /// <summary>What holds the tabs; they take no clicks while the pages change.</summary>
    protected abstract SceneObject tabs { get; }
    protected abstract bool isReady { get; }
    protected abstract void SetTabs(int index);

    protected override void Created()
    {
        if (tabs != null) tabs.GetOrAdd<CanvasGroup>();
    }

    protected override void Start()
    {
        _start = true;
        if (autoInitPageOnEnable) InitPage(currentSelect);
    }

    public virtual void InitPage() => InitPage(currentSelect);

    /// <summary>Shows the page at once, and the tabs as they belong to it.</summary>
    public virtual void InitPage(int index)
    {
        currentSelect = index;
        SetTabs(index);
        for (var i = 0; i < panelSub.Length; i++)
        {
            if (i == index) panelSub[i].Show(false);
            else panelSub[i].Hide(false, null);
        }
    }

    /// <summary>Goes over to the page; the tabs stay as they are.</summary>
    public virtual void ChangePage(int index)
    {
        if (isReady) GoOverTo(index);
    }

    void GoOverTo(int index)
    {
        // The one that is seen leaves: the selected page may still be waiting for that.
        var leaving = Array.Find(panelSub, page => page.Object.IsOn).Lives(out var seen) ? seen : panelSub[currentSelect];
        leaving.ChangeTo(panelSub[index], true);
        currentSelect = index;
        if (autoBackToTopWhenOpen) panelSub[index].BackToTop();
    }

    protected virtual void OnPageChangeByToggle(int current, int dest)
    {
        if (!isReady) return;
        var lockTime = panelSub[current].time;
        GoOverTo(dest);
        if (tabs == null) return;
        var group = tabs.Get<CanvasGroup>();
        group.CatchesHits = false;
        Tween.After(lockTime, () => group.CatchesHits = true).OnRealTime().Tag(group);
    }
}

/// <summary>Pages with the plain toggles of the engine as tabs. No screen uses it at present.</summary>
public class TavoMultiPageFrame : MultiPageFrame
{
    public ToggleGroup toggleGroup;
    public Toggle[] toggle = [];

    bool _init;

    protected override SceneObject tabs => toggleGroup != null ? toggleGroup.Object : null;
    protected override bool isReady => _start && _init;

    protected override void Created()
    {
        base.Created();
        foreach (var tab in toggle)
        {
            tab.Group = toggleGroup;
            tab.ValueChanged += OnToggleValueChange;
        }
    }

    protected override void Enabled()
    {
        if (_start && autoInitPageOnEnable && !_init) InitPage(currentSelect);
    }

    protected override void Disabled() => _init = false;

    public override void InitPage(int index)
    {
        base.InitPage(index);
        _init = true;
    }

    protected override void SetTabs(int index)
    {
        if (index >= 0 && index < toggle.Length) toggle[index].SetSilently(true);
    }

    protected virtual void OnToggleValueChange(bool b)
    {
        if (!b || !isReady || !Object.IsActive || toggle.Count(t => t.IsOn) != 1) return;
        var chosen = Array.FindIndex(toggle, t => t.IsOn);
        if (chosen == currentSelect) return;
        TavoUISoundPlayer.Play(TavoUISoundId.Click);    // these toggles are silent
        OnPageChangeByToggle(currentSelect, chosen);
    }
}

/// <summary>With the game's own toggles as tabs.</summary>
public class TavoMultiPageFrame2 : MultiPageFrame
{
    public TavoToggleGroup toggleGroup;
    public TavoToggle[] toggle = [];

    protected override SceneObject tabs => toggleGroup != null ? toggleGroup.Object : null;
    protected override bool isReady => _start;

    protected override void Created()
    {
        base.Created();
        foreach (var tab in toggle)
        {
            tab.onValueChanged += OnToggleValueChange;
            if (toggleGroup != null) toggleGroup.ManualRegister(tab, true);
        }
    }

    protected override void Enabled()
    {
        if (_start && autoInitPageOnEnable) InitPage(currentSelect);
    }

    protected override void SetTabs(int index)
    {
        if (toggleGroup != null && index >= 0 && index < toggle.Length) toggleGroup.InitWithSpecialOn(toggle[index]);
    }

    protected virtual void OnToggleValueChange(TavoToggle t, bool b, TriggerType triggerType)
    {
        if (triggerType != TriggerType.UIClick || !_start) return;
        var chosen = Array.FindIndex(toggle, tab => tab.isOn);
        if (chosen >= 0 && chosen != currentSelect) OnPageChangeByToggle(currentSelect, chosen);
    }
}
