using System.Globalization;
using System.Xml.Serialization;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>What players are to do before a step ends, and what the pointer shows them.</summary>
public enum TavoUIGuideInputActionType { None, Click, Press, Drag, DownUp, TouchAnywhere }

/// <summary>
/// The lessons of the game, by name: each a row of steps. A step with a mistake is reported and left out, since one that
/// never ends would lock the player out.
/// </summary>
[XmlRoot("UIGuide")]
public class TavoUIGuideInfo : TavoXmlDictionary_Item<TavoUIGuideStage>
{
    public static TavoUIGuideInfo instance { get; internal set; }

    public static void InitFromResource(string filename)
    {
        if (instance != null) return;
        instance = TavoResourceLoad.LoadXmlData<TavoUIGuideInfo>(filename);
        if (instance == null) TavoLog.Error("Load Data/Info/UIGuide fail");
    }

    // Reads lesson by lesson: a mistake in one does not keep the others from being taught.
    public override void ReadXml(XmlNode node, Mistakes mistakes)
    {
        var own = new Mistakes();
        base.ReadXml(node, own);
        foreach (var line in own.Lines) TavoLog.Error(line);
    }

    protected override bool ReadEntry(XmlNode child, Mistakes mistakes)
    {
        if (!base.ReadEntry(child, mistakes)) mistakes.Add(child.Place, "A lesson needs a name.");
        return true;
    }

    public static TavoUIGuideStage GetStage(string name) => instance?.GetValueOrDefault(name ?? "");
}

[XmlRoot("Stage")]
public class TavoUIGuideStage : IXmlSelf
{
    public string name = "";
    public List<TavoUIGuideInfoItem> items = [];

    public void ReadXml(XmlNode node, Mistakes mistakes)
    {
        name = node.Find("name")?.Text ?? "";
        foreach (var step in node.ChildrenNamed("Item"))
        {
            var own = new Mistakes();
            var item = (TavoUIGuideInfoItem)XmlClass.Read(typeof(TavoUIGuideInfoItem), step, own);
            if (!own.Any && item.Mistake is { } mistake) own.Add(step.Place, mistake);
            if (!own.Any) items.Add(item);
            foreach (var line in own.Lines) TavoLog.Error($"{line} This step of \"{name}\" is left out.");
        }
    }

    public void WriteXml(XmlNode node) { }
}

/// <summary>A step.</summary>
public class TavoUIGuideInfoItem
{
    /// <summary>The game stands still during the step.</summary>
    [XmlAttribute] public bool pause;

    /// <summary>Popups and tips may be closed by a touch.</summary>
    [XmlAttribute] public bool enablePopupWindowTouchToClose;
    [XmlElement("Mask")] public TavoUIGuideInfoMask mask;
    [XmlElement("Pointer")] public TavoUIGuideInfoPointer pointer;
    [XmlElement("EnterCondition")] public TavoUIGuideInfoCondition enterCondition;
    [XmlElement("LeaveCondition")] public TavoUIGuideInfoCondition leaveCondition;
    [XmlElement("Function")] public TavoUIGuideInfoFunction[] function;

    /// <summary>Where the step points, and for a drag where it leads.</summary>
    [XmlElement("Focus")] public TavoUIGuideInfoFocus[] focus;

    internal bool coversScreen => mask != null && mask.mode != TavoUIGuideInfoMask.MaskMode.No;
    internal bool stopsPlayer => coversScreen || pause;

    /// <summary>Why the step could not begin or end, or null.</summary>
    internal string Mistake
    {
        get
        {
            if (enterCondition == null || leaveCondition == null) return "A step needs an EnterCondition and a LeaveCondition.";
            if (enterCondition.isInputAction) return "Nobody can do anything before a step begins: InputAction is only for its end.";
            if (!enterCondition.hasTime || !leaveCondition.hasTime) return "The value of the condition should be a number of seconds.";
            if (focus?.Length > 2) return "A step has two focus areas at most.";
            if (leaveCondition.isInputAction &&
                (!coversScreen || mask.inputAction is TavoUIGuideInputActionType.None or TavoUIGuideInputActionType.Press))
                return "It waits for an input that its mask does not take.";
            if (leaveCondition.isInputAction && mask.inputAction == TavoUIGuideInputActionType.Drag && focus?.Length != 2)
                return "A drag needs two focus areas, from and to.";
            if (leaveCondition.condition == TavoUIGuideInfoCondition.ConditionType.AtOnce && stopsPlayer && function == null)
                return "It stops the player and never ends.";
            return null;
        }
    }
}

public class TavoUIGuideInfoMask
{
    public enum MaskMode { No, All, AllAndBG, Focus }
    public enum TextPosition { Lower, Upper, Middle }

    [XmlAttribute] public MaskMode mode;
    [XmlAttribute] public TavoUIGuideInputActionType inputAction;
    [XmlAttribute] public string value = "", textKey = "";
    [XmlAttribute] public TextPosition textPosition;
    [XmlAttribute] public float textKeyPosYAdjust;

    /// <summary>Of a focus mask, as a share of the usual: less where the rest is worth reading.</summary>
    [XmlAttribute] public float darkness = 1;

    /// <summary>The tips below the text darken the screen themselves.</summary>
    [XmlAttribute] public bool inputWaitTipsShowMaskPanel = true;
}

public class TavoUIGuideInfoPointer
{
    [XmlAttribute] public string name = "", textKey = "";

    // How long the parts of its gesture take.
    [XmlAttribute] public float loopTime = 1, pressTime = 0.5f, holdTime, dragTime = 1;
    [XmlAttribute] public TavoUIGuideInputActionType inputAction = TavoUIGuideInputActionType.Click;
}

public class TavoUIGuideInfoFocus
{
    /// <summary>The name or path of an object; without one the area stands where x, y, w and h say.</summary>
    [XmlAttribute] public string target = "";
    [XmlAttribute] public float x = 960, y = 540, w, h, pointerOffsetX, pointerOffsetY, scale = 1;
}

public class TavoUIGuideInfoCondition
{
    public enum ConditionType { AtOnce, InputAction, WaitingTime, GameObjectActive, GameObjectUnactive, Function }

    [XmlAttribute] public ConditionType condition;

    /// <summary>What is waited for: seconds, an object or a function.</summary>
    [XmlAttribute] public string value = "";

    public bool isInputAction => condition == ConditionType.InputAction;

    internal float time => value == "" ? 0 : float.Parse(value, CultureInfo.InvariantCulture);

    internal bool hasTime => condition is not (ConditionType.InputAction or ConditionType.WaitingTime)
        || isInputAction && value == "" || float.TryParse(value, CultureInfo.InvariantCulture, out _);
}

/// <summary>Names the game's own code for a step, with what it wants to know.</summary>
[XmlRoot("Function")]
public class TavoUIGuideInfoFunction : TavoXmlParam;
