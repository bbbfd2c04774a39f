using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The step lasts until a lesson says its "key".</summary>
public class Function_LeaveControl : TavoUIGuideFunction
{
    /// <summary>What lessons have said since the step came up.</summary>
    public static readonly HashSet<string> conditionSet = [];

    string key = "";

    public override void Show(TavoUIGuideFocus[] focus)
    {
        base.Show(focus);
        key = infoFunction.GetStr("key", "");
        conditionSet.Clear();
    }

    public override bool LeaveCondition() => conditionSet.Contains(key);
}

/// <summary>Points at the last of some places of the roster. Outside the lane battle the step keeps its own target.</summary>
public abstract class RosterStep : TavoUIGuideFunction
{
    protected abstract IEnumerable<int> slots { get; }

    public override void OnFocusCheck(TavoUIGuideFocus[] focus)
    {
        if (Kz2BattleMain.instance == null || !slots.Any()) return;
        focus[0].PointAt(Kz2BattleMain.instance.uiPlay.buttonUnits[slots.Last()].Object);
    }
}

public class Function_BuildPointUnitTarget : RosterStep
{
    protected override IEnumerable<int> slots => LaneLesson.buildPointUnitSlots;
}

public class Function_SkillPointUnitTarget : RosterStep
{
    protected override IEnumerable<int> slots => LaneLesson.skillUnitSlots;
}
