using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One offer of the forge: these costs become those rewards, as often as its controller allows.</summary>
public class Forge
{
    public readonly InfoForge infoForge;
    public readonly ForgeController controller;
    public readonly ConsumeList consumes;

    // The parts that are picked for this offer, so that one part does not pay twice.
    readonly ConsumeLock picked = new();

    /// <summary>What the offer brings next; null when the row names nothing. It is another list each time.</summary>
    public RewardList rewards { get; private set; }

    public bool valid => controller != null;
    public string fullName => $"{infoForge.mainTypeName}.{infoForge.name}";

    /// <summary>Whether the offer can be made again at once: only when all that it takes and gives can be counted.</summary>
    public bool allowMulti =>
        consumes.TrueForAll(cost => RewardClazzHelper.IsAmountType(cost.clazz)) &&
            (rewards ?? []).TrueForAll(gain => RewardClazzHelper.IsAmountType(gain.clazz));

    public bool needPick => consumes.Exists(cost => cost.isNeedPick);
    public bool canCreateRepeat => allowMulti && controller.canCreateRepeat;

    public Forge(InfoForge info)
    {
        infoForge = info;
        controller = MakeController(info.infoController?.name);
        controller?.New(this, info.infoController, info);
        consumes = ConsumeFactory.Create(info.consumes, 0, 0, null, picked);
        ResetReward();
    }

    ForgeController MakeController(string name)
    {
        if (string.IsNullOrEmpty(name) || name == nameof(ForgeController)) return new ForgeController();
        if (Registry<ForgeController>.Has(name)) return Registry<ForgeController>.Make(name);
        TavoLog.Error($"Forge: create ForgeController fail: {infoForge.name}\nThere is no {name}.");
        return null;
    }

    /// <summary>Called after every login, with the player's records.</summary>
    public void Init()
    {
        ClearPicks();
        controller?.Init();
    }

    public void ResetReward()
    {
        if (infoForge.rewards.Count > 0) rewards = RewardFactory.Create(infoForge.rewards);
    }

    /// <summary>A picked part may be sold or installed as soon as the player has left the forge's dialog.</summary>
    public void ClearPicks()
    {
        consumes.Reset();
        picked.ClearParts();
    }

    public void OnTimeUpdate(DateTime now) => controller?.OnTimeUpdate(now);
    public bool IsShow() => controller?.IsShow() ?? true;
    public string GetStateDesc() => controller?.GetStateDesc() ?? "";

    // ---- the work ----

    public bool CreateCheck(out string errorMsg)
    {
        if (controller != null && !controller.IsReady(out errorMsg)) return false;
        errorMsg = "";
        return rewards != null && HasRoom(out errorMsg) && consumes.CheckBalanceOrPick(out errorMsg);
    }

    // Parts that are paid make room for those that come.
    bool HasRoom(out string errorMsg)
    {
        var makesRoom = consumes.Count(cost => cost.clazz == RewardClazz.Part) >= rewards.Count(gain => gain.clazz == RewardClazz.Part);
        return !new RewardList(rewards.Where(gain => gain.clazz != RewardClazz.Part || !makesRoom)).IsAnyOverMaxLimit(out errorMsg);
    }

    /// <summary>Does the work, after <see cref="CreateCheck"/> has passed. When nothing is sent, nothing has changed.</summary>
    public TavoRequest Create()
    {
        if (rewards == null) return new TavoRequestGameClientError("Forge.rewwards == null");
        var uncount = controller.Remember();
        var request = DataAPI.Forge_Common(infoForge, consumes, rewards, controller.OnCreate());
        if (!Answers.WasSent(request))
        {
            uncount?.Invoke();
            return request;
        }
        RewardTopUpPoint.FetchAfter(request, rewards);
        ForgeMain.RefreshAll();
        ClearPicks();
        // A drawn part keeps its name, so the same reward would bring the same kind of part for ever.
        ResetReward();
        return request;
    }
}
