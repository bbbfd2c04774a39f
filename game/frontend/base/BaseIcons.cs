using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A place of the base that leads to a page.</summary>
public abstract class KzBasePageIcon(string page) : LevelMarker
{
    protected static ConfigMisc rules => ConfigMisc._;

    protected override void Open(Vector2 point) => GoTo(page, KzAudio.UIMenuSwitch);
}

public class KzBaseP5v5Icon() : KzBasePageIcon("P5v5")
{
    protected override int openLevel => rules.P5v5ModeOpenLevelCondition;
}

public class KzBaseSimpleModeIcon() : KzBasePageIcon("Simple")
{
    protected override int openLevel => rules.ShopBlackMarketOpenLevelCondition;
}

/// <summary>Another way to the same page.</summary>
public class KzBaseWorldBossIcon : KzBaseSimpleModeIcon;

public class KzBaseShopBlackMarketIcon() : KzBasePageIcon("ShopBlackMarket")
{
    protected override int openLevel => rules.ShopBlackMarketOpenLevelCondition;
}

public class KzBaseShopWinPointIcon() : KzBasePageIcon("ShopWinPoint")
{
    protected override int openLevel => Math.Min(rules.CruiseModeOpenLevelCondition, rules.EndlessModeOpenLevelCondition);
}

/// <summary>One of the fleets that cruise, and how it fares.</summary>
public class KzBaseCruiseFleetIcon : LevelMarker
{
    const float refreshTime = 0.5f;

    public int fleetId;
    public WorldText textState;
    public ToDoTipsPoint goBattleTips;
    public SpriteRenderer spriteFleetIcon;

    readonly TavoRepeatExecutor _reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    Action showState;
    bool needsPlayer;

    protected override int openLevel => ConfigMisc._.CruiseModeOpenLevelCondition;

    /// <summary>The player's fleet that the icon stands for; null while it is locked.</summary>
    DataCruiseFleet fleet => KzWorldData.cruiseFleets.Has(fleetId) && KzWorldData.cruiseFleets.Get(fleetId) is { isLocked: false } own ? own : null;

    protected override void Created()
    {
        showState = ShowState;
        goBattleTips.Show(() => ToDo.When(needsPlayer, ToDoTipsType.Warn));
        spriteFleetIcon.Sprite = KzUIUtils.LoadSprite("GUI/CommonIcon", "CruiseFleetIcon/" + fleetId);
    }

    public override void Reload()
    {
        base.Reload();
        ShowState();
    }

    protected override void Frame()
    {
        base.Frame();
        _reUpdate.Update(refreshTime, showState);
    }

    void ShowState()
    {
        var key = StateOf(fleet);
        spriteFleetIcon.Color = Styles.Color(fleet == null ? "strongEdge" : "light");
        needsPlayer = key is "StateFailReturn" or "StateBattle";
        textState.Content = TavoLocalization.FormatUIType("Cruise", key, fleet?.battleCount ?? 0);
    }

    string StateOf(DataCruiseFleet own) =>
        own == null ? "FleetLocked" + fleetId :
        DataCruiseFleetList.isInSettle ? "StateSettle" :
        !own.isInCruising ? "StateNoCruise" :
        own.battlePlayState is KzBattleResult.NoResult or KzBattleResult.Lose ? "StateFailReturn" :
        own.battleCount < 1 ? "StateNoBattle" : "StateBattle";

    protected override void Open(Vector2 point)
    {
        if (!DataUser.instance.isRegisterOrBind) AskToRegister();
        else if (fleet != null)
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonEnter);
            KzLobbyMain.pageManager.Show("Cruise", "CruiseFleetView", fleetId);
        }
        else
        {
            var vipLevel = ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.CruiseFleetUnlock, fleetId);
            Deny(vipLevel < 0 ? KzUIUtils.Msg("FleetCannotOpen") : KzUIUtils.Msg("VipLevelRuquire", vipLevel), point);
        }
    }

    // Asks a guest to register, since other players meet this fleet by its owner's name.
    static void AskToRegister()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        TavoModalDialogManager.ShowWindow("MessageBoxRegisterGuideErrorTips").SetExitCallback(ModalDialogExitCode.Yes,
            _ => KzMsgBoxUserInfo.ShowWindow())
            .Get<TavoMessageBox>().ShowMsgWithText(TavoLocalization.GetUI("User", "CruiseRegisterGuideTitle"));
    }
}
