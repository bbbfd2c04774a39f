using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What the shop or the forge remembers of one of its offers: how often it was taken, when it begins anew.
/// Only the offer's own rules understand the text.
/// </summary>
public abstract class DataTradeRecord
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public string data { get; set; } = "";
    public int count { get; set; }

    // The record's values as the server knows them.
    string _old_name = "", _old_data = "";
    int _old_count;
    bool _isNew;

    public bool dirty => _isNew || name != _old_name || data != _old_data || count != _old_count;

    /// <summary>Called when the record came from where it is kept.</summary>
    public void Init() => Remember(false);

    /// <summary>Called when the record has been made here.</summary>
    public void InitNew() => Remember(true);

    void Remember(bool isNew)
    {
        _old_name = name;
        _old_data = data;
        _old_count = count;
        _isNew = isNew;
    }

    internal void Read(Json entry)
    {
        id = entry["id"].Int;
        name = entry["n"].Text;
        data = entry["d"].Text;
        count = entry["c"].Int;
        Init();
    }

    /// <summary>Writes a new record whole, and of any other only what has changed. After that the record counts as sent.</summary>
    public virtual Json Save()
    {
        var json = new Json { { "id", id } };
        Write("n", name, "oldName", _old_name, name != _old_name);
        Write("d", data, "oldData", _old_data, data != _old_data);
        Write("c", count, "oldCount", _old_count, count != _old_count);
        if (_isNew) json.Add("new", true);
        Init();
        return json;

        void Write(string key, Json value, string oldKey, Json old, bool isChanged)
        {
            if (_isNew || isChanged) json.Add(key, value);
            if (!_isNew && isChanged) json.Add(oldKey, old);
        }
    }
}

/// <summary>The records that the server keeps, by name and by number. The game chooses the numbers of new ones.</summary>
public abstract class DataTradeRecordList<T>(string section) : PagedRecords(section) where T : DataTradeRecord, new()
{
    protected readonly NumberedList<T> records = [];
    protected readonly Dictionary<string, T> byName = [];

    protected abstract void Push(List<T> batch);

    protected override void Clear()
    {
        records.Clear();
        byName.Clear();
    }

    protected override void Read(Json entry)
    {
        var record = new T();
        record.Read(entry);
        records.Put(record.id, record);
        byName.TryAdd(record.name, record);
    }

    /// <summary>The record of the name, made when it is missing.</summary>
    public T Get(string name)
    {
        if (byName.TryGetValue(name, out var record)) return record;
        record = new T { id = records.FreePlace(0), name = name };
        record.InitNew();
        records.Put(record.id, record);
        return byName[name] = record;
    }

    /// <summary>Sends what has not gone out with a purchase.</summary>
    public void LazyPush()
    {
        foreach (var batch in records.Where(record => record?.dirty == true).Chunk(Math.Max(1, GlobalSystem.dataPushMaxCount)).ToArray())
            Push([.. batch]);
    }
}
