using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the shop remembers of a product. Some of it concerns this machine alone and never leaves it.</summary>
public class DataShopRecord : DataTradeRecord
{
    internal const int local = -1;

    public bool onServer => id >= 0;

    /// <returns>Null for a record of this machine.</returns>
    public override Json Save() => onServer ? base.Save() : null;

    /// <param name="rightNow">Otherwise it goes with the next purchase or the next login.</param>
    public void DTRL_Record(bool rightNow)
    {
        if (!onServer) KzWorldData.shopRecords.LocalSave(this);
        else if (rightNow) DataAPI.ShopRecords_Push(this);
    }

    public void LazyPush()
    {
        if (onServer && dirty) DataAPI.ShopRecords_Push(this);
    }

    public void LoadSave()
    {
        if (onServer) return;
        KzWorldData.shopRecords.LocalSave(this);
        Init();
    }
}

public class DataShopRecordList() : DataTradeRecordList<DataShopRecord>(dataTarget)
{
    public const string dirname = "ShopRecord", dataTarget = "shopRecords";

    public readonly Dictionary<string, DataShopRecord> shopDictLocal = [];
    public List<DataShopRecord> shopListServer => records;
    public Dictionary<string, DataShopRecord> shopDictServer => byName;

    protected override void Push(List<DataShopRecord> batch) => DataAPI.ShopRecords_Push(batch);

    public DataShopRecord Get(string name, bool onServer)
    {
        if (onServer) return Get(name);
        if (shopDictLocal.TryGetValue(name, out var record)) return record;
        record = new DataShopRecord { id = DataShopRecord.local, name = name };
        record.InitNew();
        return shopDictLocal[name] = record;
    }

    public void DP_Save(DataShopRecord record, Json reqData)
    {
        if (record.Save() is { } entry) reqData["shopRecord"] = entry;
    }

    public void DP_Save(List<DataShopRecord> changed, Json reqData) =>
        reqData[dataTarget] = Json.Array(changed.Where(record => record.onServer && record.dirty).Select(record => record.Save()));

    // ---- records of this machine: a file for each, in the folder of the account ----

    /// <summary>Each record is named as its file is.</summary>
    public void LoadLocal()
    {
        TavoSavingFile.CheckDir(dirname);
        shopDictLocal.Clear();
        TavoXmlSavingFile.LoadAllData<DataShopRecord>(dirname, (name, record) =>
        {
            if (record == null) return;
            record.name = name;
            record.id = DataShopRecord.local;
            record.Init();
            shopDictLocal[name] = record;
        });
    }

    public void LocalSave(DataShopRecord record) => TavoXmlSavingFile.SaveData(record, FileOf(record.name));

    // Names come from tables that a server may replace, and must not lead out of the folder.
    static string FileOf(string name) => name.All(c => char.IsLetterOrDigit(c) || c is '.' or '-' or '_')
        ? $"{dirname}/{name}"
        : throw new ArgumentException($"\"{name}\" cannot name a file.");
}
