using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The two contracts: what they bring each day, and how far the player is from signing them.</summary>
public class KzShopContractPanel : Component
{
    public KzShopItemContract contract1, contract2;
    public Text textName, textDesc, textBonus;

    internal static readonly OfferTexts texts = new(Common.Shop, "Contract");

    public void Init()
    {
        textName.Content = texts.Get("ContractName");
        textDesc.Content = texts.Get("ContractDesc");
        textBonus.Content = texts.Get("ContractBonus");
        StopAll();
        Run(Refresh());
    }

    // Points come from quests, and only the server counts them.
    IEnumerator Refresh()
    {
        while (!GameClient.isLoginOK) yield return null;
        ShowBoth();
        var request = KzWorldData.topUp.Pull();
        yield return request;
        if (request.isRspOK) ShowBoth();
    }

    void ShowBoth()
    {
        contract1.Init();
        contract2.Init();
    }
}

public class KzShopItemContract : Component
{
    /// <summary>The number of the contract: 1 or 2.</summary>
    public int contractId;
    public Text textName, textState, textTopPointProgress, textPrivileges;
    public RewardGridListPanel panelReward;

    static OfferTexts texts => KzShopContractPanel.texts;
    bool isFirst => contractId == 1;

    protected override void Start()
    {
        textName.Content = texts.Get($"Contract{contractId}Name");
        Cells.Write(textPrivileges, isFirst ? ConfigPrivilege.contract1PrivilegeDescText : ConfigPrivilege.contract2PrivilegeDescText);
        var rewards = RewardFactory.Create((isFirst ? ConfigPrivilege._.Contract1DailyReward : ConfigPrivilege._.Contract2DailyReward).rewards);
        foreach (var reward in rewards) reward.userOtherInfo = TavoLocalization.Get("PrivilegeTypeName", "ContractDaily");
        panelReward.Show(rewards);
    }

    public void Init()
    {
        if (contractId is not (1 or 2)) return;
        var held = KzWorldData.topUp;
        var table = ConfigTopUp._;
        var isSigned = isFirst ? held.contract1 : held.contract2;
        var canSign = isFirst ? held.contract1CanSign : held.contract2CanSign;
        var end = isFirst ? held.contract1End : held.contract2End;
        var points = isFirst ? held.contract1Point : held.contract2Point;
        int needed = isFirst ? table.Contract1PointRequire : table.Contract2PointRequire;

        textState.Content = isSigned ? texts.Get("State_Signed", $"{end:yyyy-MM-dd HH:mm}") : texts.Get("State_NoSign");
        var progress = $"{ConfigInlineIcon.Get("TopUpPoint")}{points}/{needed}";
        textTopPointProgress.Content = isSigned && !canSign ? " " : texts.Get(isSigned ? "TopUpProgress_Signed" : "TopUpProgress_NoSign", progress);
    }
}
