using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Game;

/// <summary>A new player without a window. They do what the guide asks, by touches, and nothing of their own accord.</summary>
sealed class Pupil(WholeGame game)
{
    static readonly Vector2 middleLane = new(540, 960), aside = new(20, 1200);

    public static bool IsThere(string path) => Scene.Find(path) != null;

    public static void Pass(float seconds)
    {
        for (var frame = 0; frame < seconds / WholeGame.Step; frame++) GameLoop.Step(WholeGame.Step);
    }

    public static void Tap(Vector2 point) => Drag(point, point);
    public static void Tap(string path) => Tap(PlaceOf(path));

    public static void Launch(string button, float holdTime = 0, float x = 540) =>
        Drag(PlaceOf("PanelBuild/" + button), middleLane with { X = x }, holdTime);

    static Vector2 PlaceOf(string path) => Scene.Find(path).Rect.Area.Placed(Scene.Find(path).World).Center;

    static void Drag(Vector2 from, Vector2 to, float holdTime = 0)
    {
        Input.Press(from);
        Pass(holdTime + WholeGame.Step);
        for (var part = 1; part <= 4 && from != to; part++)
        {
            Input.Move(Vector2.Lerp(from, to, part / 4f));
            GameLoop.Step(WholeGame.Step);
        }
        Input.Release(to);
        Pass(0.1f);
    }

    /// <summary>Waits for an object, and sends away whoever talks.</summary>
    public void Await(string path) => Await(() => IsThere(path), path + " is there");

    public void Await(Func<bool> condition, string what) => game.Until(() =>
    {
        TavoModalDialogManager.ExitAllWindow();
        return condition();
    }, what);

    /// <summary>Does the next thing that the guide asks for, after a touch in the wrong place.</summary>
    /// <returns>False when it has nothing to ask any more.</returns>
    public bool Follow()
    {
        for (var (idle, turns) = (0f, 0); idle < 3; idle += 0.1f)
        {
            game.Until(() => !GameClient.isInWaiting, "the server has answered");
            Pass(0.1f);
            if (TavoUIGuide.instance.focusMask.Asked.ToList() is { Count: > 0 } places)
            {
                Tap(aside);
                Drag(places[0], places[^1]);
                return true;
            }
            if (IsThere("MessageBoxKzDialog/Skip")) Tap("MessageBoxKzDialog/Skip");
            else if (IsThere("CloseTips") || IsThere("TouchTips")) Tap(aside);
            else if (IsThere("Functions/UnitEditorFreeLook") && LobbyLessons.isPageAtRest) Tap("Buttons/GoBack");
            if (WholeGame.Battle == null && TavoUIGuide.instance.isShown) idle = 0;
            Assert.True(++turns < 600, "The guide neither asks for anything nor ends.");
        }
        return false;
    }

    /// <returns>How many things it has asked for.</returns>
    public int FollowToTheEnd()
    {
        var steps = 0;
        while (Follow()) Assert.True(++steps < 40, "The guide goes round in circles.");
        return steps;
    }

    /// <summary>The last thing was asked for: time runs at its usual speed, no hand points, and the buttons answer again.</summary>
    public static void ExpectFreeHands()
    {
        Pass(1);
        Assert.Equal((1, false, false), (Clock.Scale, IsThere("DialogMain"), IsThere("Pointers/Drag")));
        Assert.Empty(Scene.Find("PanelTutorial").Get<TutorialPanel>().lights);
        ExpectAnswers(Scene.Find("PanelBuild").AllBelow<LaunchButton>());
    }

    public static void ExpectAnswers(IEnumerable<LaunchButton> buttons)
    {
        foreach (var button in buttons)
            if (button.Object.Get<CanvasGroup>() is var group && group != null)
                Assert.Equal((button.Name, 1, true), (button.Name, group.Alpha, group.CatchesHits));
    }

    /// <summary>Wins the battle that is on, and leaves with its chest.</summary>
    public void WinAndOpenChest()
    {
        Await(() => WholeGame.Battle != null && WholeGame.Battle.initBattleOK, "the battle is built");
        WholeGame.Battle.GameEnd(0);
        game.AwaitResult();
        game.Until(() => IsThere("MessageBoxChest/Band/CloseTips"), "the chest has opened by itself");
        game.Return();
    }
}
