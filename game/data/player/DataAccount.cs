using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the player holds of the four currencies.</summary>
public class DataAccount : IPulledData
{
    readonly int[] balances = new int[4];

    public bool init;

    public int money { get => balances[0]; set => balances[0] = value; }
    public int bill { get => balances[1]; set => balances[1] = value; }
    public int productPoint { get => balances[2]; set => balances[2] = value; }
    public int crystal { get => balances[3]; set => balances[3] = value; }

    public int this[AccountType type] => balances[(int)type];
    public bool CheckBalance(AccountType type, int n) => this[type] >= n;

    public static string GetJsonType(AccountType type) => type switch
    {
        AccountType.Bill => "bill",
        AccountType.ProductPoint => "productPoint",
        AccountType.Crystal => "crystal",
        _ => "money",
    };

    public void FillData(ITavoRequest request) => KzWorldData.Fill(request, "account", "DataAccount.FillDataFromRsp", account =>
    {
        money = int.Parse(account["moneyStr"].Text);
        bill = int.Parse(account["billStr"].Text);
        crystal = int.Parse(account["crystalStr"].Text);
        productPoint = int.Parse(account["productPointStr"].Text);
        init = true;
    });

    public LoadTaskRequest TaskPull() => new(GameClient.IOClient, "account.pull", GameClient.GenReqJson, FillData, null);

    public bool AS_Cost(AccountChange cost, Json reqData)
    {
        if (cost.isNone) return true;
        if (!Enum.IsDefined(cost.type) || !CheckBalance(cost.type, cost.amount))
        {
            TavoLog.Error("DataAccount.Cost: Exception to data control");
            return false;
        }
        balances[(int)cost.type] -= cost.amount;
        KzWorldData.OnAccountUse(cost.type.ToString(), cost.amount);
        reqData.ArrayOf("accountCosts").Add(Entry(cost));
        return true;
    }

    public void AS_Add(AccountChange add, Json reqData)
    {
        if (add.isNone) return;
        balances[(int)add.type] = Gains.Sum(this[add.type], add.amount);
        Gains.Add(reqData, "accountAdds", "type", Entry(add));
    }

    static Json Entry(AccountChange change) => new() { { "type", GetJsonType(change.type) }, { "amount", change.amount } };
}
