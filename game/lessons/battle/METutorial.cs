using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A mission event that makes a lesson of a battle. A lesson is one long task, written with the methods of this class: it says
/// something, points at it, slows the battle and waits until the player has done it. However the battle ends, nothing of
/// the lesson is left behind.
/// </summary>
public abstract class METutorial : MissionEvent
{
    /// <summary>How many ships are asked for when the player learns to send several at once.</summary>
    public const int multiBuildCount = 5;

    protected const int player = 0, enemy = 1;
    protected const float fadeTime = 0.5f;
    const float dimAlpha = 0.4f, unlockTime = 0.15f, endTextStay = 10;
    const string hpLock = "TutorialHpLock";

    /// <summary>How far the lesson has come; each one has its own numbers.</summary>
    public int _state { get; protected set; } = -1;

    protected TutorialPanel tutorialPanel { get; private set; }
    protected SceneObject dialogMain => tutorialPanel.dialogMain;

    Routine coProgress;
    readonly InputHold input = new();
    (string Key, int Count, int Goal) questWritten;
    string questLine = "";

    // ---- the task ----

    protected void FindPanel() => tutorialPanel = Scene.Find("PanelTutorial").Get<TutorialPanel>();

    protected void Teach(IEnumerator lesson) => coProgress = KzBattle.monoInstance.Run(AsOneTask(lesson));

    // Runs the lesson with all its parts as one task, so that stopping it stops whichever part is running. It rests while a dialog
    // holds the battle.
    static IEnumerator AsOneTask(IEnumerator lesson)
    {
        var parts = new Stack<IEnumerator>([lesson]);
        while (parts.TryPeek(out var part))
        {
            if (KzBattle.isGamePause || Common.pause) yield return null;
            else if (!part.MoveNext()) parts.Pop();
            else if (part.Current is IEnumerator inner) parts.Push(inner);
            else yield return part.Current;
        }
    }

    public override void OnGameStop()
    {
        coProgress?.Stop();
        coProgress = null;
        Tween.Kill(this);
        TavoTimeScaleManager.gameTimeScale = 1;
        BlockInput(false);
        if (tutorialPanel != null) tutorialPanel.Clear();
        TavoUIGuide.Close();
        TavoUIGuide.Hide(false);    // the player may have quit from the pause
        GlobalTutorial.Reset();
    }

    // ---- words ----

    /// <summary>Fades in the dialog, or an overlay of the panel.</summary>
    protected static void FadeIn(SceneObject thing, float time = fadeTime)
    {
        var group = thing.GetOrAdd<CanvasGroup>();
        Tween.Kill(group);
        thing.IsOn = true;
        group.Alpha = 0;
        group.FadeTo(1, time).OnRealTime();
    }

    protected static void FadeOut(SceneObject thing, float time = fadeTime)
    {
        var group = thing.GetOrAdd<CanvasGroup>();
        Tween.Kill(group);
        group.FadeTo(0, time).OnRealTime().OnDone(() => thing.IsOn = false);
    }

    /// <summary>Types a text into the dialog, in this many seconds at most.</summary>
    protected void Say(string key, float time) => tutorialPanel.TextOf(key).ShowWithMaxTime(time, -1, -1, -1);

    protected void OpenDialog(string key, float time)
    {
        FadeIn(dialogMain);
        Say(key, time);
    }

    protected void CloseDialog() => FadeOut(dialogMain);

    /// <summary>Says the last words. They stay for a while, and the dialog goes with them.</summary>
    protected IEnumerator SayFarewell(string key)
    {
        var text = tutorialPanel.TextOf(key);
        text.Show(-1, -1, endTextStay);
        yield return Wait.Until(() => text.isComplete);
        FadeOut(dialogMain, 0.2f);
    }

    /// <summary>A line for the battle's aim, which is asked for in every frame. {0} is the goal, {1} reads like "2/5".</summary>
    protected string QuestLine(string key, int count = 0, int goal = 0)
    {
        if (questWritten != (key, count, goal)) questLine = TavoLocalization.FormatSceneType("KzBattleTutorial", key, goal, $"{count}/{goal}");
        questWritten = (key, count, goal);
        return questLine;
    }

    /// <summary>The aim of the two lessons in which the player builds one ship, then several, and then wins.</summary>
    protected string BuildingTask(int built) => _state switch
    {
        1 => QuestLine("TutorialQuest_Build", Math.Min(1, built), 1),
        2 => QuestLine("TutorialQuest_Build", Math.Min(multiBuildCount, built), multiBuildCount),
        4 => QuestLine("TutorialQuest_Complete"),
        _ => "",
    };

    // ---- the guide's hand ----

