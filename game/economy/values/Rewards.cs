using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// The kinds of rewards that are simply an amount of something. Parts have a file of their own.

public class RewardAccount : RewardBase
{
    public AccountType accountType { get; private set; }

    public RewardAccount() { }
    public RewardAccount(AccountType type, int amount, int quality) => Init(type, amount, quality);
    public RewardAccount(string type, int amount, int quality) : this(Enum.Parse<AccountType>(type), amount, quality) { }

    public override RewardClazz clazz => RewardClazz.Account;
    public override Sprite image => Icon("CommonIcon", "AccountType/" + name);

    public RewardAccount Init(AccountType type, int amount, int quality)
    {
        accountType = type;
        name = type.ToString();
        this.amount = amount;
        this.quality = Math.Max(quality, 0);
        return this;
    }

    public RewardAccount InitMoney(int quality, int amount, bool useQualityIcon)
    {
        Init(AccountType.Money, amount, quality);
        this.quality = quality;
        return this;
    }

    public RewardAccount SetMaxLimit(int limit)
    {
        amount = Math.Min(amount, limit);
        return this;
    }

    public static RewardAccount MergeAndCreateNewOne(RewardAccount f, RewardAccount s) =>
        new() { accountType = f.accountType, name = f.name, quality = f.quality, amount = f.amount + s.amount };

    public override void AS_ApplyAdd(Json request) => KzWorldData.account.AS_Add(new AccountChange(accountType, amount), request);
}

public class RewardBlueprint : RewardBase
{
    public RewardBlueprint() { }
    public RewardBlueprint(string name, int count, int quality) => Init(name, count, quality);

    public override RewardClazz clazz => RewardClazz.Blueprint;
    public override Sprite image => ImageOf(name);

    public RewardBlueprint Init(string name, int amount, int quality)
    {
        (this.name, this.amount, this.quality) = (name, amount, QualityOf(name, amount, quality));
        return this;
    }

    /// <summary>Blueprints that are many or rare get a higher quality, unless one is given.</summary>
    public static int QualityOf(string name, int amount, int quality) =>
        quality >= 1 ? quality
        : amount >= 50 ? PartQuality.Epic3
        : InfoGenericUnitResearch.Get(name)?.rarity is UnitRarity.Radiant or UnitRarity.Elite ? PartQuality.Legendary6 : 0;

    public static Sprite ImageOf(string name) => InfoGenericUnitResearch.Get(name)?.genericType switch
    {
        GenericType.BaseSkill => Icon("SkillIcon", name),
        GenericType.Unit or GenericType.Turret or GenericType.Base => Icon("UnitIcon", name),
        _ => null,
    };

    // ---- of a ship that is drawn ----

    public RewardBlueprint InitRandom(UnitRarity rarity, int amount, int quality)
    {
        this.amount = amount;
        this.quality = quality;
        name = rarity switch
        {
            UnitRarity.Normal => InfoGenericUnitResearch.weNormalRandom.Get(),
            UnitRarity.Radiant => InfoGenericUnitResearch.weRadiantRandom.Get(),
            UnitRarity.Elite => InfoGenericUnitResearch.weEliteRandom.Get(),
            UnitRarity._All => InfoGenericUnitResearch.weAllRandom.Get(),
            _ => name,
        };
        return this;
    }

    public RewardBlueprint InitRandom(int amount, int quality) => InitRandom(UnitRarity._All, amount, quality);
    public RewardBlueprint InitRandomByQuality(int quality, int cLevel) =>
        InitRandom(ConfigBlueprintRandom.RandomGet_RewardCount(quality, cLevel), quality);

    public RewardBlueprint Merge(RewardBlueprint other)
    {
        if (other.name == name)
        {
            amount += other.amount;
            quality = Math.Max(quality, other.quality);
        }
        return this;
    }

    public RewardBlueprint Add(int count)
    {
        amount += count;
        return this;
    }

    public override void AS_ApplyAdd(Json request) => KzWorldData.units.AS_BlueprintAdd(name, amount, request);
}

public class RewardPlayerItem : RewardBase
{
    public RewardPlayerItem() { }
    public RewardPlayerItem(string name, int count, int quality) => Init(name, count, quality);

    public override RewardClazz clazz => RewardClazz.PlayerItem;
    public override Sprite image => IconOrUnknown("PlayerItemIcon", name);

