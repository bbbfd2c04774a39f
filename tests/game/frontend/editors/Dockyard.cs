using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A veteran in the real lobby, with a finger that can drag and tap twice.</summary>
public abstract class Dockyard(bool overBadLine = false) : IDisposable
{
    protected readonly TestLobby game = new(overBadLine: overBadLine);

    protected static int Money => KzWorldData.account.money;
    protected static Kz2GenericSourceMainPlayerList Roster => KzWorldData.player.sourceMainPlayerList;
    protected static string Notice => TavoPopupTextWindow.IsShown() ? TavoPopupTextWindow.inst.textMsg.Content : "";

    public void Dispose() => game.Dispose();

    protected void LeaveMoney(int amount) => game.Change(player => player.Account.Money = amount);

    /// <summary>Leaves the page as a player would, and signs in anew: the server must know what the game knew.</summary>
    protected void ExpectServerToAgree()
    {
        Open("Item");
        game.ExpectServerToAgree();
    }

    protected void Pass(float seconds) => game.Pass(seconds);

    protected void Open(string page, object data = null)
    {
        TavoModalDialogManager.ExitAllWindow();
        game.Show(page, "", data);
    }

    protected static SceneObject Find(string path) => Scene.Find(path) ?? throw new InvalidOperationException($"There is no {path}.");
    protected static string TextOf(string path) => Find(path).GetBelow<Text>().Content;

    protected static Vector2 MiddleOf(SceneObject thing) => thing.ToWorld(thing.Rect.Area.Center);

    protected static void Touch(Action<Vector2, int> deed, Vector2 point)
    {
        deed(point, 0);
        GameLoop.Step(0.01f);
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
        game.Settle();
    }

    /// <param name="meanwhile">Happens while the thing is in the air.</param>
    protected static void Drag(SceneObject thing, SceneObject target, Action meanwhile = null)
    {
        var (from, to) = (MiddleOf(thing), MiddleOf(target));
        Touch(Input.Press, from);
        Touch(Input.Move, from + new Vector2(0, 40));
        meanwhile?.Invoke();
        Touch(Input.Move, to);
        Touch(Input.Release, to);
        GameLoop.Step(0.01f);
    }
}
