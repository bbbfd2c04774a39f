using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>One player does everything that there is to do, as the screens would. After each step game and server must know the same.</summary>
public sealed partial class OperationTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    /// <summary>Makes the player rich enough for all steps.</summary>
    static void Enrich(Player player)
    {
        (player.Account.Money, player.Account.Bill, player.Account.Crystal) = (100_000_000, 1_000_000, 1_000_000);
        (player.Base.Level, player.TopUp.TopUpPoint) = (40, 2000);
        player.Items.ForEach(item => item.Amount = 10_000);
        player.ShipTypes.ForEach(type => type.Blueprints = 500);
        player.States.Find(state => state.Id == InfoPlayerState.Get(DataMajorQuestGrowth.stateMajorQuest).id)!.Text = "2,0,0";    // five ship types
        foreach (var name in new[]
        {
            "SH_S_Rp", "SH_S_Rp", "MS_MCL", "MS_MCL", "MS_MCL", "MS_MCL", "MS_MCL", "MS_MCL", "MF_Citadel", "MF_Citadel", "MF_Citadel", "MF_Citadel",
        })
        {
            var part = new OwnedPart
            {
                Id = player.Parts.Count + 100, Name = name, Quality = Math.Max(PartQuality.Superior1, PartDefine.GetDefaultQuality(name)),
                ItemLevel = PartDefine.GetItem(name).ilvl, Potential = PartDefine.GetItem(name).potential, Level = 1,
            };
            player.Parts.Add(part);
            if (name.StartsWith("MF_"))
                player.CustomUnits.Add(new CustomShip { Id = 50 + player.CustomUnits.Count, RootId = part.Id, NickName = name });
        }
    }

    [Fact]
    public void Both_sides_know_the_same_after_every_step()
    {
        game.Change(Enrich);
        var faults = new List<string>();
        foreach (var (what, act) in steps)
        {
            Prepare(what);
            var before = WorldCopy.Take();
            try
            {
                game.Do(act);
                Assert.NotEqual(before, WorldCopy.Take());
                game.ExpectServerToAgree();
            }
            catch (Exception error)
            {
                faults.Add($"{what}: {error.Message}");
                game.Server.Complaints();
                game.LogInAgain();
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    // ---- the same on a line that breaks ----

    // What the player has arranged by hand is sent once more after the next login.
    static readonly string[] arranged =
    [
        "a design is renamed", "stat points are spent", "a part leaves its slot", "the fleet is arranged",
        "the fleet of simple missions is arranged", "a talent is learned", "it gets its ships", "flagships gather",
    ];

    // So is how a battle has ended.
    static readonly string[] results =
    [
        "the first mission is won", "the second mission is lost", "pirates are beaten", "an endless stage is won", "a lesson is lost",
        "a simple mission is won", "and is won", "and beat it",
    ];

    [Fact]
    public void On_a_line_that_breaks_a_step_is_done_whole_or_not_at_all()
    {
        game.Change(Enrich);
        var faults = new List<string>();
        foreach (var (what, act) in steps)
        {
            Prepare(what);
            try
            {
                var (isArranged, isResult) = (arranged.Contains(what), results.Contains(what));
                // Parts could be taken apart without a line, but for the overlay that then covers every screen.
                if (!isArranged && !what.Contains("taken apart")) TryWithoutLine(act);
                var requests = BreakUnder(act, () => game.Line.BreakAfter(0), isDone: isArranged || isResult);
                if (!isResult) BreakUnder(act, () => game.Line.LoseAnswer(requests), isDone: true);    // there was one battle
            }
            catch (Exception error)
            {
                faults.Add($"{what}: {error.Message}");
                game.Line.Mend();
                GameClient.InitNetwork();    // the game may have given up
                game.Connect();
                game.LogInAgain();
            }
            faults.AddRange(game.Server.Complaints().Where(line => line.Contains($" of {DataUser.instance.id}: ")));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Nothing is done while the line is down, nor until the player has logged in again.</summary>
    void TryWithoutLine(Func<TavoRequest> act)
    {
        var before = WorldCopy.Take();
        game.Line.BreakAfter(0);
        game.Connect();    // drops the old connection, and finds no new one
        LiveGame.Until(() => GameClient.isLoginError, "the line is down");
        act();
        game.Line.Mend();
        LiveGame.Until(() => GameClient.loginState == LoginState.Logining, "it logs in again");
        act();
        AwaitNewLogin();
        WorldCopy.ExpectSame(before, WorldCopy.Take());
    }

    /// <returns>How many requests it took.</returns>
    int BreakUnder(Func<TavoRequest> act, Action breakLine, bool isDone = false)
    {
        var expected = WorldCopy.Take();
        breakLine();
        Assert.True(act() is { isError: false }, "It was not sent.");
        var requests = GameClient.ANRequestManager.curQueueCount + 1;
        if (isDone) expected = WorldCopy.Take();
        LiveGame.Until(() => !GameClient.isLoginOK, "the loss is noticed");
        game.Line.Mend();
        AwaitNewLogin();
        WorldCopy.ExpectSame(expected.Where(IsGames), WorldCopy.Take().Where(IsGames));
        return requests;

        // These points the server gives by itself.
        static bool IsGames(string line) => !line.StartsWith("topUp.");
    }

    void AwaitNewLogin()
    {
        LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
        game.Answered(KzWorldData.mails.DTRL_MailGet());    // no login brings the mails again
        game.Settle();
    }
}
