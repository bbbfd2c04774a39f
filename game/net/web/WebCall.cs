using System.Net.Http.Headers;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One HTTP request on its way. Its end is seen on the main thread; nothing here ever throws.</summary>
public sealed class WebCall : Wait
{
    static readonly HttpClient client = new(new SocketsHttpHandler
    {
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        PooledConnectionIdleTimeout = TimeSpan.FromSeconds(2),    // a shared server counts the connections of each household
        SslOptions = { RemoteCertificateValidationCallback = ServerTrust.Accepts },
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    readonly Task work;

    /// <param name="body">JSON to post; null for a GET.</param>
    /// <param name="timeout">In whole seconds.</param>
    public WebCall(string url, string body, int timeout)
    {
        work = Task.Run(() => Talk(url, body, timeout));
    }

    public override bool IsOver => work.IsCompleted;

    /// <summary>Whether nobody answered: no connection, refused, too late.</summary>
    public bool isNetworkError { get; private set; }
    public bool isHttpError => status >= 400;
    public bool isError => isNetworkError || isHttpError;
    public int status { get; private set; }
    public string text { get; private set; } = "";

    async Task Talk(string url, string body, int timeout)
    {
        try
        {
            if (!ServerTrust.Allows(url)) throw new HttpRequestException("refused to talk unencrypted");
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(timeout));
            using var request = new HttpRequestMessage(body == null ? HttpMethod.Get : HttpMethod.Post, url);
            if (body != null)
                request.Content = new ByteArrayContent(
                    Encoding.UTF8.GetBytes(body)) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } };
            using var reply = await client.SendAsync(request, patience.Token);
            text = await reply.Content.ReadAsStringAsync(patience.Token);
            status = (int)reply.StatusCode;
        }
        catch (Exception error)
        {
            TavoLog.Info($"{url}: {(error.InnerException ?? error).Message}");
            isNetworkError = true;
        }
    }
}

/// <summary>Waits for a web request that somebody else has begun. Nothing uses it at present.</summary>
public class TavoWebRequest(WebCall request) : Wait
{
    public WebCall request = request;

    public override bool IsOver => isDone;
    public bool isDone => request.IsOver;
    public bool isError => request.isError;
}
