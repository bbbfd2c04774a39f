using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One VIP level: what it takes, what it gives once, and what it allows from then on.</summary>
public class KzVipLevelPanel : Component
{
    public Text textTitle, textDesc, textState, textTopUpPointCurrent;
    public RewardGridListPanel panelRewards;
    public PrivilegeGridListPanel_State panelPrivileges;
    public TavoNetButton buttonClaim;
    public SceneObject panelTopUpPointCurrent;
    public Image imagePointProgress;

    /// <summary>All of the plate; hidden beside the first and the last level.</summary>
    public SceneObject mainPanel;

    Color? descColor;
    int vipLevel;

    bool isReached => KzWorldData.topUp.vipLevel >= vipLevel;
    bool isClaimed => vipLevel >= KzWorldData.topUp.vipLevelRewardClaim.Length || KzWorldData.topUp.vipLevelRewardClaim[vipLevel];

    protected override void Created() => buttonClaim.AddListener(OnClickClaim, OnCheckClaim, KzUIUtils.ButtonClickError);

    public void Init(int vipLevel)
    {
        this.vipLevel = vipLevel;
        mainPanel.IsOn = true;
        descColor ??= textDesc.Color;
        textTitle.Content = $"{TavoLocalization.Get("VipLevel")} {vipLevel}";
        textTitle.Color = isReached ? Palette.Amber : Palette.Faint;
        textState.Content = TavoLocalization.GetUI("Vip", isReached ? "Unlock" : "Locked");
        textState.Color = isReached ? Palette.Cyan : Palette.Faint;
        textDesc.Content = ConfigPrivilege.GetVipPrivilegeDescText(vipLevel);
        textDesc.Color = isReached ? descColor.Value : Palette.Faint;
        ShowPoints();
        panelRewards.Show(RewardFactory.Create(ConfigPrivilege.GetVipReward(vipLevel)));
        panelPrivileges.Show(ConfigPrivilege.GetVipPrivilege(vipLevel), isReached, null);
        buttonClaim.UpdateState();
    }

    public void InitEmpty()
    {
        panelRewards.Clear();
        panelPrivileges.Clear();
        mainPanel.IsOn = false;
    }

    void ShowPoints()
    {
        panelTopUpPointCurrent.IsOn = !isReached;
        int held = KzWorldData.topUp.topUpPoint, needed = ConfigTopUp._.VipLevelRequire[vipLevel - 1];
        textTopUpPointCurrent.Content = isReached ? "" : new TavoAmount(held).Prefix(ConfigInlineIcon.Get("TopUpPoint")).ToString(needed);
        imagePointProgress.FillAmount = Math.Min(1, (float)held / needed);
    }

    // ---- its reward ----

    bool OnCheckClaim(TavoButton button)
    {
        button.textTitle.Content = TavoLocalization.GetUI("VipButton", !isReached ? "Locked" : isClaimed ? "Claimed" : "Claim");
        return isReached && !isClaimed;
    }

    // The button itself knows only two colours.
    protected override void Late()
    {
        if (mainPanel.IsOn) buttonClaim.textTitle.Color = !isReached ? Palette.Red : isClaimed ? Palette.Faint : Color.White;
    }

    /// <summary>The reward comes by mail; the next heartbeat tells of it.</summary>
    void OnClickClaim(TavoButton button)
    {
        if (!isReached || isClaimed) return;
        var request = DataAPI.TopUp_VipLevelRewardClaim(vipLevel);
        request.AddRspFail(_ => Answers.TellFailure(request)).AddRspSucc(_ =>
        {
            if (!IsDestroyed) KzUIUtils.PopText(button, TavoLocalization.GetUI("Vip", "ClaimTips"));
            TavoNetworkTime.SyncAtOnce();
        });
    }
}
