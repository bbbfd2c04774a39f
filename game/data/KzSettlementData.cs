using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Settlements on the planets that were won, and the money that waits in them. Counted on this machine; the server hears
/// what is collected.
/// </summary>
[XmlRoot("KzSettlementData")]
public class KzSettlementData
{
    [XmlType("Settlement")]
    public class Settle
    {
        /// <summary>The mission that switches the settlement on.</summary>
        [XmlAttribute] public int missionId;
        [XmlAttribute] public bool isOn;
        [XmlAttribute] public int money;

        /// <summary>Money an hour.</summary>
        [XmlAttribute] public int moneyAdd;

        internal int most => (int)(maxHours * moneyAdd);

        internal float fullness => (float)money / most;

        /// <summary>The most money that an hour can bring: what each step earns is rounded up.</summary>
        public long mostInHour => (long)(60 / stepMinutes * MathF.Ceiling(stepMinutes / 60 * moneyAdd));

        public bool IsMax() => money >= most;
        internal void Earn(float minutes) => money = Math.Min(money + (int)MathF.Ceiling(minutes / 60 * moneyAdd), most);
    }

    public const string filename = "KzSettlement";

    static float stepMinutes => ConfigMisc._.SettlementNextMinuts;
    static float maxHours => ConfigMisc._.SettlementMaxHoursAccumulate;

    [XmlElement("Settlement")] public List<Settle> settlements = [];

    /// <summary>Up to when the settlements' money has been counted.</summary>
    [XmlElement("LastMoneyAdd")] public DateTime lastMoneyAdd;

    /// <summary>The settlements of a new player.</summary>
    public static KzSettlementData initial;
    public static bool Init() => TableFile.Load<KzSettlementData>("Data/Init", "KzSettlement", table => initial = table);

    /// <summary>False while a collection is on its way. If it never arrives, the file still has the money.</summary>
    [XmlIgnore] public bool isDataValid = true;

    // The settlements that earn. An operator may have gone back to an older copy of the players: then this file is ahead, and has to
    // wait.
    IEnumerable<Settle> running => settlements.Where(s => s.isOn && IsWon(s.missionId));

    public static KzSettlementData Load()
    {
        var isKnown = TavoXmlSavingFile.Exists(filename);
        var data = isKnown ? TavoXmlSavingFile.LoadData<KzSettlementData>(filename, true) : new() { lastMoneyAdd = TavoNetworkTime.time };
        data.settlements = initial.settlements.ConvertAll(data.Fit);
        if (!isKnown) data.Save();
        return data;
    }

    // The table says which settlements there are, what they earn in an hour, and how much they hold. The file only says for how many hours
    // nothing was collected: the server counts in hours, too. A settlement that was won but is not in the file is one that the table has
    // moved, and gets the hours of the first.
    Settle Fit(Settle row)
    {
        var own = settlements.Find(s => s.missionId == row.missionId) ?? (IsWon(row.missionId) ? settlements.FirstOrDefault() : null) ?? new();
        var waiting = (long)own.money * row.moneyAdd / Math.Max(1, own.moneyAdd);
        return new() { missionId = row.missionId, moneyAdd = row.moneyAdd, isOn = own.isOn, money = (int)Math.Min(waiting, row.most) };
    }

    public void Save()
    {
        if (isDataValid) TavoXmlSavingFile.SaveData(this, filename);
    }

    public bool HasSettlement() => running.Any();
    public bool HasMoneyAmount() => running.Any(s => s.money >= s.moneyAdd);
    public bool IsSettlement(int missionId) => IsWon(missionId) && settlements.Exists(s => s.missionId == missionId);

    static bool IsWon(int missionId) => KzWorldData.missionPass.IsPass(missionId, 0);

    public void Refresh() => Check();

    /// <summary>Counts what has come in, in whole steps.</summary>
    public void Check()
    {
        if (!TavoNetworkTime.isStateOK || !isDataValid) return;
        // Earning comes first: a settlement that was just won has no share in the time before.
        var hasEarned = Earn();
        var justWon = settlements.FindAll(s => !s.isOn && IsWon(s.missionId));
        if (justWon.Count > 0 && !HasSettlement()) lastMoneyAdd = TavoNetworkTime.time;
        foreach (var settlement in justWon) settlement.isOn = true;
        if (hasEarned || justWon.Count > 0) Save();
    }

    bool Earn()
    {
        if (!HasSettlement()) return false;
        var now = TavoNetworkTime.time;
        if (TavoDateTime.IsNoInitTime(lastMoneyAdd) || WrongClock.Since(lastMoneyAdd, now) != lastMoneyAdd)
        {
            lastMoneyAdd = now;
            return true;
        }
        var (steps, end) = now.StepsSince(lastMoneyAdd, stepMinutes);
        if (steps < 1) return false;
        lastMoneyAdd = end;
        foreach (var settlement in running) settlement.Earn(steps * stepMinutes);
        return true;
    }

    public TavoRequest CollectMoney(bool isDouble)
    {
        var sum = running.Sum(s => s.money);
        foreach (var settlement in running) settlement.money = 0;
        isDataValid = false;
        var request = DataAPI.Settlement_Collect(new AccountChange(AccountType.Money, isDouble ? sum * 2 : sum), isDouble);
        request.AddRspSucc(_ =>
        {
            isDataValid = true;
            Save();
        });
        return request;
    }
}
