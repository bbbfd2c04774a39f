using System.Net;
using System.Net.Http.Headers;

namespace Lampwarden.Framework;

/// <summary>One GET in the background, looked at from the main thread.</summary>
/// <param name="ended">Called on the transfer's own thread, even after a failure.</param>
sealed class FileTransfer(string url, IDownloadHandler handler, Action<FileTransfer> ended = null)
{
    static readonly TimeSpan longestSilence = TimeSpan.FromSeconds(30);

    /// <summary>Checks certificates as the system does.</summary>
    public static readonly HttpClient Client = new() { Timeout = Timeout.InfiniteTimeSpan };

    readonly CancellationTokenSource stop = new();
    long received;
    volatile string error;
    volatile bool isOver;

    public string Url => url;
    public bool IsStarted { get; private set; }
    public bool IsRunning => IsStarted && !isOver;
    public bool IsOver => isOver;
    public long Received => Interlocked.Read(ref received);

    /// <summary>Why it failed, or null.</summary>
    public string Error => error;

    public void Start()
    {
        IsStarted = true;
        _ = Task.Run(Run);
    }

    public void Abort()
    {
        stop.Cancel();
        if (!IsStarted) handler.DoDispose();
    }

    async Task Run()
    {
        try
        {
            try { await Transfer(); }
            finally { handler.DoDispose(); }    // may find the disk full, too
        }
        catch (OperationCanceledException)
        {
            error = "The server has fallen silent.";
        }
        catch (Exception failure)
        {
            error = failure.Message;
        }
        ended?.Invoke(this);
        isOver = true;
    }

    async Task Transfer()
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (handler.From is { } from) request.Headers.Range = new RangeHeaderValue(from, null);
        stop.CancelAfter(longestSilence);
        using var response = await Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, stop.Token);
        response.EnsureSuccessStatusCode();
        handler.ReceiveContentLength(response.Content.Headers.ContentLength ?? 0, response.StatusCode != HttpStatusCode.PartialContent);
        await using var body = await response.Content.ReadAsStreamAsync(stop.Token);
        var buffer = new byte[200 * 1024];
        while (true)
        {
            stop.CancelAfter(longestSilence);
            var length = await body.ReadAsync(buffer, stop.Token);
            if (length == 0 || !handler.ReceiveData(buffer, length)) break;
            Interlocked.Add(ref received, length);
        }
        handler.CompleteContent();
    }
}
