using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An operation that changes the roster.</summary>
public abstract class GenericOperation : CheckedOperation<Kz2GenericOperButton>
{
    /// <param name="afterClick">Follows every click, whatever came of it.</param>
    protected GenericOperation(string name, KzAudio sound, Action<TavoButton> afterClick) : base(name, sound) => onClick += afterClick;
}

/// <summary>Buys as many levels of a ship type, skill or turret as the money allows, up to a number.</summary>
public class Kz2GenericOperButtonInfoLevelUp(int maxLevelAdd, Action<TavoButton> afterClick = null)
    : GenericOperation(LevelUpName(maxLevelAdd), KzAudio.UILevelUp, afterClick)
{
    (int Levels, int Cost) Offer(Kz2GenericSource source)
    {
        var target = Deals.TargetLevel(source.levelBase, maxLevelAdd, ConfigCommon._.GenericUnitMaxLevel);
        return Deals.Affordable(source.levelBase, target, Deals.money, source.GetLevelUpMoneyCost);
    }

    protected override string ReasonAgainst(Kz2GenericOperButton button)
    {
        var source = button.panelInfo.source;
        var (levels, cost) = Offer(source);
        var repetition = button.OfferLevels(levels, Feedback.Money(cost));
        if (source.levelBase >= Deals.playerLevel) return KzUIUtils.Msg("BaseLevelLimit");
        if (source.levelBase >= ConfigCommon._.GenericUnitMaxLevel) return KzUIUtils.Msg("MaxLevelLimit");
        return Deals.money < source.levelUpMoneyCost ? KzUIUtils.Msg("NoEnoughMoney") : repetition;
    }

    protected override void Run(Kz2GenericOperButton button)
    {
        var source = button.panelInfo.source;
        var (levels, cost) = Offer(source);
        if (levels < 1 || !Answers.WasSent(DataAPI.GenericUnits_LevelUp(source.name, levels, Deals.Money(cost)))) return;
        GuardAgainstDoubleClick(button);
        source.Recalc();
        button.panelInfo.Refresh();
    }
}

/// <summary>Turns blueprints and money into a new ship type, skill or turret.</summary>
public class Kz2GenericOperButtonInfoUnlock(Action<TavoButton> afterClick = null) : GenericOperation("Unlock", KzAudio.UIUnlock, afterClick)
{
    protected override string ReasonAgainst(Kz2GenericOperButton button)
    {
        var source = button.panelInfo.source;
        if (source.isInFleet) return "";
        if (!source.isReadyForUnlock) return KzUIUtils.Msg("NoEnoughBlueprint");
        return Deals.money < source.research.cost ? KzUIUtils.Msg("NoEnoughMoney") : null;
    }

    protected override void Run(Kz2GenericOperButton button)
    {
        var source = button.panelInfo.source;
        if (!Answers.WasSent(DataAPI.GenericUnits_Unlock(source.name, source.research.unlockCount, Deals.Money(source.research.cost)))) return;
        GuardAgainstDoubleClick(button);
        source.Refresh();
        Kz2FleetUIEvent.ChangeItemType(source.type);
    }
}

/// <summary>Levels every part of a flagship, after naming the price.</summary>
/// <param name="afterClick">Is also told when the player has agreed.</param>
public class Kz2GenericOperButtonInfoCustomUnitAllLevelUp(Action<TavoButton> afterClick = null)
    : GenericOperation("CustomUnitAllLevelUp", KzAudio.None, afterClick)
{
    readonly Action<TavoButton> afterUpgrade = afterClick;

    protected override string ReasonAgainst(Kz2GenericOperButton button)
    {
        if (button.panelInfo.source.unit is not CustomUnit { isError: false } ship) return "";
        return new CoreFleetSuggestUpgradeCustomUnit(ship).CanUpgrade(out var reason, out _) ? null : reason;
    }

    protected override void Run(Kz2GenericOperButton button) => Offer((CustomUnit)button.panelInfo.source.unit, button, _ =>
    {
        button.panelInfo.Refresh();
        button.OnClickPostRefresh();
        afterUpgrade?.Invoke(button);
    });

    /// <summary>Plans the upgrade and asks; or says at the button why there is nothing to do.</summary>
    public static void Offer(CustomUnit ship, Component button, Action<TavoRequest> onSent)
    {
        var upgrade = new CoreFleetSuggestUpgradeCustomUnit(ship);
        if (!upgrade.Do(out _, out var result, out var question))
        {
            Feedback.Refuse(button, result);
            return;
        }
        Feedback.Click();
        Feedback.Ask(question, "UpgradeAllConfirm", () =>
        {
            if (upgrade.Commit() is not { isError: false } request) return;
            Feedback.Play(KzAudio.UILevelUp);
            onSent(request);
        }, KzAudio.None);
    }
}
