using System.Collections;
using Lampwarden.Engine;
using static Lampwarden.Framework.TavoUIGuideInfoCondition;

namespace Lampwarden.Framework;

/// <summary>
/// Carries out one step of a lesson after the other. The screen is covered from the moment a step is taken up; whatever
/// goes wrong then ends the step, never the game.
/// </summary>
public class TavoUIGuideItemExcutor : Component
{
    const float checkInterval = 0.05f;

    /// <summary>Seconds that a covered screen may wait for something that the player cannot bring about.</summary>
    const float patience = 20;
    const int mostTries = 40;

    readonly List<TavoUIGuideFunction> function = [];
    TavoUIGuideFocus[] focus;
    TavoUIGuidePointer pointer;
    TavoUIGuideInfoItem item;
    TavoTimeScaleSetting timeScaleSetting;
    TavoPauseSetting pauseSetting;
    bool hasBegun;
    float helplessFor;
    int tries;

    public bool inWorking { get; private set; }

    TavoUIGuide guide => TavoUIGuide.instance;

    TavoUIGuideMask mask => item.mask?.mode switch
    {
        TavoUIGuideInfoMask.MaskMode.Focus => guide.focusMask,
        TavoUIGuideInfoMask.MaskMode.AllAndBG => guide.maskBG,
        TavoUIGuideInfoMask.MaskMode.All => guide.maskNoBG,
        _ => null,
    };

    // ---- a step, from its beginning to its end ----

    public void Excute(TavoUIGuideInfoItem item)
    {
        if (inWorking) return;
        ForgetWaits();
        this.item = item;
        inWorking = true;
        hasBegun = false;
        helplessFor = 0;
        tries = 0;
        pointer = null;
        if (item.pause) (timeScaleSetting, pauseSetting) = (TavoTimeScaleManager.Pause(), TavoPauseManager.Pause());
        // Whoever is free to open a popup must be able to close it, or a step that waits for the dialog under it would never end.
        guide.enablePopupWindowTouchToClose = item.enablePopupWindowTouchToClose || !item.coversScreen;
        guide.touchContinueTips.IsOn = guide.inputWaitTips.IsOn = false;
        guide.canvasGroupTextMain.Alpha = 0;
        guide.inputBlock.IsOn = false;
        if (mask != null) mask.Show();
        Try(() =>
        {
            FindFunctions();
            if (item.pointer is { name: not "" } shown) pointer = guide.nodePointer.Find(shown.name)?.Get<TavoUIGuidePointer>();
            WaitFor(item.enterCondition, f => f.EnterCondition(), _Execute);
        });
    }

    // What fails in a step must not leave the screen covered.
    void Try(Action action)
    {
        try { action(); }
        catch (Exception error)
        {
            TavoLog.Exception(error, $"A step of the guide ({item?.mask?.textKey})");
            _EndExcute();
        }
    }

    void ForgetWaits()
    {
        StopAll();
        Tween.Kill(this);
    }

    void FindFunctions()
    {
        function.Clear();
        foreach (var info in item.function ?? [])
        {
            if (info.name == "") continue;
            try
            {
                var part = PartNamed(info.name);
                part.Init(info, item);
                function.Add(part);
            }
            catch (Exception error)
            {
                TavoLog.MWarning("TavoUIGuideItemExcutor", $"Function cannot find or create, name={info.name},ex={error.Message}");
            }
        }
    }

    TavoUIGuideFunction PartNamed(string name)
    {
        if ((guide.nodeFunction.Find(name)?.Get<TavoUIGuideFunction>()).Lives(out var known)) return known;
        var className = "Function_" + name;
        if (!Registry<TavoUIGuideFunction>.Has(className)) throw new KeyNotFoundException($"There is no class \"{className}\".");
        return (TavoUIGuideFunction)UiRect.New(name, guide.nodeFunction).Object.Add(Registry<TavoUIGuideFunction>.Find(className));
    }

    void _Execute() => Try(() =>
    {
        ForgetWaits();
        hasBegun = true;
        helplessFor = 0;
        focus = [AreaAt(0), AreaAt(1)];
        var leave = item.leaveCondition;
        if (mask != null) mask.Execute(focus, item.mask, leave.isInputAction ? _EndExcute : null, leave.isInputAction ? leave.time : 0);
        foreach (var part in function) part.OnFocusCheck(focus);
        if (pointer != null) pointer.Show(focus, item.pointer);
        foreach (var part in function) part.Show(focus);
        if (item.mask is { textKey: not "" } said) guide.ShowText(said.textKey, said.textPosition, said.textKeyPosYAdjust);
        else guide.HideText();
        if (leave.isInputAction) ShowTips(leave);
        else if (leave.condition != ConditionType.AtOnce) WaitFor(leave, f => f.LeaveCondition(), _EndExcute);
    });

    TavoUIGuideFocus AreaAt(int index) => new(item.focus?.ElementAtOrDefault(index));

