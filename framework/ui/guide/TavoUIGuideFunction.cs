using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// The game's own part in a step: finds what the table cannot name, decides when the step begins or ends. The table asks
/// for it by name; its class has "Function_" in front of that name.
/// </summary>
public class TavoUIGuideFunction : Component
{
    [NotAuthored] public TavoUIGuideInfoFunction infoFunction;
    [NotAuthored] public TavoUIGuideInfoItem infoItem;

    public virtual void Init(TavoUIGuideInfoFunction infoFunction, TavoUIGuideInfoItem infoItem)
    {
        this.infoFunction = infoFunction;
        this.infoItem = infoItem;
    }

    public virtual bool EnterCondition() => true;
    public virtual bool LeaveCondition() => true;

    /// <summary>Called before anything is shown. It may give the areas other targets, or make them invalid.</summary>
    public virtual void OnFocusCheck(TavoUIGuideFocus[] focus) { }

    public virtual void Show(TavoUIGuideFocus[] focus) => Object.IsOn = true;
    public virtual void Hide() => Object.IsOn = false;
}
