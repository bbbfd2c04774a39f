using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What is left to buy when the player has spent what they can.</summary>
enum Appetite { Saving, OnlyChests, Sated }

/// <summary>The player between two battles: one habit after another, until none has anything left to do.</summary>
sealed class Lobby
{
    /// <summary>The most steps of one visit: none has so much to do, unless two habits undo each other.</summary>
    const int MostSteps = 2000;

    readonly WholeGame game;
    readonly Diary diary;

    // In their order: an earlier habit has the first call on the money.
    readonly Habit[] habits;

    /// <param name="first">Habits that come before all others.</param>
    public Lobby(WholeGame game, Diary diary, params Habit[] first)
    {
        (this.game, this.diary) = (game, diary);
        habits =
        [
            .. first,
            new ClearsWarehouse(), new ClaimsQuests(), new CollectsRent(), new OpensChests(), new RedrawsBlueprints(),
            new LearnsTalents(), new UnlocksShips(), new ChoosesFleet(), new BuildsFlagships(), new LevelsFleet(), new StarsParts(),
            new HiresDrivers(), new LevelsReserve(), new TrainsDrivers(), new BuysChests(this), new RestartsEndless(),
        ];
    }

    public int Wishes => habits.Sum(habit => habit.Wishes);

    public Appetite Appetite => Wishes > 0 ? Appetite.Saving : BuysChests.AreSoldOut ? Appetite.Sated : Appetite.OnlyChests;

    public void Visit()
    {
        Settle();
        Keep([new ReadsMail(this)]);
        Keep(habits);
    }

    void Keep(Habit[] some)
    {
        for (var steps = 0; Array.Find(some, Acts) is { } last; steps++)
        {
            Assert.True(steps < MostSteps, $"The player {last.GetType().Name} without end.");
            KzWorldData.LazyPush();
            Rest();
        }
    }

    bool Acts(Habit habit) => diary.Book(habit.GetType().Name, habit.Act);

    public void Await(ITavoRequest request)
    {
        game.Until(() => request.isRsp, "the server has answered");
        Assert.True(request.isRspOK, $"Refused: {request}");
    }

    /// <summary>Waits until the game has nothing more to say by itself. It looks after levels, fuel and quests once a second.</summary>
    public void Settle() => Rest(quietSeconds: 1.1f);

    /// <summary>Waits until the server has answered everything. Chests, tales and advice are sent away.</summary>
    public void Rest(float quietSeconds = 0)
    {
        var quietFrames = 0;
        game.Until(() =>
        {
            Assert.True(GameClient.allowDataAPI, GameClient.errorMsg);
            TavoUIGuide.Close();
            TavoModalDialogManager.ExitAllWindow();
            quietFrames = WholeGame.isQuiet ? quietFrames + 1 : 0;
            return quietFrames * WholeGame.Step > quietSeconds;
        }, "the server has answered");
    }
}
