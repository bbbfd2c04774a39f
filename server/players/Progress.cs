using System.Text.Json.Serialization;

namespace Lampwarden.Server;

// What a player has reached and holds, besides parts and ships. The short names are those of the game's messages.

[JsonNumberHandling(JsonNumberHandling.WriteAsString | JsonNumberHandling.AllowReadingFromString)]
public sealed class Balances
{
    [Wire("moneyStr")] public int Money;
    [Wire("billStr")] public int Bill;
    [Wire("crystalStr")] public int Crystal;
    [Wire("productPointStr")] public int ProductPoint;
}

public sealed class Standing
{
    public int Level = 1, Exp, TalentTechPoint;
    public string? NickName;    // only in the copy that an opponent gets
}

public sealed class Supplies
{
    public int Fuel, PartCapacity, CustomUnitCapacity, FuelCapacity;
    public Moment FuelRefreshTS, DailyQuestTS;
}

public sealed class TopUp
{
    public int VipLevel, TopUpPoint;
    public bool Contract1, Contract2, Contract1CanSign = true, Contract2CanSign = true;
    public int Contract1Point, Contract2Point;
    public Moment Contract1EndTS, Contract2EndTS;
    public List<bool> VipLevelRewardClaim = [];
}

public sealed class SeenStories
{
    public List<string> Dialog = [], Tutorial = [];
}

public sealed class SimplePass
{
    public int LevelPass;
}

public sealed class MissionCounter
{
    public int Id;
    [Wire("m")] public int Mission = -1;
    [Wire("t")] public Moment Time;
    [Wire("c")] public int Count;
}

public sealed class DailyQuest : OfTable
{
    [Wire("p")] public int Progress;
    [Wire("c")] public bool IsClaimed;
}

public sealed class RandomQuest
{
    public int Id;
    [Wire("v")] public bool IsValid;
    [Wire("p")] public int Progress;
    [Wire("c")] public bool IsClaimed;
    [Wire("tid")] public int Template;
    [Wire("tm")] public int Mission;
    [Wire("td")] public int Difficulty;
    [Wire("r1a")] public int Amount1;
    [Wire("r2a")] public int Amount2;
    [Wire("r3a")] public int Amount3;
    [Wire("r1q")] public int Quality1;
    [Wire("r2q")] public int Quality2;
    [Wire("r3q")] public int Quality3;
    [Wire("r1n")] public string Name1 = "";
    [Wire("r2n")] public string Name2 = "";
    [Wire("r3n")] public string Name3 = "";

    /// <summary>
    /// What victories have earned for this quest since it was made; null for a quest that was made before they were counted.
    /// </summary>
    public int? Earned;

    public (int Amount, int Quality, string Name) Reward(int position) => position switch
    {
        0 => (Amount1, Quality1, Name1),
        1 => (Amount2, Quality2, Name2),
        _ => (Amount3, Quality3, Name3),
    };
}

/// <summary>What a player has of one row of a table. The store knows the row by its name; messages want the number that it has at present.</summary>
public abstract class OfTable
{
    public int Id;
    [Wire("n")] public string Name = "";
}

/// <summary>An amount of a player item or a collection.</summary>
public sealed class Holding : OfTable
{
    [Wire("a")] public int Amount;
}

public sealed class NamedState : OfTable
{
    [Wire("i")] public int Number;
    [Wire("s")] public string Text = "";
}

/// <summary>What was bought of a shop product, or made of a forge offer.</summary>
public sealed class TradeRecord
{
    public int Id;
    [Wire("n")] public string Name = "";
    [Wire("d")] public string Data = "";
    [Wire("c")] public int Count;
}
