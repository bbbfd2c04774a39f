using System.Collections;
using System.Text;
using Lampwarden.Engine;
using static Lampwarden.Framework.TavoURConfig;

namespace Lampwarden.Framework;

/// <summary>
/// Brings the resources of the data folder up to date before anything is loaded from them: from the copy with which the
/// program was delivered when that is newer, then from the server. Whatever happens on the way, the old resources stay
/// whole until the new ones are complete and proven.
/// </summary>
public class TavoURFileUpdater : Component
{
    static TavoURFileUpdater _instance;

    ITavoHttpDownloader downloader;
    WorkingCopy copy;
    string _downloadUrl;
    int _downloadConcurrency;
    bool _downloadConfireResult = true;
    Func<long, TavoURFileUpdater, IEnumerator> _downloadConfirmCallback;

    /// <summary>The last run has ended, well or not.</summary>
    public bool initialize { get; private set; }

    /// <summary>The last run was cut short: something failed, or the player did not want the download.</summary>
    public bool error { get; private set; }

    /// <summary>The stamp of the resources in use.</summary>
    public string urdataTime => new WorkingCopy(updatableResourcePath).Stamp;

    public static TavoURFileUpdater instance => _instance != null ? _instance : _instance = Create(null);

    public static TavoURFileUpdater Create(SceneObject attachTo) =>
        (attachTo != null ? attachTo : new SceneObject("TavoURFileDownloader")).Add<TavoURFileUpdater>();

    protected override void Created() => downloader = Object.Add<TavoWebRequestDownloader>();

    /// <summary>The answer to the question whether to download; it stays for later runs.</summary>
    public void SetDownloadConfirmResult(bool yes) => _downloadConfireResult = yes;

    /// <param name="downloadConfirmCallback">A task that asks the player, given the bytes to download.</param>
    public TavoURFileUpdateWait InitAsync(string downloadUrl, int downloadConcurrency,
        Func<long, TavoURFileUpdater, IEnumerator> downloadConfirmCallback)
    {
        _downloadUrl = downloadUrl.TrimEnd('/') + "/";
        _downloadConcurrency = downloadConcurrency;
        _downloadConfirmCallback = downloadConfirmCallback;
        copy = new WorkingCopy(updatableResourcePath);
        initialize = error = false;
        var wait = new TavoURFileUpdateWait();
        Run(Finish(Update(wait), wait));
        return wait;
    }

    // Every way to fail ends here, so that nobody waits for ever. A step may hand over to a sequence of its own.
    IEnumerator Finish(IEnumerable<object> steps, TavoURFileUpdateWait wait)
    {
        var running = new Stack<IEnumerator<object>>([steps.GetEnumerator()]);
        while (running.TryPeek(out var run))
        {
            try
            {
                if (!run.MoveNext())
                {
                    running.Pop();
                    continue;
                }
            }
            catch (Exception failure)
            {
                wait.messageImp = failure.Message;
                TavoLog.Error(failure.Message);
                error = wait.isErrorImp = true;
                break;
            }
            if (run.Current is IEnumerable<object> inner) running.Push(inner.GetEnumerator());
            else yield return run.Current;
        }
        downloader.Free();
        initialize = true;
        wait.isDoneImp = !error || wait.state != TavoURFileUpdateWait.State.Extract;
    }

    IEnumerable<object> Update(TavoURFileUpdateWait wait)
    {
        yield return Do(copy.FinishReplacing);
        if (IsDeliveredNewer(wait)) yield return Extract(wait);

        wait.Begin(TavoURFileUpdateWait.State.Compare, 0);
        if (!updateMode) yield break;
        var address = $"{_downloadUrl}{runtimePlatform.ToLowerInvariant()}/";
        var stamp = "?v=" + DateTime.Now.ToString("yyyymmddhhmmss");    // a fresh address each time, past any cache
        byte[] bytes = null, sign = null;
        yield return Do(() => bytes = Fetch(address + updatableResourceIndexFileName + stamp));
        yield return Do(() => sign = Fetch(address + updatableResourceIndexFileName + assetBundleAssetSignFilePostfix + stamp));
        var index = Check(bytes, Encoding.ASCII.GetString(sign), address);
        if (!IsWanted(index, wait)) yield break;

        var missing = new List<ResourceFile>();
        wait.total = index.Files.Count;
        foreach (var file in index.Files)
        {
            wait.current++;
            wait.messageImp = "Compare " + file.Name;
            var isThere = false;
            yield return Do(() => isThere = copy.Has(file));
            if (!isThere) missing.Add(file);
        }
        wait.messageImp = "Compare Complete";

        if (missing.Count == 0 && !copy.IsAnythingReady && index.Stamp == copy.Stamp) yield break;
        if (missing.Count > 0)
        {
            var size = missing.Sum(f => f.Size);
            if (_downloadConfirmCallback != null) yield return _downloadConfirmCallback(size, this);
            if (!_downloadConfireResult)
            {
                wait.messageImp = "Download cancel";
                error = wait.isErrorImp = true;
                yield break;
            }
            yield return Download(missing, size, address, stamp, wait);
            wait.Begin(TavoURFileUpdateWait.State.Collate, missing.Count + 2);
            foreach (var file in missing)
            {
                wait.current++;
                yield return Accept(file, wait);
            }
        }
        wait.messageImp = "Clear unused files";
        wait.current++;
        yield return Do(() => copy.Replace(bytes));
        wait.current++;
    }

