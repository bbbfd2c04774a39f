using System.Net;
using System.Net.Sockets;

namespace Lampwarden.Tests.Framework;

/// <summary>Serves a folder on this machine, and fails when told to.</summary>
sealed class FileServer : IDisposable
{
    readonly HttpListener listener = Open();
    readonly string folder;
    int running;

    public FileServer(string folder)
    {
        this.folder = folder;
        Address = listener.Prefixes.Single();
        _ = Task.Run(Listen);
    }

    public string Address { get; }
    public List<string> Asked { get; } = [];
    public int MostAtOnce { get; private set; }

    /// <summary>Nobody is answered before that many have asked at once.</summary>
    public int Quorum { get; set; }

    /// <summary>After that many requests the next is cut off in the middle, and all others are refused.</summary>
    public int DiesAfter { get; set; } = int.MaxValue;

    // Looks for a free port: a listener cannot ask for any itself, and somebody else may take the one that was free a moment ago.
    static HttpListener Open()
    {
        while (true)
        {
            var listener = new HttpListener();
            listener.Prefixes.Add($"http://127.0.0.1:{FreePort()}/");
            try
            {
                listener.Start();
                return listener;
            }
            catch (HttpListenerException) { }
        }
    }

    static int FreePort()
    {
        using var socket = new TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }

    async Task Listen()
    {
        while (listener.IsListening)
        {
            try { _ = Answer(await listener.GetContextAsync()); }
            catch (Exception) when (!listener.IsListening) { return; }
        }
    }

    async Task Answer(HttpListenerContext call)
    {
        int number;
        lock (Asked)
        {
            Asked.Add(call.Request.Url.AbsolutePath[1..]);
            number = Asked.Count;
            MostAtOnce = Math.Max(MostAtOnce, ++running);
        }
        do await Task.Delay(5);
        while (MostAtOnce < Quorum && listener.IsListening);
        lock (Asked) running--;    // before the client has its file and asks for the next
        var file = Path.Combine(folder, call.Request.Url.AbsolutePath[1..]);
        try
        {
            if (number - 1 > DiesAfter || !File.Exists(file)) call.Response.StatusCode = 404;
            else
            {
                var bytes = File.ReadAllBytes(file);
                call.Response.ContentLength64 = bytes.Length;
                call.Response.OutputStream.Write(bytes, 0, number > DiesAfter ? bytes.Length / 2 : bytes.Length);
                if (number > DiesAfter) call.Response.Abort();
            }
            call.Response.Close();
        }
        catch (Exception) { }    // the client has hung up
    }

    public void Dispose() => listener.Close();
}
