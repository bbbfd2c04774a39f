using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// The kinds of costs that are simply an amount of something.

public class ConsumeAccount : ConsumeBase
{
    public AccountType accountType { get; private set; }

    public ConsumeAccount() { }
    public ConsumeAccount(AccountType type, int amount, int quality) => Init(type, amount, quality);
    public ConsumeAccount(string type, int amount, int quality) : this(Enum.Parse<AccountType>(type), amount, quality) { }

    public override RewardClazz clazz => RewardClazz.Account;
    public override Sprite image => Icon("CommonIcon", "AccountType/" + name);

    public ConsumeAccount Init(AccountType type, int amount, int quality)
    {
        accountType = type;
        name = type.ToString();
        this.amount = amount;
        this.quality = Math.Max(quality, 0);
        return this;
    }

    public ConsumeAccount InitMoney(int quality, int amount, bool useQualityIcon)
    {
        Init(AccountType.Money, amount, quality);
        this.quality = quality;
        return this;
    }

    public override bool AS_ApplyCost(Json request) => KzWorldData.account.AS_Cost(new AccountChange(accountType, amount), request);
}

public class ConsumeBlueprint : ConsumeBase
{
    /// <summary>Stands for the ship that the price is for.</summary>
    public const string bind = "__Bind__";

    public ConsumeBlueprint() { }
    public ConsumeBlueprint(string name, int count, int quality, string bindName = "") => Init(name, count, quality, bindName);

    public override RewardClazz clazz => RewardClazz.Blueprint;
    public override Sprite image => RewardBlueprint.ImageOf(name);

    public ConsumeBlueprint Init(string name, int amount, int quality, string bindName)
    {
        this.name = name == bind ? bindName : name;
        this.amount = amount;
        this.quality = RewardBlueprint.QualityOf(this.name, amount, quality);
        return this;
    }

    public override bool AS_ApplyCost(Json request) => KzWorldData.units.AS_BlueprintCostOne(name, amount, request);
}

public class ConsumePlayerItem : ConsumeBase
{
    public ConsumePlayerItem() { }
    public ConsumePlayerItem(string name, int count, int quality) => Init(name, count, quality);

    public override RewardClazz clazz => RewardClazz.PlayerItem;
    public override Sprite image => IconOrUnknown("PlayerItemIcon", name);

    public ConsumePlayerItem Init(string name, int count, int quality)
    {
        this.name = name;
        amount = count;
        this.quality = Math.Max(quality, InfoPlayerItem.Get(name).quality);
        return this;
    }

    public override bool AS_ApplyCost(Json request) => KzWorldData.items.AS_Cost(new PlayerItemChange(name, amount), request);
}

public class ConsumePlayerCollection : ConsumeBase
{
    public ConsumePlayerCollection() { }
    public ConsumePlayerCollection(string name, int count, int quality) => Init(name, count, quality);

    public override RewardClazz clazz => RewardClazz.PlayerCollection;
    public override Sprite image => IconOrUnknown("PlayerCollectionIcon", name);

    public ConsumePlayerCollection Init(string name, int count, int quality)
    {
        this.name = name;
        amount = count;
        this.quality = Math.Max(quality, InfoPlayerCollection.Get(name).quality);
        return this;
    }

    public override bool AS_ApplyCost(Json request) => KzWorldData.collections.AS_Cost(new PlayerCollectionChange(name, amount), request);
}
