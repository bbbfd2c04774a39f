using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Short notices below each other that need no answer and vanish by themselves. The first child is what they look like.
/// </summary>
public class TavoMsgScrollManager : Component
{
    static TavoMsgScrollManager inst;

    /// <summary>How many are seen at once; any more are lost.</summary>
    public int maxCount = 10;

    /// <summary>Seconds that each stays; a little is added.</summary>
    public float showDuration;

    SceneObject _itemType;
    float lifted;

    protected override void Created()
    {
        inst = this;
        _itemType = Object.FirstChild;
        _itemType.IsOn = false;
    }

    protected override void Destroyed()
    {
        if (inst == this) inst = null;
    }

    public static void ShowMsg(string msg)
    {
        if (inst != null) inst.Show(msg);
    }

    /// <summary>Takes all notices away at once, when what they tell of is over.</summary>
    public static void Clear()
    {
        if (inst == null) return;
        foreach (var item in inst.Object.Children)
            if (item != inst._itemType) TavoInstancePool.Free(item);
    }

    /// <summary>Moves all notices up, for a scene in which their usual place hides something; 0 brings them back.</summary>
    public static void Lift(float height)
    {
        if (inst == null) return;
        inst.Object.Rect.AnchoredPosition += new Vector2(0, height - inst.lifted);
        inst.lifted = height;
    }

    /// <summary>Shows a text of the scene, by its key.</summary>
    public static void ShowSceneMsgWithKey(string msgKey) => ShowMsg(TavoLocalization.GetScene(msgKey));

    public void Show(string msg)
    {
        if (Object.ChildCount > maxCount) return;    // the hidden one counts, too
        TavoInstancePool.Init(null);
        var item = TavoInstancePool.Get(_itemType);
        item.SetParent(Object, keepPlace: false);
        item.MakeLast();
        item.LocalScale = Vector2.One;
        item.IsOn = true;
        item.FirstChild.Get<TavoMsgScrollText>().Show(msg, showDuration);
    }
}

/// <summary>The words of a notice; they take their notice along when they go.</summary>
[Needs(typeof(Text))]
public class TavoMsgScrollText : Component
{
    const float moreTime = 0.3f;

    public void Show(string msg, float time)
    {
        Get<Text>().Content = msg;
        Tween.After(time + moreTime, () => TavoInstancePool.Free(Object.Parent)).OnRealTime().Tag(this);
    }

    protected override void Disabled() => Tween.Kill(this);
}
