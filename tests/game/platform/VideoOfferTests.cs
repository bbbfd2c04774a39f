using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Game;

/// <summary>The lobby's two offers for a video; that of a victory is among the results.</summary>
public sealed class VideoOfferTests
{
    /// <summary>A player whose settlements have earned for two hours.</summary>
    static TestLobby OpenSettlements()
    {
        var lobby = new TestLobby(player =>
        {
            for (var mission = 1; mission <= 6; mission++) StarChart.Win(player, 0, mission, 3);
        });
        lobby.Show("Settlement");
        lobby.Server.Now += TimeSpan.FromHours(2);
        lobby.Change(_ => { });
        return lobby;
    }

    [Fact]
    public void A_video_that_ends_while_the_line_is_down_pays_nothing_and_the_money_stays()
    {
        using var lobby = OpenSettlements();
        var panel = lobby.Page.Object.GetBelow<KzSettlementPanel>();
        lobby.HangUp();
        lobby.Until(() => !GameClient.isLoginOK, "the loss is noticed");
        panel.GetVideoReward(panel.buttonCollect2);
        Assert.False(TavoPopupTextWindow.IsShown());
        Assert.True(KzWorldData.settlement.HasMoneyAmount());
        lobby.Rest();
    }

    [Fact]
    public void A_video_doubles_the_settlements_and_opens_the_free_chest()
    {
        using var lobby = OpenSettlements();
        using var adverts = new Adverts();
        var money = KzWorldData.account.money;
        var panel = lobby.Page.Object.GetBelow<KzSettlementPanel>();
        panel.OnClickCollect2(panel.buttonCollect2);
        lobby.Rest();
        Assert.False(KzWorldData.settlement.HasMoneyAmount());
        lobby.Change(_ => { });
        Assert.Equal((1, money + 2 * 2 * (42 + 44)), (adverts.Watched, KzWorldData.account.money));

        lobby.Server.Now += TimeSpan.FromDays(1);    // a free chest has come by then
        lobby.Change(_ => { });
        lobby.Show("Shop");
        if (!KzWorldData.userState.HasTutorial(KzChestPanel.freeChestMark, true)) DataAPI.UserState_TutorialAdd(KzChestPanel.freeChestMark);
        var chest = ShopMain.GetShopList(default).First(shop => shop.infoShopProduct.costType == ShopCostType.VideoReward);
        Assert.True(chest.PurchaseCheck(out var refusal), refusal);
        Assert.Null(chest.Purchase(null));
        lobby.Rest();
        Assert.Equal(2, adverts.Watched);
        Assert.True(TavoModalDialogManager.IsWindowInShown("MessageBoxChest"));
    }
}
