namespace Lampwarden.Framework;

/// <summary>How far an update has come, for the first screen.</summary>
public class TavoURFileUpdateWait : TavoAsyncResourceWait
{
    public enum State { Extract, Compare, Download, Collate }

    /// <summary>Hears each step as it begins.</summary>
    public Action<State> stateChangeNotify;

    public bool isDoneImp, isErrorImp;

    /// <summary>How many files the present step has, and how many are done.</summary>
    public int total, current;

    /// <summary>Bytes to download.</summary>
    public long totalSize, currentSize;

    State _state;
    string _messageImp = "";

    public State state
    {
        get => _state;
        set
        {
            _state = value;
            stateChangeNotify?.Invoke(value);
        }
    }

    public string messageImp
    {
        set
        {
            _messageImp = $"[{_state}] {value}";
            TavoLog.Debug2(_messageImp);
        }
    }

    public override bool keepWaiting => !isDoneImp || isErrorImp;
    public override bool isError => isErrorImp;
    public override bool isDone => isDoneImp;
    public override string messsage => _messageImp;

    public override float progress =>
        _state == State.Download ? (float)currentSize / Math.Max(1, totalSize) : (float)current / Math.Max(1, total);

    public override string textProgress =>
        _state != State.Download ? total < 1 ? "" : $"{current}/{total}" :
        totalSize > 1024 * 1024 ? Sizes(1024 * 1024, " MB") : Sizes(1024, " KB");

    string Sizes(float unit, string name) => $"{currentSize / unit:F1}{name}/{totalSize / unit:F1}{name}";

    internal void Begin(State step, int files, long bytes = 0)
    {
        state = step;
        total = files;
        totalSize = bytes;
        current = 0;
        currentSize = 0;
    }
}