    // ---- the delivered copy ----

    bool IsDeliveredNewer(TavoURFileUpdateWait wait)
    {
        var index = $"{urStreamingAssetRuntimePath}/{updatableResourceIndexFileName}";
        var delivered = File.Exists(index) ? ResourceIndex.StampOf(File.ReadLines(index).FirstOrDefault()) : "0";
        if (!copy.Exists)
        {
            if (delivered == "0") throw new IOException($"There are no resources yet, and none were delivered with the program: {index}");
            wait.messageImp = "No URData in persistentDataPath. need extract.";
            return true;
        }
        wait.messageImp = $"check URData time, _localUrdataTime={copy.Stamp}, _appStreamingAssetTime={delivered}";
        return delivered != "0" && (!long.TryParse(copy.Stamp, out var local) || long.TryParse(delivered, out var time) && time > local);
    }

    IEnumerable<object> Extract(TavoURFileUpdateWait wait)
    {
        var source = urStreamingAssetRuntimePath;
        var bytes = File.ReadAllBytes($"{source}/{updatableResourceIndexFileName}");
        var index = new ResourceIndex(bytes, $"{source}/{updatableResourceIndexFileName}");
        wait.Begin(TavoURFileUpdateWait.State.Extract, index.Files.Count);
        foreach (var file in index.Files)
        {
            wait.current++;
            wait.messageImp = "Extract " + file.StoredName;
            yield return Do(() => copy.Take($"{source}/{file.StoredName}", file));
            yield return Accept(file, wait);
        }
        yield return Do(() => copy.Replace(bytes));
        wait.messageImp = "Extract Complete";
    }

    // ---- the server's ----

    static byte[] Fetch(string address)
    {
        try
        {
            using var silence = new CancellationTokenSource(TimeSpan.FromSeconds(30));
            return FileTransfer.Client.GetByteArrayAsync(address, silence.Token).GetAwaiter().GetResult();
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException)
        {
            throw new IOException($"Download file index fail : url={address} :: error={failure.Message}");
        }
    }

    static ResourceIndex Check(byte[] bytes, string sign, string address)
    {
        if (!new TavoSecurityRSA(null, rsaPublicKey).Verify(bytes, sign))
            throw new InvalidDataException($"The index of {address} is not signed by the makers of this game.");
        var index = new ResourceIndex(bytes, address + updatableResourceIndexFileName);
        return index.Stamp != "0" ? index : throw new InvalidDataException("update-resource check time, not !!time in server's index file");
    }

    bool IsWanted(ResourceIndex index, TavoURFileUpdateWait wait)
    {
        wait.messageImp = "check URData time, _serverTime=" + index.Stamp;
        if (!long.TryParse(copy.Stamp, out var local) || !long.TryParse(index.Stamp, out var server) || local <= server) return true;
        wait.messageImp = "update-resource check time, local > server, no need update.";
        return false;
    }

    IEnumerable<object> Download(List<ResourceFile> files, long size, string address, string stamp, TavoURFileUpdateWait wait)
    {
        wait.Begin(TavoURFileUpdateWait.State.Download, 0, size);
        downloader.Init(_downloadConcurrency);
        foreach (var file in files) downloader.AddTask(address + file.StoredName + stamp, copy.PlaceFor(file));
        while (!downloader.IsDone())
        {
            if (downloader.IsError()) break;
            wait.currentSize = downloader.DownloadedSize();
            yield return null;
        }
        if (downloader.IsError()) throw new IOException("Download Fail: " + downloader.GetError());
        wait.messageImp = "Download Complete";
    }

    // ---- both ----

    IEnumerable<object> Accept(ResourceFile file, TavoURFileUpdateWait wait)
    {
        if (new FileInfo(copy.PlaceFor(file)).Length != file.Size)
            throw new InvalidDataException($"{file.StoredName} has not the size that the index promises.");
        if (file.IsPacked)
        {
            wait.messageImp = "Decompress " + file.Name;
            yield return Do(() => copy.Unpack(file));
        }
        wait.messageImp = "Save MD5 " + file.Name;
        yield return Do(() => copy.Record(file));
        if (!file.IsBundle) yield break;
        wait.messageImp = "Load Bundle and create assetsList" + file.Name;
        yield return Do(() => copy.ListAssets(file));
    }

    // Does the work on another thread, so that the first screen keeps moving.
    static IEnumerable<object> Do(Action work)
    {
        var task = Task.Run(work);
        while (!task.IsCompleted) yield return null;
        task.GetAwaiter().GetResult();
    }
}