    protected static void Guide(string stage) => TavoUIGuide.Show(stage, null);

    /// <summary>Ends a stage that waits for the lesson's word.</summary>
    protected static void Release(string stage) => Function_LeaveControl.conditionSet.Add(stage);

    protected void GuideSoon(string stage) => Tween.After(1, () => Guide(stage)).OnRealTime().Tag(this);

    /// <summary>Reminds the player of the drag, now into one lane and now into another, until the battle ends.</summary>
    protected void RepeatTips()
    {
        var tips = new TweenSequence();
        foreach (var stage in (string[])["TutorialBuildUnitMulti2", "TutorialBuildUnitMulti1"])
            tips.Idle(2).Call(() => Guide(stage)).Idle(3.25f).Call(() => Release(stage));
        tips.Loop().OnRealTime().Tag(this);
    }

    protected static IEnumerator WaitForTouch()
    {
        var isTouched = false;
        TavoUIGuide.Show("WaitTouch", () => isTouched = true);

        // A new login closes the guide without telling anybody, so that is checked as well.
        yield return Wait.Until(() => isTouched || !TavoUIGuide.instance.isShown);
    }

    // ---- controls ----

    protected static void Dim(params Component[] controls)
    {
        foreach (var control in controls) GroupOf(control).Alpha = dimAlpha;
    }

    protected static void Undim(params Component[] controls)
    {
        foreach (var control in controls) GroupOf(control).FadeTo(1, unlockTime).OnRealTime();
    }

    protected static void Lock(params Component[] controls)
    {
        foreach (var control in controls) GroupOf(control).CatchesHits = false;
    }

    protected static void Unlock(params Component[] controls)
    {
        Undim(controls);
        foreach (var control in controls) GroupOf(control).CatchesHits = true;
    }

    static CanvasGroup GroupOf(Component control) => control.Object.GetOrAdd<CanvasGroup>();

    protected void BlockInput(bool yes) => input.Set(yes);

    // ---- lights ----

    protected void PulseQuestLight(Image light)
    {
        Darken(light);
        new TweenSequence().Then(light.FadeTo(0.75f, 0.15f).Loop(LoopKind.BackAndForth, 8)).Idle(2).Loop().OnRealTime().Tag(light);
    }

    protected void PulseLight(Image light, float time, float delay = 0, float alpha = 1)
    {
        Darken(light);
        light.FadeTo(alpha, time).Delay(delay).Loop(LoopKind.BackAndForth).OnRealTime();
    }

    void Darken(Image light)
    {
        Tween.Kill(light);
        light.Alpha = 0;
        tutorialPanel.lights.Add(light);
    }

    protected void LightsOff() => tutorialPanel.LightsOff();

    // ---- the battle ----

    protected void RampTime(float scale, float time = 0.5f)
    {
        Tween.Number(TavoTimeScaleManager.gameTimeScale, scale, time, static now => TavoTimeScaleManager.gameTimeScale = now)
            .OnRealTime().Tag(this);
    }

    /// <summary>Keeps a side's ships of one class from harm, while the player cannot help them or is not yet to beat them.</summary>
    protected static void Hold(int side, UnitClass unitClass)
    {
        foreach (var unit in UnitManager.GetUnits(side))
            if (unit.unitClass == unitClass) Hold(unit);
    }

    protected static void Hold(Unit unit) => Buff.CreateAndAdd<BuffTutorialHpLock>(unit, null, hpLock);

    protected static void Unhold(int side, UnitClass unitClass)
    {
        foreach (var unit in UnitManager.GetUnits(side))
            if (unit.unitClass == unitClass) unit.buffList.CancelBuff(hpLock);
    }

    /// <summary>The opening of a first battle: the enemy hurries in, and nobody who matters can be hurt.</summary>
    protected static void StageFirstFight()
    {
        foreach (var unit in UnitManager.GetUnits(enemy))
        {
            Hold(unit);
            if (unit.engine == null) continue;
            unit.engine.moveSpeedBuffAdd += unit.unitClass switch { UnitClass.Simple => 70, UnitClass.Prefab => 130, _ => 0 };
        }
        Hold(player, UnitClass.Prefab);
    }

    protected static bool IsOrdinaryUnit(Unit unit) => PriceOf(unit) is { } price && price.buildPoint >= price.buildSkillPoint;
    protected static bool IsSkillUnit(Unit unit) => PriceOf(unit) is { } price && price.buildPoint < price.buildSkillPoint;

    static KzUnitConfig PriceOf(Unit unit) => unit.unitClass == UnitClass.Simple ? KzUnitConfigDefine.Get(unit.unitName) : null;
}
