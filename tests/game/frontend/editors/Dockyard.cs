using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>A veteran in the real lobby, against the real server, with a finger. Nothing may be logged as an error.</summary>
public abstract class Dockyard : IDisposable
{
    protected readonly LiveGame game = LiveGame.BeginAsVeteran();
    readonly SceneObject[] keptBefore = Scene.Kept.Roots;
    readonly LogWatch log = new();

    protected static int Money => WorldData.account.money;
    protected static Kz2GenericSourceMainPlayerList Roster => WorldData.player.sourceMainPlayerList;
    protected static string Notice => TavoPopupTextWindow.IsShown() ? TavoPopupTextWindow.inst.textMsg.Content : "";

    protected Dockyard()
    {
        InlineManager.Init();
        ModelExhibitNode.Init();
        ShopMain.New();
        ForgeMain.New();
        var (shop, forge) = (ShopMain.ResObjectLoad(), ForgeMain.ResObjectLoad());
        LiveGame.Until(() => shop.isDone && forge.isDone);
        TakeRecords();
        KzFirstLoading.gameInitAndLoginOK = true;
        Scene.Load(KzFirstLoading.lobbyScene);
        LiveGame.Until(() => LobbyPageManager.instance != null && LobbyPageManager.CurPage != null, "the lobby has opened");
        GameClient.Init(DataAPI.CreateLoginTask, KzWorldData.OnDataLoaded, KzWorldData.OnHeart, null, null);
        Pass(1);
    }

    public void Dispose()
    {
        Scene.Load("Empty");
        LiveGame.Frame();
        WorldData.player.ClearSourceList();
        ShopMain.ClearAll();
        ForgeMain.ClearAll();
        KzFirstLoading.gameInitAndLoginOK = false;
        game.Dispose();
        foreach (var kept in Scene.Kept.Roots.Except(keptBefore)) kept.Destroy();
        log.Dispose();
        Assert.Empty(log.All.Where(line => line.StartsWith("Error") || line.StartsWith("Exception") || line.Contains("lang dict no found")).Distinct());
    }

    void TakeRecords()
    {
        ShopMain.UserObjectLoad();
        ForgeMain.UserObjectLoad();
        WorldData.player.CalcGlobal();
        WorldData.player.LoadSourceList();
        game.Settle();
    }

    // ---- the server ----

    protected void Change(Action<Player> change)
    {
        game.Settle();
        game.Change(change);
        TakeRecords();
    }

    protected void LeaveMoney(int amount) => Change(player => player.Account.Money = amount);

    /// <summary>Leaves the page as a player would, and begins anew with what the server knows, which must be what the game knew.</summary>
    protected void ExpectServerToAgree()
    {
        Open("Item");
        game.ExpectServerToAgree();
        TakeRecords();
    }

    // ---- the screen ----

    protected static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.05f) GameLoop.Step(0.05f);
    }

    protected void Open(string page, object data = null, string subWindow = "")
    {
        TavoModalDialogManager.ExitAllWindow();
        LobbyPageManager.instance.Show(page, subWindow, data);
        LiveGame.Until(() => !LobbyPageManager.instance.pageSwitchMask.CatchesHits, "the page stands");
        Pass(0.7f);
        game.Settle();
    }

    protected static SceneObject Find(string path) => Scene.Find(path) ?? throw new InvalidOperationException($"There is no {path}.");
    protected static string TextOf(string path) => Find(path).GetBelow<Text>().Content;

    static Vector2 MiddleOf(SceneObject thing) => thing.ToWorld(thing.Rect.Area.Center);

    static void Touch(Action<Vector2, int> deed, Vector2 point)
    {
        deed(point, 0);
        LiveGame.Frame();
    }

    protected void Tap(string path, int times = 1) => Tap(Find(path), times);

    /// <param name="times">In quick succession, before any answer can have come.</param>
    protected void Tap(SceneObject thing, int times = 1)
    {
        var point = MiddleOf(thing);
        for (var i = 0; i < times; i++)
        {
            Touch(Input.Press, point);
            Touch(Input.Release, point);
        }
        Pass(0.45f);
        if (GameClient.isLoginOK) game.Settle();
    }

    protected static void Drag(SceneObject thing, SceneObject target)
    {
        var (from, to) = (MiddleOf(thing), MiddleOf(target));
        Touch(Input.Press, from);
        Touch(Input.Move, from + new Vector2(0, 40));
        Touch(Input.Move, to);
        Touch(Input.Release, to);
        LiveGame.Frame();
    }
}
