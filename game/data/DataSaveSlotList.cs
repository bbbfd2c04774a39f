using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A numbered place on the server where a part of the game can keep what it likes.</summary>
public class DataSaveSlot
{
    public int slotId;
    public Json data = new();

    /// <summary>Sent back as the old value when the slot is written.</summary>
    public string check = "";
}

public class DataSaveSlotList : IPulledData
{
    public const string dataTarget = "dataSlots";

    readonly NumberedList<DataSaveSlot> _list = [];
    public bool init;

    public void FillData(ITavoRequest request) => FillDataFromRsp(request);

    public void FillDataFromRsp(ITavoRequest request)
    {
        if (!request.dataRsp.Has(dataTarget)) return;
        _list.Clear();
        if (KzWorldData.FillEach(request.dataRsp, dataTarget, "DataSaveSlotList.FillDataFromRsp", entry =>
        {
            var slot = new DataSaveSlot { slotId = entry["slotId"].Int, data = entry["data"], check = entry["check"].Text };
            _list.Put(slot.slotId, slot);
        })) init = true;
    }

    public DataSaveSlot Get(int id)
    {
        if (_list.At(id) == null) _list.Put(id, new DataSaveSlot { slotId = id });
        return _list[id];
    }

    public void AS_Set(DataSaveSlot slot, Json data, string check, Json reqData)
    {
        reqData["dataSlotSet"] = new Json { { "slotId", slot.slotId }, { "oldCheck", slot.check }, { "data", data }, { "check", check } };
        slot.data = data;
        slot.check = check;
    }
}

/// <summary>Keeps one thing in a slot. Nothing uses it at present.</summary>
public abstract class DtrlSaveSlot(DataSaveSlot dataSlot)
{
    protected readonly DataSaveSlot dataSlot = dataSlot;

    public abstract string GetCheck();
    public abstract Json GetData();

    public void Save()
    {
        var data = GetData();
        DataAPI.DataSlot_Set(dataSlot, data, GetCheck());
    }
}
