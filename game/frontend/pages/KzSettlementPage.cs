using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzSettlementPage : LobbyPagePanel
{
    public KzSettlementPanel mainPanel;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        mainPanel.Show();
    }
}

/// <summary>The towns whose lamps burn again, and the money that waits in them. Below them stands the next one to be lit.</summary>
public class KzSettlementPanel : Component
{
    public ScrollView list;
    public SceneObject nodeTable;
    public Template recordTemplate;

    /// <summary>The second pays double: at once for those who see no adverts, else after a video.</summary>
    public TavoNetButton buttonCollect, buttonCollect2;
    public Text noCollectTips, textTotal;

    DateTime shownIncome;

    static KzSettlementData towns => KzWorldData.settlement;

    protected override void Created()
    {
        buttonCollect.AddListener(OnClickCollect, OnCheckCollect, KzUIUtils.ButtonClickError);
        buttonCollect2.AddListener(OnClickCollect2, OnCheckCollect, KzUIUtils.ButtonClickError);
    }

    public void Show()
    {
        list.Position = Vector2.One;
        buttonCollect.Object.IsOn = !ConfigPrivilege.disableAds;
        Fill();
    }

    protected override void Frame()
    {
        if (shownIncome != towns.lastMoneyAdd) Fill();
    }

    void Fill()
    {
        shownIncome = towns.lastMoneyAdd;
        var shown = towns.settlements.Where(town => town.isOn).Concat(towns.settlements.Where(town => !town.isOn).Take(1)).ToList();
        while (nodeTable.ChildCount < shown.Count) recordTemplate.Copy(nodeTable).Name = "Record" + nodeTable.ChildCount;
        for (var i = 0; i < nodeTable.ChildCount; i++)
        {
            nodeTable.Child(i).IsOn = i < shown.Count;
            if (i < shown.Count) nodeTable.Child(i).Get<KzSettlementRow>().Show(shown[i]);
        }
        textTotal.Content = MissionTexts.Cost("Money", 2 * shown.Sum(town => town.money), false);
        noCollectTips.Content = TavoLocalization.GetUI(towns.HasMoneyAmount() ? "Settlement_Doubled" : "Settlement_NoCollect");
        buttonCollect.UpdateState();
        buttonCollect2.UpdateState();
    }

    public bool OnCheckCollect(TavoButton button)
    {
        button.errorMsg = TavoLocalization.GetUI("Settlement_NoCollect");
        return towns.HasMoneyAmount();
    }

    public void OnClickCollect(TavoButton button) => Collect(buttonCollect, isDouble: false);

    public void OnClickCollect2(TavoButton button)
    {
        if (ConfigPrivilege.disableAds)
        {
            GetVideoReward(button);
            return;
        }
        TavoAppTool.AutoAdsInit((_, _) => GetVideoReward(button));
        TavoAppTool.AutoAdsShowVideo();
    }

    public void GetVideoReward(TavoButton button) => Collect(buttonCollect2, isDouble: true);

    void Collect(TavoNetButton button, bool isDouble)
    {
        if (!Deals.canSend || !towns.HasMoneyAmount()) return;    // the connection may have broken during the video
        var income = towns.settlements.Where(town => town.isOn).Sum(town => town.money) * (isDouble ? 2 : 1);
        KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        button.ANRequestMode(towns.CollectMoney(isDouble));
        Feedback.Say(button, KzUtils.GetRewardGetText(new RewardAccount(AccountType.Money, income, -1)), side: -2.7f);
        Fill();
    }
}

public class KzSettlementRow : Component
{
    public Image imagePlanet, imageFill;
    public Text textName, textProduction, textAmount;
    public SceneObject nodeIncome;

    public void Show(KzSettlementData.Settle town)
    {
        var planet = MissionNumbers.PlanetOf(town.missionId);
        Get<CanvasGroup>().Alpha = town.isOn ? 1 : 0.5f;
        imagePlanet.Sprite = KzUIUtils.LoadSprite("Map/Town", planet.ToString());
        textName.Content = TavoLocalization.Get(Common.Book, "Default", "M" + planet);
        textProduction.Content = town.isOn
            ? TavoLocalization.FormatUI("Settlement_Production", town.moneyAdd)
            : TavoLocalization.FormatUI("Settlement_Locked", KzUtils.GetMissionIdStr(town.missionId));
        nodeIncome.IsOn = town.isOn;
        textAmount.Content = town.money + (town.IsMax() ? " " + TavoLocalization.GetUI("Settlement_AmountMax") : "");
        imageFill.FillAmount = town.fullness;
    }
}
