using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An amount of one kind of goods.</summary>
public abstract class DataHolding
{
    public int id;
    public float sort;
    public int amount;

    public Json ToJsonObject() => new() { { "id", id }, { "a", amount } };
}

public class DataPlayerItem : DataHolding
{
    public bool CheckCount() => amount <= InfoPlayerItem.Get(id).maxCount;
}

public class DataPlayerCollection : DataHolding
{
    public bool CheckCount() => amount <= InfoPlayerCollection.Get(id).maxCount;
}

/// <summary>Counted goods by their names. Only ids travel; names and order come from the tables.</summary>
public abstract class DataHoldingList<T>(string dataTarget, string costs, string adds) : IPulledData where T : DataHolding, new()
{
    readonly Dictionary<string, T> holdings = [];

    public bool init;

    /// <summary>Name and place of a kind; null for one that the tables do not know.</summary>
    protected abstract (string Name, float Sort)? Define(int id);
    protected abstract void OnUse(string name, int count);
    protected abstract void OnGet(string name, int count);

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, dataTarget, $"{GetType().Name}.FillDataFromRsp", section =>
    {
        holdings.Clear();
        foreach (var entry in section)
        {
            var holding = new T { id = entry["id"].Int, amount = entry["a"].Int };
            if (Define(holding.id) is not { } definition) continue;
            holding.sort = definition.Sort;
            holdings.Add(definition.Name, holding);
        }
        init = true;
    });

    /// <summary>Null for a kind of which the server has sent no record.</summary>
    public T Get(string name) => holdings.GetValueOrDefault(name ?? "");

    // Looking at a kind without a record does no harm; changing it would put the game at odds with the server.
    T GetToChange(string name)
    {
        if (Get(name) is { } holding) return holding;
        GameClient.SetClientDataLogicError($"{typeof(T).Name}.Get: no data found, name={name}");
        return null;
    }

    /// <summary>Looking alone is no fault: the player has none of what has no record.</summary>
    public int this[string name] => Get(name)?.amount ?? 0;
    public bool CheckBalance(string name, int n) => Get(name) is { } holding && holding.amount >= n;

    protected bool Cost(string name, int amount, Json reqData)
    {
        if (GetToChange(name) is not { } holding || holding.amount < amount) return false;
        OnUse(name, amount);
        reqData.ArrayOf(costs).Add(Entry(holding, amount));
        holding.amount -= amount;
        return true;
    }

    /// <param name="onMerge">Gets the entry of an earlier gain when this one has joined it.</param>
    protected bool Add(string name, int amount, Json reqData, Action<Json> onMerge = null)
    {
        if (GetToChange(name) is not { } holding) return false;
        var entry = Entry(holding, amount);
        holding.amount = Gains.Sum(holding.amount, amount);
        OnGet(name, amount);
        if (Gains.Add(reqData, adds, "id", entry) is { } merged) onMerge?.Invoke(merged);
        return true;
    }

    static Json Entry(T holding, int amount) => new() { { "id", holding.id }, { "old", holding.amount }, { "amount", amount } };
}

public class DataPlayerItemList() : DataHoldingList<DataPlayerItem>(dataTarget, "playerItemCosts", "playerItemAdds")
{
    public const string dataTarget = "playerItems";

    public bool AS_Cost(PlayerItemChange cost, Json reqData) => cost.isNone || Cost(cost.name, cost.amount, reqData);
    public bool AS_Add(PlayerItemChange add, Json reqData) => add.isNone || Add(add.name, add.amount, reqData);

    protected override (string, float)? Define(int id) => InfoPlayerItem.Get(id) is { } info ? (info.name, info.sort) : null;
    protected override void OnUse(string name, int count) => KzWorldData.OnPlayerItemUse(name, count);
    protected override void OnGet(string name, int count) => KzWorldData.OnPlayerItemGet(name, count);
}

public class DataPlayerCollectionList() : DataHoldingList<DataPlayerCollection>(dataTarget, "playerCollectionCosts", "playerCollectionAdds")
{
    public const string dataTarget = "playerCollections";

    public bool AS_Cost(PlayerCollectionChange cost, Json reqData) => cost.isNone || Cost(cost.name, cost.amount, reqData);
    public bool AS_Add(PlayerCollectionChange add, Json reqData) =>
        add.isNone || Add(add.name, add.amount, reqData, merged => merged["name"] = add.name);

    public bool DP_Save(string name, Json reqData)
    {
        if (Get(name) is not { } collection) return false;
        reqData.ArrayOf(dataTarget).Add(collection.ToJsonObject());
        return true;
    }

    protected override (string, float)? Define(int id) => InfoPlayerCollection.Get(id) is { } info ? (info.name, info.sort) : null;
    protected override void OnUse(string name, int count) => KzWorldData.OnPlayerCollectionUse(name, count);
    protected override void OnGet(string name, int count) => KzWorldData.OnPlayerCollectionGet(name, count);
}
