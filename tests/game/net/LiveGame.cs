using System.Diagnostics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own network layer at work with a real server, frame by frame.</summary>
public sealed class LiveGame : IDisposable
{
    readonly TempFolder folder = new();
    readonly string folderBefore = DataFolder.Path;

    public TestServer Server { get; }
    public UserServer Accounts { get; }

    public LiveGame()
    {
        DataFolder.Path = folder.Path;
        Server = TestServer.Start().GetAwaiter().GetResult();
        SecurityCfg.mainKey = TestServer.Key;
        DataUser.LoadLocalData();
        GameClient.Init(null, null, null, null, null);
        GameClient.Clear();     // earlier tests may have left an error
        GameClient.InitNetwork();
        Accounts = UserServer.Create(new Uri(new Uri(Server.Live.Address), "/user/").ToString(), GameClient.gameObject);
        Accounts.Init(new Uri(new Uri(Server.Live.Address), "/user/").ToString());
    }

    public void Connect() => GameClient.IOClient.Connect(new TavoSocketIOCfg { reconnectDelay = 0.05f, ackExpirationTime = 5 },
        Server.Live.Address.Replace("http", "ws").Replace("/entry/", "/main/?EIO=4&transport=websocket"));

    /// <summary>Lets frames pass until it is so.</summary>
    public static void Until(Func<bool> condition, string what = "it")
    {
        var patience = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(patience.Elapsed.TotalSeconds < 10, $"Waited too long until {what}; {GameClient.loginState}, {GameClient.errorMsg}");
            Frame();
        }
    }

    public static void Frame()
    {
        Thread.Sleep(1);
        GameLoop.Step(0.01f);
    }

    public T Answered<T>(T request) where T : ITavoRequest
    {
        Until(() => request.isRsp, "a request is answered");
        return request;
    }

    public void Login()
    {
        Assert.Equal(0, Answered(UserServer.NewGuest()).rspCode);
        Connect();
        GameClient.Login();
        Until(() => GameClient.isLoginOK, "the login is done");
    }

    public void Dispose()
    {
        GameClient.FreeNetwork();
        Frame();
        GameClient.Clear();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        DataFolder.Path = folderBefore;
        folder.Dispose();
    }
}
