using Lampwarden.Framework;

namespace Lampwarden.Game;

public class DataP5v5Record(Json data) : DataPVPRecord(data)
{
    public bool AS_Delete(Json reqData) => Delete([this], reqData);
}

public class DataP5v5RecordList() : DataPVPRecordList<DataP5v5Record>(dataTarget, nameof(DataP5v5RecordList), data => new(data))
{
    public const string dataTarget = "p5v5Records";
}