    public RewardPlayerItem Init(string name, int count, int quality)
    {
        this.name = name;
        amount = count;
        this.quality = Math.Max(quality, InfoPlayerItem.Get(name).quality);
        return this;
    }

    public override void AS_ApplyAdd(Json request) => KzWorldData.items.AS_Add(new PlayerItemChange(name, amount), request);
}

public class RewardPlayerCollection : RewardBase
{
    public RewardPlayerCollection() { }
    public RewardPlayerCollection(string name, int count, int quality) => Init(name, count, quality);

    public override RewardClazz clazz => RewardClazz.PlayerCollection;
    public override Sprite image => IconOrUnknown("PlayerCollectionIcon", name);

    public RewardPlayerCollection Init(string name, int count, int quality)
    {
        this.name = name;
        amount = count;
        this.quality = Math.Max(quality, InfoPlayerCollection.Get(name).quality);
        return this;
    }

    public override void AS_ApplyAdd(Json request) => KzWorldData.collections.AS_Add(new PlayerCollectionChange(name, amount), request);
}

public class RewardPlayerBaseExp : RewardBase
{
    public RewardPlayerBaseExp() { }
    public RewardPlayerBaseExp(int count) => Init(count);

    public override RewardClazz clazz => RewardClazz.PlayerBaseExp;
    public override Sprite image => Icon("CommonIcon", "PlayerBaseExp");

    public RewardPlayerBaseExp Init(int count)
    {
        amount = count;
        return this;
    }

    public override void AS_ApplyAdd(Json request) => KzWorldData.playerBase.AS_ExpAdd(amount, request);
}

/// <summary>
/// Points towards the VIP levels. Only the server counts them: it credits them from the product or the mail that they come with.
/// </summary>
public class RewardTopUpPoint : RewardBase
{
    public RewardTopUpPoint() { }
    public RewardTopUpPoint(int count, int quality) => Init(count, quality);

    public override RewardClazz clazz => RewardClazz.TopUpPoint;
    public override Sprite image => Icon("CommonIcon", "TopUpPoint");

    public RewardTopUpPoint Init(int count, int quality)
    {
        amount = count;
        this.quality = Math.Max(quality, 0);
        return this;
    }

    public override void AS_ApplyAdd(Json request) { }

    /// <summary>The server adds such points by itself; the game learns of them when the request is through.</summary>
    public static TavoRequest FetchAfter(TavoRequest request, IEnumerable<IReward> rewards) =>
        rewards?.Any(reward => reward.clazz == RewardClazz.TopUpPoint) == true ? FetchAfter(request) : request;

    public static TavoRequest FetchAfter(TavoRequest request)
    {
        request?.AddRspSucc(_ => KzWorldData.topUp.Pull());
        return request;
    }
}

/// <summary>A whole ship of a design that the tables know.</summary>
public class RewardCustomUnit : RewardBase
{
    DataPart dataPartMainframe;

    public RewardCustomUnit() { }
    public RewardCustomUnit(string name) => Init(name);

    string hull => CustomUnitTemplateDefine.GetMainFrameName(name);

    public override RewardClazz clazz => RewardClazz.CustomUnit;
    public override Sprite image => IconOrUnknown("PartIcon", PartDefine.GetIcon(hull));
    public override string nameText => CustomUnitTemplateDefine.GetNameText(name);
    public override string desc => nameText;
    public override string longDesc => $"{Coloured(desc)}\n{CustomUnitTemplateDefine.GetDescText(name)}\n\n{Kz2GenericSource.AssembleUnitDesc(hull)}";

    public RewardCustomUnit Init(string name)
    {
        this.name = name;
        amount = 1;
        quality = CustomUnitTemplateDefine.GetQuality(name);
        return this;
    }

    /// <summary>The record of the ship's hull, for showing the ship before it is there.</summary>
    public DataPart CreateMainFrameData() => dataPartMainframe ??= CustomUnitTemplateDefine.CreateMainFrameData(name);

    public override void AS_ApplyAdd(Json request)
    {
        if (CustomUnitTemplateDefine.CreateUnit(name, out var parts) is not { } unit) return;
        KzWorldData.customUnits.AS_Add(unit, request);
        KzWorldData.parts.AS_Add(parts, false, request);
        AnnounceNewShips();
    }

    /// <summary>The screens that list the player's ships learn of those that have just come.</summary>
    public static void AnnounceNewShips() => KzWorldData.player.sourceList?.ReloadCustomUnits();
}
