using Lampwarden.Framework;

namespace Lampwarden.Game;

public enum KzCruisePVPType { _Error, CruiseMatch }

public class DataCruisePVPRecord(Json data) : DataPVPRecord(data)
{
    public readonly KzCruisePVPType pvpType = TavoStrReader.ReadEnum(data["pvpType"].Text, KzCruisePVPType._Error);
}

public class DataCruisePVPRecordList() : DataPVPRecordList<DataCruisePVPRecord>(dataTarget, nameof(DataCruisePVPRecord), data => new(data))
{
    public const string dataTarget = "cruisePVPRecords";
}
