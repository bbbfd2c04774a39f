using System.Text.Json.Serialization;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What has happened so far. It is kept with the player, so its members are plain.</summary>
sealed class Diary
{
    /// <param name="Mission">The one to be won next.</param>
    /// <param name="Appetite">As it was when the player set out.</param>
    public record Battle(int Mission, bool IsStory, bool IsSwept, bool IsWon, float Seconds, Appetite Appetite);

    /// <summary>How things stood when the player first set out for a mission.</summary>
    public record Milestone(int Mission, int Battles, int Day, int Level, int ShipLevel, long Earned, int Purse);

    public DateTime FirstDay { get; set; }
    public List<Battle> Battles { get; set; } = [];
    public List<Milestone> Milestones { get; set; } = [];

    /// <summary>Money earned and spent, by what the player was doing then.</summary>
    public Dictionary<string, long> Earned { get; set; } = [];
    public Dictionary<string, long> Spent { get; set; } = [];

    [JsonIgnore]
    public int Day => (TavoNetworkTime.time.Date - FirstDay).Days + 1;

    public void Book(string doing, Action act) => Book(doing, () =>
    {
        act();
        return true;
    });

    public T Book<T>(string doing, Func<T> act)
    {
        var before = Deals.money;
        var result = act();
        var (ledger, amount) = (Deals.money > before ? Earned : Spent, Math.Abs(Deals.money - before));
        if (amount > 0) ledger[doing] = ledger.GetValueOrDefault(doing) + amount;
        return result;
    }

    public bool HasTried(int mission) => Milestones.Exists(known => known.Mission == mission);

    public void NoteMilestone(int mission)
    {
        var shipLevel = (int)Math.Round(LevelsFleet.Ships.Average(ship => ship.levelBase));
        Milestones.Add(new(mission, Battles.Count, Day, Deals.playerLevel, shipLevel, Earned.Values.Sum(), Deals.money));
    }
}
