using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A part that is drawn anew each day. The record holds day and part: "2026-12-26,SH_S_Rp", or for the lower qualities,
/// where no two parts are alike, the whole part.
/// </summary>
public class PartOfTheDay(InfoControllerParam param, DataTradeRecord record)
{
    readonly int quality = param.GetInt("quality", PartQuality.Legendary6);

    public int limitCount { get; } = param.GetInt("limitCount", 1);
    public bool isRandomQuality => PartQuality.IsRandomQuality(quality);
    public string partString => record.data[(record.data.IndexOf(',') + 1)..];

    public InfoReward reward { get; private set; }

    /// <summary>Takes the part that the record names, or draws one.</summary>
    /// <returns>Whether the record has changed, as below.</returns>
    public bool Load(string controller, string offer)
    {
        if (record.data != "")
        {
            try
            {
                ReadReward();
                return TurnDay();
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                TavoLog.Warning(controller, $"invalid data format: name={offer},data={record.data},ex={error.Message}\n{error.StackTrace}");
            }
        }
        Roll();
        return true;
    }

    public bool TurnDay()
    {
        if (!TavoNetworkTime.isStateOK || !OfferRecords.IsStale(record.data.Split(',')[0])) return false;
        Roll();
        return true;
    }

    public void Roll()
    {
        var cLevel = param.GetInt("cLevel", 80);
        var part = isRandomQuality
            ? new InfoPartData(PartRandom.CreatePart_Quality(quality, cLevel)).ToSimpleString(false)
            : PartRandom.Pick(quality, cLevel, param.GetInt("minCLevel", 0));
        record.data = $"{OfferRecords.TodayOrLater(record.data.Split(',')[0])},{part}";
        record.count = 0;
        ReadReward();
    }

    void ReadReward()
    {
        if (record.data.Split(',') is not [_, var text]) throw new FormatException("There is no part behind the day.");
        var part = isRandomQuality ? new InfoPartData(text) : null;
        var name = part?.n ?? text;
        if (!PartDefine.Exists(name)) throw new FormatException($"There is no part \"{name}\".");
        reward = new InfoReward
        {
            clazz = RewardClazz.Part, amount = 1, name = name, quality = part?.q ?? quality,
            partMode = isRandomQuality ? RewardPartMode.Data : RewardPartMode.Special, partData = part,
        };
    }
}
