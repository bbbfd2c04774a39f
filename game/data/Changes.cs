using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum AccountType { Money, Bill, ProductPoint, Crystal }

/// <summary>An amount of a currency. Whoever takes it says whether it is paid or gained.</summary>
public struct AccountChange(AccountType type, int amount)
{
    public static readonly AccountChange None = new(AccountType.Money, 0);

    public AccountType type = type;
    public int amount = amount;

    public readonly bool isNone => amount < 1;
}

public struct PlayerItemChange(string name, int amount)
{
    public static readonly PlayerItemChange None = new("", 0);

    public string name = name;
    public int amount = amount;

    public readonly bool isNone => amount < 1 || string.IsNullOrEmpty(name);
}

public struct PlayerCollectionChange(string name, int amount)
{
    public static readonly PlayerCollectionChange None = new("", 0);

    public string name = name;
    public int amount = amount;

    public readonly bool isNone => amount < 1 || string.IsNullOrEmpty(name);
}

/// <summary>New values for a named state: its number, its text, or both.</summary>
public class PlayerStateValueSet
{
    public string name;
    public bool setInt;
    public int valueInt;
    public bool setStr;
    public string valueStr = "";

    public PlayerStateValueSet() { }
    public PlayerStateValueSet(string name) => this.name = name;

    public bool needSet => setInt || setStr;
}

/// <summary>What gains have in common, so that game and server come to the same numbers.</summary>
public static class Gains
{
    /// <summary>Adds to what a player holds, which stops at the highest number, here and on the server.</summary>
    public static int Sum(int held, long more) => (int)Math.Min(held + more, int.MaxValue);

    /// <summary>
    /// A body holds one gain of each currency, item or kind of ship: a second one joins the first, which keeps the old
    /// value from before both. Every cost keeps an entry of its own.
    /// </summary>
    /// <param name="key">The member of the entry that names the currency, item or kind of ship.</param>
    /// <returns>The earlier entry that the gain has joined, or null.</returns>
    public static Json Add(Json body, string name, string key, Json entry)
    {
        var gains = body.ArrayOf(name);
        foreach (var gain in gains)
        {
            if (gain[key].ToString() != entry[key].ToString()) continue;
            gain["amount"] = Sum(gain["amount"].Int, entry["amount"].Int);
            return gain;
        }
        gains.Add(entry);
        return null;
    }
}
