using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the forge remembers of an offer.</summary>
public class DataForgeRecord : DataTradeRecord
{
    /// <param name="rightNow">Otherwise it goes with the next use of the offer or the next login.</param>
    public void DTRL_Record(bool rightNow)
    {
        if (rightNow) DataAPI.ForgeRecords_Push([this]);
    }
}

public class DataForgeRecordList() : DataTradeRecordList<DataForgeRecord>(dataTarget)
{
    public const string dataTarget = "forgeRecords";

    protected override void Push(List<DataForgeRecord> batch) => DataAPI.ForgeRecords_Push(batch);

    public void DP_Save(List<DataForgeRecord> changed, Json reqData)
    {
        var entries = reqData.ArrayOf(dataTarget);
        foreach (var record in changed)
            if (record.dirty) entries.Add(record.Save());
    }

    public void DP_Save(DataForgeRecord record, Json reqData)
    {
        if (record.dirty) DP_Save([record], reqData);
    }
}
