using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>A veteran in the real lobby, against the real server, with a finger. Nothing may be logged as an error.</summary>
public abstract class Dockyard : IDisposable
{
    protected readonly TestLobby game = new();

    protected static int Money => WorldData.account.money;
    protected static Kz2GenericSourceMainPlayerList Roster => WorldData.player.sourceMainPlayerList;
    protected static string Notice => TavoPopupTextWindow.IsShown() ? TavoPopupTextWindow.inst.textMsg.Content : "";

    public void Dispose() => game.Dispose();

    // ---- the server ----

    protected void Change(Action<Player> change) => game.Change(change);
    protected void LeaveMoney(int amount) => Change(player => player.Account.Money = amount);

    /// <summary>Leaves the page as a player would; what the server knows then must be what the game knew.</summary>
    protected void ExpectServerToAgree()
    {
        Open("Item");
        game.ExpectServerToAgree();
    }

    // ---- the screen ----

    protected static void Pass(float seconds)
    {
        for (var time = 0f; time < seconds; time += 0.05f) GameLoop.Step(0.05f);
    }

    protected void Open(string page, object data = null, string subWindow = "")
    {
        TavoModalDialogManager.ExitAllWindow();
        game.Show(page, subWindow, data);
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
