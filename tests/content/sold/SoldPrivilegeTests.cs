using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>Every privilege that a VIP level or a contract brings changes what an account may do.</summary>
public sealed class SoldPrivilegeTests : IDisposable
{
    public SoldPrivilegeTests()
    {
        Tables.Load();
        var account = KzWorldData.topUp;
        (account.vipLevel, account.contract1, account.contract2) = (ConfigPrivilege._.VipLevelMaxLevel, true, true);
    }

    public void Dispose()
    {
        var account = KzWorldData.topUp;
        (account.vipLevel, account.contract1, account.contract2) = (0, false, false);
    }

    // What the game and the server ask of an account.
    static double[] Allowances()
    {
        var shop = Resources.Load<Template>("GUI/Parts/PartShopPanel").Copy<PartShopMainPanel>();
        shop.Show();
        var sales = shop.Object.AllBelow<TavoNetButton>().Count(button => button.interactable);
        shop.Object.Destroy();
        return
        [
            KzWorldData.totalPartCapacity, KzWorldData.totalCustomUnitCapacity, KzWorldData.totalFuelCapacity, sales,
            new DtrlPlayerStateBlackMarketRefreshCount().maxCount, ConfigPrivilege.videoChestLimitAdd,
            Enumerable.Range(1, ConfigCruise._.FleetCount).Count(ConfigPrivilege.GetCruiseFleetUnlock),
            Is(ConfigPrivilege.cruiseNormalModeFastBattle), Is(ConfigPrivilege.cruiseBossModeFastBattle), Is(ConfigPrivilege.battlePlaySpeed),
            Is(ConfigPrivilege.GetPrivilegeBool(PrivilegeType.ForgeBatch)),
            Is(ConfigPrivilege.disableAds),    // there are none; with it the reward of a victory is doubled at once
        ];

        static double Is(bool so) => so ? 1 : 0;
    }

    [Fact]
    public void Every_privilege_changes_what_an_account_may_do()
    {
        var (all, table, useless) = (Allowances(), ConfigPrivilege._, new List<string>());
        foreach (var level in table.vipLevelPrivileges) Try(() => ref level.privileges, $"VIP level {level.vipLevel}");
        Try(() => ref table.Contract1Privilege.privileges, "contract 1");
        Try(() => ref table.Contract2Privilege.privileges, "contract 2");
        Assert.True(useless.Count == 0, "These change nothing:\n" + string.Join("\n", useless));

        void Try(Row row, string source)
        {
            var whole = row();
            foreach (var privilege in whole)
            {
                row() = [.. whole.Where(other => other != privilege)];
                if (Allowances().SequenceEqual(all)) useless.Add($"{privilege.type} {privilege.value} of {source}");
            }
            row() = whole;
        }
    }

    delegate ref InfoPrivilege[] Row();
}
