using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Fetches a queue of files, a set number at once, each into its own file.</summary>
public interface ITavoHttpDownloader
{
    void Init(int concurrency);

    /// <summary>Stops everything and forgets it.</summary>
    void Free();
    void Clear();
    void AddTask(string url, string saveFilePath);

    /// <summary>Every task has ended, well or not.</summary>
    bool IsDone();
    bool IsError();

    /// <summary>What went wrong first in the order of the queue, or nothing.</summary>
    string GetError();

    /// <summary>The bytes that all tasks together have received.</summary>
    long DownloadedSize();
}

/// <summary>In every frame, starts the transfers whose turn it is.</summary>
public abstract class HttpDownloader : Component, ITavoHttpDownloader
{
    public int concurrency = 1;
    readonly List<FileTransfer> tasks = [];

    private protected abstract IDownloadHandler HandlerFor(string saveFilePath);

    public virtual void Init(int concurrency) => this.concurrency = concurrency;
    public virtual void Free() => Clear();

    public void Clear()
    {
        foreach (var task in tasks) task.Abort();
        tasks.Clear();
    }

    public void AddTask(string url, string saveFilePath) => tasks.Add(new FileTransfer(url, HandlerFor(saveFilePath)));
    public bool IsDone() => tasks.TrueForAll(t => t.IsOver);
    public bool IsError() => GetError() != "";
    public string GetError() => tasks.Find(t => t.Error != null)?.Error ?? "";
    public long DownloadedSize() => tasks.Sum(t => t.Received);

    protected override void Frame() => StartNext(tasks, concurrency);
    protected override void Destroyed() => Free();

    internal static void StartNext(List<FileTransfer> tasks, int concurrency)
    {
        var running = tasks.Count(t => t.IsRunning);
        foreach (var task in tasks)
        {
            if (task.IsStarted) continue;
            if (running++ >= concurrency) return;
            TavoLog.Debug2("Download Start: " + task.Url);
            task.Start();
        }
    }
}

/// <summary>Writes each file as it comes. The component sleeps until it has something to fetch.</summary>
public class TavoWebRequestDownloader : HttpDownloader
{
    private protected override IDownloadHandler HandlerFor(string saveFilePath) => new FileDownloadHandler(saveFilePath);

    protected override void Created() => On = false;

    public override void Init(int concurrency)
    {
        base.Init(concurrency);
        On = true;
    }

    public override void Free()
    {
        base.Free();
        On = false;
    }
}

/// <summary>Downloads a file, which gets its name only when it is complete. Nothing uses it at present.</summary>
public class TavoChunkedDownloader : HttpDownloader
{
    private protected override IDownloadHandler HandlerFor(string saveFilePath) => new TavoChunkedDownloadHandler(saveFilePath, false);
}

/// <summary>Downloads for code without a scene: a thread of its own starts the transfers. Nothing uses it at present.</summary>
public class TavoThreadDownloader : ITavoHttpDownloader
{
    readonly Lock m_lockObject = new();
    readonly List<FileTransfer> tasks = [];
    int concurrency;
    Thread thread;

    public void Init(int concurrency)
    {
        this.concurrency = concurrency;
        thread = new Thread(Work) { IsBackground = true, Name = "downloads" };
        thread.Start();
    }

    void Work()
    {
        while (thread == Thread.CurrentThread)
        {
            lock (m_lockObject) HttpDownloader.StartNext(tasks, concurrency);
            Thread.Sleep(50);
        }
    }

    /// <summary>Forgets all transfers. Those on their way run to their end, and nobody hears of them.</summary>
    public void Free()
    {
        Clear();
        thread = null;
    }

    public void Clear()
    {
        lock (m_lockObject) tasks.Clear();
    }

    public void AddTask(string url, string saveFilePath)
    {
        lock (m_lockObject) tasks.Add(new FileTransfer(url, new FileDownloadHandler(saveFilePath), Tell));
    }

    static void Tell(FileTransfer task)
    {
        if (task.Error == null) TavoLog.Debug2("Download Complete: " + task.Url);
        else TavoLog.Error($"Download Fail: {task.Url} {task.Error}");
    }

    public bool IsDone()
    {
        lock (m_lockObject) return tasks.TrueForAll(t => t.IsOver);
    }

    public bool IsError() => GetError() != "";

    public string GetError()
    {
        lock (m_lockObject) return tasks.Find(t => t.Error != null)?.Error ?? "";
    }

    public long DownloadedSize()
    {
        lock (m_lockObject) return tasks.Sum(t => t.Received);
    }
}
