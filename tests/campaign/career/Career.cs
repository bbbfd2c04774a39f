using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>One player from the first battle on, day by day, with nothing but what they earn.</summary>
sealed class Career
{
    const int BattlesInSitting = 10, MissionsBetweenReports = 30;

    /// <summary>What a battle takes besides its own time: the briefing, the chest, the errands in the lobby.</summary>
    static readonly TimeSpan aroundBattle = TimeSpan.FromMinutes(1);

    readonly WholeGame game;
    readonly Diary diary;
    readonly Lobby lobby;
    readonly Sortie sortie;
    readonly Days days;
    readonly Itinerary itinerary;
    readonly int seed;

    Career(WholeGame game, Diary diary, int seed, int levelsBehind)
    {
        (this.game, this.diary, this.seed) = (game, diary, seed);
        lobby = new Lobby(game, diary);
        sortie = new Sortie(game, lobby, diary);
        days = new Days(game, lobby);
        itinerary = new Itinerary(levelsBehind);
    }

    /// <returns>0 when that mission was won, nothing was logged or refused, and server and game agreed every night.</returns>
    public static int Play(int lastMission, int seed, int levelsBehind, KeptPlayer from, KeptPlayer keep)
    {
        using var game = new WholeGame(isNew: true, from);
        var diary = from?.Diary ?? new Diary { FirstDay = TavoNetworkTime.time.Date };
        var hasArrived = false;
        try
        {
            new Career(game, diary, seed, levelsBehind).PlayTo(Math.Min(lastMission, KzMissionDefine.misssionCount));
            hasArrived = true;
        }
        catch (Exception fault)
        {
            Console.WriteLine(fault);
        }
        Plan.Print(diary);
        var isClean = CampaignRun.TellComplaints(game);
        keep?.Keep(game, diary);
        return hasArrived && isClean ? 0 : 1;
    }

    void PlayTo(int lastMission)
    {
        if (WholeGame.Battle != null) Note(1, isStory: true, Appetite.Saving, sortie.BeginAsPupil());
        while (true)
        {
            Sit(lastMission);
            if (Itinerary.NextMission > lastMission) break;
            Assert.True(diary.Day <= Plan.LastDayFor(Itinerary.NextMission), $"The player is stuck at mission {Itinerary.NextMission}.");
            days.AwaitNextSitting();
        }
        days.SleepOnIt();
    }

    void Sit(int lastMission)
    {
        itinerary.BeginSitting();
        var end = diary.Battles.Count + BattlesInSitting;
        while (true)
        {
            Dice.Seed(Luck);
            lobby.Visit();
            if (Itinerary.NextMission > lastMission || diary.Battles.Count >= end || !HasFuel() || itinerary.Next() is not { } battle) return;

            if (Itinerary.CanSweep(battle)) Sweep(battle);
            else Fly(battle);
            game.Log.All.Clear();
        }
    }

    int Luck => 10_000 * seed + diary.Battles.Count;

    bool HasFuel()
    {
        if (KzWorldData.playerInfo.fuel < ConfigMisc._.BattleFuelCost) KzUIUtils.UseFuelBoxes();
        lobby.Rest();
        return KzWorldData.playerInfo.fuel >= ConfigMisc._.BattleFuelCost;
    }

    void Fly(BattleEnterInfo battle)
    {
        var (next, appetite) = (Itinerary.NextMission, lobby.Appetite);
        var isStory = battle.mode == KzGameMode.Mission && battle.id == next;
        if (isStory && !diary.HasTried(next))
        {
            diary.NoteMilestone(next);
            if (next % MissionsBetweenReports == 0) Console.WriteLine($"Before mission {next} the player has:\n{Belongings.Describe()}");
        }

        var outcome = sortie.Fly(battle, Luck);
        Console.WriteLine($"day {diary.Day,2}  level {Deals.playerLevel,2}  {battle.mode,-7} {battle.id,3}{(isStory ? " new" : "    ")}  {outcome}");
        Note(next, isStory, appetite, outcome);
    }

    void Note(int next, bool isStory, Appetite appetite, Outcome outcome)
    {
        if (isStory) itinerary.NoteStory(outcome.IsWon);
        diary.Battles.Add(new(next, isStory, IsSwept: false, outcome.IsWon, outcome.Seconds, appetite));
        days.Pass(TimeSpan.FromSeconds(outcome.Seconds) + aroundBattle);
    }

    void Sweep(BattleEnterInfo mission)
    {
        diary.Battles.Add(new(Itinerary.NextMission, IsStory: false, IsSwept: true, IsWon: true, Seconds: 0, lobby.Appetite));
        sortie.Sweep(mission);
    }
}
