using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;
using Lampwarden.Tests.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own network layer at work with a real server, frame by frame.</summary>
public sealed class LiveGame : IDisposable
{
    readonly TempFolder folder = new();
    readonly string folderBefore = DataFolder.Path;

    /// <summary>Settlements earn in whole steps. On the very stroke of one, the game's clock may be on either side of it.</summary>
    public static readonly TimeSpan OffTheStroke = TimeSpan.FromSeconds(20);

    public TestServer Server { get; }
    public UserServer Accounts { get; }
    public BadLine Line { get; }

    public LiveGame()
    {
        DataFolder.Path = folder.Path;
        Server = TestServer.Start().GetAwaiter().GetResult();
        Line = new BadLine(Server.Live.Address);
        SecurityCfg.mainKey = TestServer.Key;
        DataUser.LoadLocalData();
        GameClient.Init(null, null, null, null, null);
        GameClient.Clear();    // other tests may have left it with an error
        GameClient.InitNetwork();
        Accounts = UserServer.Create(new Uri(new Uri(Server.Live.Address), "/user/").ToString(), GameClient.gameObject);
        Accounts.Init(new Uri(new Uri(Server.Live.Address), "/user/").ToString());
    }

    public void Connect() => GameClient.IOClient.Connect(new TavoSocketIOCfg { reconnectDelay = 0.005f, ackExpirationTime = 60 },
        Line.Address.Replace("http", "ws").Replace("/entry/", "/main/?EIO=4&transport=websocket"));

    /// <summary>Lets frames pass until the condition holds.</summary>
    public static void Until(Func<bool> condition, string what = "it") =>
        Frames.Until(condition, Frame, () => $"Waited too long until {what}; {GameClient.loginState}, {GameClient.errorMsg}");

    public static void Frame()
    {
        Thread.Yield();
        GameLoop.Step(0.01f);
    }

    /// <summary>Connects anew after that many frames, which drops the old line and whatever is on it.</summary>
    public void BreakLineAfter(int frames)
    {
        for (var i = 0; i < frames; i++) Frame();
        Connect();
        Until(() => !GameClient.isLoginOK);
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
        AwaitLogin();
    }

    public void AwaitLogin()
    {
        Until(() => GameClient.isLoginOK || GameClient.isLoginError, "the login is done");
        // Whoever looks at the complaints takes them away from the next one.
        if (!GameClient.isLoginOK)
            Assert.Fail($"{GameClient.errorMsg} {GameClient.errorRspCode} {GameClient.stateDebugMsg}\n{string.Join('\n', Server.Complaints())}");
    }

    // ---- with all that a player has ----

    /// <summary>
    /// A new guest in front of the lobby: <c>using var game = LiveGame.Begin(); game.Do(() => DataAPI.UserState_TutorialAdd("T1"));</c>
    /// </summary>
    public static LiveGame Begin()
    {
        Tables.Load();
        KzWorldData.Init();
        var game = new LiveGame();
        GameClient.Init(DataAPI.CreateLoginTask, KzWorldData.OnDataLoaded, KzWorldData.OnHeart, null, null);
        try
        {
            game.Login();
            game.Settle();
            return game;
        }
        catch
        {
            game.Dispose();
            throw;
        }
    }

    public static LiveGame BeginAsVeteran()
    {
        var game = Begin();
        var veteran = new Veteran();
        game.Change(player => veteran.Become(game.Server.Live, player));
        return game;
    }

    /// <summary>Waits until the game has said what it has to say by itself.</summary>
    public void Settle() => Until(() => !GameClient.isInWaiting, "nothing is on its way");

    /// <summary>Does an operation as a screen would, and expects the server to agree.</summary>
    public TavoRequest Do(Func<TavoRequest> operation)
    {
        var request = operation();
        Assert.False(request == null || request.isError, "It was not sent.");
        Answered(request);
        Settle();
        if (!request.isRspOK) Assert.Fail($"{request}\n{string.Join('\n', Server.Complaints())}");
        return request;
    }

    /// <summary>Does an operation, after which game and server must know the same.</summary>
    public void DoAndCompare(Func<TavoRequest> operation)
    {
        Do(operation);
        ExpectServerToAgree();
    }

    /// <summary>Changes what the server knows of the player, or of another who is named.</summary>
    public void Change(Action<Player> change, string who = null)
    {
        Server.Set(who ?? DataUser.instance.id, change).Wait();
        LogInAgain();
    }

    public void LogInAgain()
    {
        GameClient.Clear();
        GameClient.Login();
        AwaitLogin();
        Settle();
    }

    public void Pass(TimeSpan time)
    {
        Server.Now += time + OffTheStroke;
        LogInAgain();
        ExpectServerToAgree();
    }

    /// <summary>Forgets everything, asks the server for it again, and compares.</summary>
    public void ExpectServerToAgree()
    {
        KzWorldData.endless.CheckReduce();    // the next login would, when a day has passed
        Settle();
        var mine = WorldCopy.Take();
        KzWorldData.Init();
        GameClient.Relogin();
        Until(() => !GameClient.isLoginOK);
        AwaitLogin();
        // Whatever the server has refused is why the two differ. Requests that went down with a line are told, too.
        Assert.DoesNotContain(Server.Complaints(), line => !line.Contains("|rsp=null|"));
        WorldCopy.ExpectSame(mine, WorldCopy.Take());
    }

    public void Dispose()
    {
        GameClient.FreeNetwork();
        Frame();
        GameClient.Clear();
        Line.Dispose();
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        DataFolder.Path = folderBefore;
        folder.Dispose();
    }
}
