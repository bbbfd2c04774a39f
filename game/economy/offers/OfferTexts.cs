using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The sentences about an offer's limits. Shop and forge have the same keys, but each has its own words.</summary>
public sealed record OfferTexts(int File, string Section)
{
    public static readonly OfferTexts shop = new(Common.Shop, "Default"), forge = new(TavoLocalization.UI, "Forge");

    public string Get(string key, params object[] values) => TavoLocalization.Format(File, Section, key, values);

    /// <summary>Gives the reason for not selling, and false.</summary>
    public bool Refuse(string key, out string errorMsg)
    {
        errorMsg = Get(key);
        return false;
    }

    /// <summary>Empty when less than a minute is left.</summary>
    public static string TimeUntil(DateTime moment)
    {
        var left = moment.Since(TavoNetworkTime.time);
        return left.TotalMinutes < 1 ? "" : KzUtils.DurationShort(left.Days, left.Hours, left.Minutes, 0).TrimEnd();
    }
}
