using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>
/// One player does everything that there is to do, as the screens would. After each step his game and the server must know the same of him.
/// </summary>
public sealed partial class OperationTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    /// <summary>Rich enough for all of it.</summary>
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
                Id = player.Parts.Count + 100, Name = name, Quality = PartDefine.GetDefaultQuality(name),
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
}
