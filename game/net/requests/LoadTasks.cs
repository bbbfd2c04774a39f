using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Asks the server once and hands the reply to whoever it is for.</summary>
public class LoadTaskRequest : TavoRequest, ILoadTask
{
    public Func<Json> onCreateReq;
    public Action<ITavoRequest> onDataFill;

    public LoadTaskRequest(TavoSocketIOClient ioClient, string ev, Func<Json> onCreateReq, Action<ITavoRequest> onDataFill,
        Action<ITavoRequest> onRspFail) : base(ioClient)
    {
        eventName = ev;
        this.onCreateReq = onCreateReq;
        this.onDataFill = onDataFill;
        AddRspSucc(_ => Fill());
        AddRspFail(onRspFail);
    }

    public virtual string taskName => "Request." + eventName;
    public virtual bool isComplete => isRsp;
    public virtual bool isOK => isRspOK;
    public virtual float progress => 0;

    protected virtual string logName => "req";

    public virtual void Start() => Send(onCreateReq);
    public virtual void Update() { }
    void ILoadTask.GiveUp() => GiveUp();

    protected void Send(Func<Json> body)
    {
        if (client == null || !client.isConnetOK)
        {
            rspCode = RspCode.NoConnection;
            rspState = RspState.Error;
            return;
        }
        Begin(eventName, body(), logName);
        client.Require(eventName, dataReq, OnRsp);
    }

    protected virtual void Fill() => ReadReply();

    /// <summary>Whoever reads a reply reports faults to the game client; they are this task's faults, too.</summary>
    protected bool ReadReply()
    {
        try { onDataFill(this); }
        catch (Exception error) { GameClient.SetRspDataParseError(taskName, this, error.Message, error.StackTrace); }
        if (GameClient.isClientSideNoError) return true;
        rspState = RspState.RspFail;
        rspCode = GameClient.errorRspCode;
        return false;
    }
}

/// <summary>Asks for a long list page by page.</summary>
public class LoadTaskCursorRequest(TavoSocketIOClient ioClient, string ev, Func<Json> onCreateReq, Action<ITavoRequest> onDataFill)
    : LoadTaskRequest(ioClient, ev, onCreateReq, onDataFill, null)
{
    public int size = -1, cursor = -1;
    public bool finish;

    public override string taskName => "CursorRequest." + eventName;
    protected override string logName => "req(LoginTaskCursorRequest)";
    public override bool isComplete => finish || isRspFailOrError;
    public override bool isOK => finish && isRspOK;
    public override float progress => size < 1 ? 0 : Math.Clamp((float)cursor / size, 0, 1);

    public override void Start()
    {
        finish = false;
        SendPage(0);
    }

    public override void Update()
    {
        if (rspState == RspState.NoStart) SendPage(cursor);
    }

    void SendPage(int start) => Send(() =>
    {
        var body = onCreateReq();
        body["cursor"] = start;
        return body;
    });

    protected override void Fill()
    {
        if (size < 0) size = TavoJSONObjectReader.ReadInt(dataRsp, "size", -1);
        if (size >= 0)
        {
            if (!ReadReply())
            {
                finish = true;
                return;
            }
            var next = TavoJSONObjectReader.ReadInt(dataRsp, "cursor", -1);
            // A cursor that stands still would ask for the same page for ever.
            if (next >= size || next > Math.Max(cursor, 0))
            {
                cursor = next;
                if (cursor < size) rspState = RspState.NoStart;
                else finish = true;
                return;
            }
        }
        rspState = RspState.Error;
        rspCode = RspCode.RspDataParseError;
        TavoLog.MError("LoginTaskCursorRequest", $"cursor data is invalid, taskName={taskName},rspData{Shown(dataRsp)}");
    }
}

/// <summary>A step that is done in one go.</summary>
public class LoadTaskSimpleSync(string name, Func<bool> task) : ILoadTask
{
    public Func<bool> taskFunc = task;

    public string taskName { get; } = name;
    public bool isOK { get; private set; }
    public int rspCode { get; private set; }
    public bool isComplete => true;
    public float progress => 0;

    public void Start()
    {
        try
        {
            isOK = taskFunc();
            if (!isOK) TavoLog.Error($"LoginTaskSimple:{taskName}: return false");
        }
        catch (Exception error)
        {
            isOK = false;
            TavoLog.Error($"LoginTaskSimple:{taskName}:{error.Message}\n{error.StackTrace}");
        }
        rspCode = isOK ? RspCode.Succ : RspCode.UserDataLoadError;
    }

    public void Update() { }
    public void GiveUp() { }
}

/// <summary>A step that is asked each frame whether it is done.</summary>
public class LoadTaskSimpleUpdateSync(string name, Func<LoadTaskSimpleUpdateSync.State> func) : ILoadTask
{
    public enum State { Complete, Error, Doing }

    public Func<State> taskFunc = func;

    public string taskName { get; } = name;
    public bool isComplete { get; private set; }
    public bool isOK { get; private set; }
    public int rspCode { get; private set; }
    public float progress => 0;

    public void Start() => isComplete = false;

    public void Update()
    {
        State state;
        var fault = RspCode.UserDataLoadError;
        try
        {
            state = taskFunc();
            if (state == State.Error) TavoLog.Error($"LoadTaskSimpleUpdateSync:{taskName}: return Error");
        }
        catch (UnauthorizedAccessException error)
        {
            state = State.Error;
            fault = RspCode.FilesRefused;
            TavoLog.Warning(error.Message);
        }
        catch (Exception error)
        {
            state = State.Error;
            TavoLog.Error($"LoadTaskSimpleUpdateSync:{taskName}:{error.Message}\n{error.StackTrace}");
        }
        if (state == State.Doing) return;
        isComplete = true;
        isOK = state == State.Complete;
        rspCode = isOK ? RspCode.Succ : fault;
    }

    public void GiveUp() { }
}

/// <summary>A long piece of work that somebody else does over many frames.</summary>
public class LoadTaskAsync(string name, LoadTaskAsync.ILoginTaskAsyncBridge bridge) : ILoadTask
{
    public class LoginTaskAsyncResultWait
    {
        public bool isComplete, isOK;
        public int totalCount, completeCount;

        public float progress => totalCount < 1 ? 0 : (float)completeCount / totalCount;
    }

    public interface ILoginTaskAsyncBridge
    {
        void Start(LoginTaskAsyncResultWait wait);
        void GiveUp();
    }

    public readonly LoginTaskAsyncResultWait wait = new();
    public ILoginTaskAsyncBridge bridge = bridge;

    public string taskName { get; } = name;
    public bool isComplete => wait.isComplete;
    public bool isOK => wait.isOK;
    public float progress => wait.progress;
    public int rspCode => isOK ? RspCode.Succ : RspCode.UserDataLoadError;

    public void Start()
    {
        wait.isComplete = wait.isOK = false;
        wait.completeCount = 0;
        bridge.Start(wait);
    }

    public void Update() { }
    public void GiveUp() => bridge.GiveUp();
}