    void _EndExcute()
    {
        if (!inWorking) return;
        inWorking = false;
        ForgetWaits();
        LetGameRun();
        guide.canvasGroupTextMain.Alpha = 0;
        guide.HideText();
        if (mask != null) mask.Hide();
        guide.inputBlock.IsOn = true;
        guide.touchContinueTips.IsOn = guide.inputWaitTips.IsOn = false;
        if (pointer != null) pointer.Hide();
        focus = null;
        foreach (var part in function)
            if (part != null) Try(part.Hide);
    }

    void LetGameRun()
    {
        if (timeScaleSetting != null) TavoTimeScaleManager.Unset(timeScaleSetting);
        if (pauseSetting != null) TavoPauseManager.Unset(pauseSetting);
        timeScaleSetting = null;
        pauseSetting = null;
    }

    /// <summary>Ends the step that runs, if one does.</summary>
    public void End() => _EndExcute();

    protected override void Destroyed() => LetGameRun();

    // ---- below the text ----

    void ShowTips(TavoUIGuideInfoCondition leave)
    {
        var darkens = item.mask.inputWaitTipsShowMaskPanel;
        if (item.mask.inputAction == TavoUIGuideInputActionType.TouchAnywhere)
        {
            Darken(guide.touchContinueTips, darkens);
            if (leave.time > 0) Tween.After(leave.time, () => guide.touchContinueTips.IsOn = true).OnRealTime().Tag(this);
            else guide.touchContinueTips.IsOn = true;
        }
        if (leave.time <= 0) return;
        Darken(guide.inputWaitTips, darkens);
        guide.inputWaitTips.IsOn = true;
        ShowSeconds(leave.time);
        Tween.Number(leave.time, 0, leave.time, ShowSeconds).Ease(Ease.Linear).OnRealTime().Tag(this).OnDone(() => guide.inputWaitTips.IsOn = false);
    }

    static void Darken(SceneObject tips, bool yes) => tips.Find("Mask").IsOn = yes;

    void ShowSeconds(float left) => guide.inputWaitTipsText.Refresh(MathF.Ceiling(left).ToString());

    // ---- waiting ----

    void WaitFor(TavoUIGuideInfoCondition condition, Func<TavoUIGuideFunction, bool> ask, Action then)
    {
        switch (condition.condition)
        {
            case ConditionType.WaitingTime:
                Tween.After(condition.time, then).OnRealTime().Tag(this);
                break;
            case ConditionType.GameObjectActive:
                Run(Check(() => Scene.Find(condition.value) != null, then));
                break;
            case ConditionType.GameObjectUnactive:
                Run(Check(() => Scene.Find(condition.value) == null, then));
                break;
            case ConditionType.Function when function.Count > 0:
                var asked = function.Find(f => f.infoFunction.name == condition.value).Lives(out var named) ? named : function[0];
                Run(Check(() => ask(asked), then));
                break;
            case ConditionType.Function:
                TavoLog.Error("TavoUIGuideItem's function not found:" + string.Join(",", (item.function ?? []).Select(f => f.name)));
                then();
                break;
            default:
                then();
                break;
        }
    }

    IEnumerator Check(Func<bool> isMet, Action then)
    {
        while (inWorking)
        {
            var isOver = false;
            Try(() => isOver = isMet());
            if (isOver)
            {
                then();
                yield break;
            }
            yield return Wait.RealSeconds(checkInterval);
        }
    }

    // ---- no step is a trap ----

    protected override void Frame()
    {
        if (!inWorking || !item.stopsPlayer || !guide.Get<CanvasGroup>().CatchesHits) return;
        var wait = hasBegun ? item.leaveCondition : item.enterCondition;
        if (wait.condition == ConditionType.WaitingTime || hasBegun && wait.isInputAction) return;
        var canAct = !item.coversScreen || hasBegun && mask.takesInput;
        if (canAct) CountVainTouches(wait);
        else TimeHelplessness(wait);
    }

    // Players may think, or walk away, for as long as they like. Only after many touches in vain does the step give way.
    void CountVainTouches(TavoUIGuideInfoCondition wait)
    {
        if (Input.Touches.Count == 0 || Input.Touches[0].Phase != TouchPhase.Began || ++tries <= mostTries) return;
        TavoLog.Info($"A step of the guide ({item.mask?.textKey}) ends after {mostTries} touches without {wait.condition} \"{wait.value}\".");
        _EndExcute();
    }

    // Ends a step in which the player can do nothing, since the table misnames what it waits for.
    void TimeHelplessness(TavoUIGuideInfoCondition wait)
    {
        helplessFor += Clock.RealDelta;
        if (helplessFor < patience) return;
        TavoLog.Error($"A step of the guide ({item.mask?.textKey}) has stopped the player for {patience} seconds, " +
            $"waiting in vain for {wait.condition} \"{wait.value}\". It ends.");
        _EndExcute();
    }
}
