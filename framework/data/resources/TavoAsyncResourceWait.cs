using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Long work with resources, looked at once a frame. After an error, a task that waits for it never goes on: ask <see cref="isError"/> as well.
/// </summary>
public abstract class TavoAsyncResourceWait : Wait
{
    public abstract bool keepWaiting { get; }
    public abstract bool isError { get; }
    public abstract bool isDone { get; }
    public virtual float progress => 0;
    public virtual string textProgress => "";
    public virtual string messsage => "";

    public sealed override bool IsOver => !keepWaiting;
}

public class TavoAssetBundleInitWait : TavoAsyncResourceWait
{
    public bool isDoneImp, isErrorImp;

    /// <summary>How many bundles are opened at the start, and how many of them are open already.</summary>
    public int bundleCount, curCount;
    public string messageImp = "";

    public override bool keepWaiting => !isDoneImp || isErrorImp;
    public override bool isError => isErrorImp;
    public override bool isDone => isDoneImp;
    public override float progress => (curCount + 1) / (float)bundleCount;
    public override string textProgress => $"{curCount + 1}/{bundleCount}";
    public override string messsage => messageImp;
}
