using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Makes rewards of what tables, draws and mails say. Each source has rules of its own for what it leaves out. What makes
/// no sense gives null and a line in the log.
/// </summary>
public static class RewardFactory
{
    public static RewardList Create(IEnumerable<InfoReward> infos) => new(infos.Select(Create));

    public static IReward Create(InfoReward info) => info.clazz switch
    {
        RewardClazz.Part =>
            CreatePart(info, ConfigCLevel.GetRandom_Shop, info.partMode == RewardPartMode._Error ? RewardPartMode.Special : info.partMode),
        _ => CreatePlain(info.clazz, info.name, info.amount, info.quality),
    };

    public static IReward CreateFromQuest(InfoReward info) => info.clazz switch
    {
        RewardClazz.Account => new RewardAccount(Enum.TryParse<AccountType>(info.name, out var type) ? type : AccountType.Money, info.amount, -1),
        RewardClazz.Part => CreatePart(info, ConfigCLevel.GetRandom_RandomQuest, info.partMode),
        RewardClazz.PlayerItem => CreatePlain(info.clazz, info.name, info.amount, -1),
        RewardClazz.PlayerCollection or RewardClazz.TopUpPoint => Unknown(info.clazz, info.name),
        _ => CreatePlain(info.clazz, info.name, info.amount, info.quality),
    };

    /// <summary>All but parts: class, name and amount say everything about them.</summary>
    static IReward CreatePlain(RewardClazz clazz, string name, int amount, int quality) => clazz switch
    {
        RewardClazz.Account => new RewardAccount(name, amount, quality),
        RewardClazz.Blueprint when InfoGenericUnitResearch.Get(name) != null => new RewardBlueprint(name, amount, quality),
        RewardClazz.PlayerItem when InfoPlayerItem.Get(name) != null => new RewardPlayerItem(name, amount, quality),
        RewardClazz.PlayerCollection when InfoPlayerCollection.Get(name) != null => new RewardPlayerCollection(name, amount, quality),
        RewardClazz.PlayerBaseExp => new RewardPlayerBaseExp(amount),
        RewardClazz.TopUpPoint => new RewardTopUpPoint(amount, quality),
        RewardClazz.CustomUnit when CustomUnitTemplateDefine.Names.Contains(name) => new RewardCustomUnit(name),
        _ => Unknown(clazz, name),
    };

    static IReward CreatePart(InfoReward info, Func<int> cLevel, RewardPartMode mode) => mode switch
    {
        RewardPartMode.Special => new RewardPart().Init_Special(info.name, info.partStar),
        RewardPartMode.Random => new RewardPart().Init_Random(info.quality, info.name, cLevel(), info.partRType, info.partStar),
        RewardPartMode.Data when info.partData != null => new RewardPart().Init_Data(info.partData),
        RewardPartMode.Template when info.partTemplate != "" => new RewardPart().Init_Template(info.partTemplate),
        _ => Fail($"a part given as {mode} lacks what that needs: {info.name}"),
    };

    static IReward Unknown(RewardClazz clazz, string name) => Fail($"unknown info type: {clazz}:{name}");

    static IReward Fail(string why)
    {
        TavoLog.Error("RewardFactory: " + why);
        return null;
    }

    static IReward Try(Func<IReward> create, string what)
    {
        try { return create(); }
        catch (Exception error) { return Fail($"{what}: {error.Message}\n{error.StackTrace}"); }
    }

    // ---- chests and battles ----

    public static IReward CreateFromChest(ConfigChest.Item row, int cLevel)
    {
        switch (row.type)
        {
            case "Blueprint":
                // Players who cannot build ships yet get a part, and for some time afterwards blueprints enough for a plain ship.
                if (!KzWorldData.missionPass.IsPassNormal(ConstTutorial.unitBlueprintOpenMission)) return DrawPart(row.quality, 1, cLevel);
                var count = TavoRandom.Range(row.min, row.max + 1);
                return KzWorldData.missionPass.IsPassNormal(ConstTutorial.skillUnitOpenMission)
                    ? new RewardBlueprint().InitRandom(row.rarity, count, row.quality)
                    : new RewardBlueprint().InitRandom(UnitRarity.Normal, Math.Max(100, count), Math.Max(PartQuality.Epic3, row.quality));
            case "Part":
                return DrawPart(row.quality, row.quality, cLevel);
            case "Money":
                var hundreds = TavoRandom.Range(row.min / 100, row.max / 100 + 1);
                return new RewardAccount().InitMoney(row.quality, (int)(row.addition * KzWorldData.playerBase.level) + hundreds * 100, false);
            default:
                return Fail("unknown chest type: " + row.type);
        }
    }

    static IReward DrawPart(int quality, int pickQuality, int cLevel) =>
        new RewardPart().Init_Random(quality, PartRandom.Pick(pickQuality, cLevel), cLevel, PartRType._Error, 0);

    public static IReward CreateForDrop(RewardClazz clazz, string name, int amount, int quality, int cLevel) => Try(() => clazz switch
    {
        RewardClazz.Blueprint =>
            new RewardBlueprint().InitRandom(amount < 1 ? ConfigBlueprintRandom.RandomGet_RewardCount(quality, cLevel) : amount, quality),
        RewardClazz.Account or RewardClazz.PlayerItem or RewardClazz.PlayerCollection => CreatePlain(clazz, name, amount, quality),
        RewardClazz.Part => name == "" ? DrawPart(quality, quality, cLevel) : new RewardPart().Init_Special(name, 0),
        _ => Fail("CreateForDrop 不支持clazz" + clazz),
    }, "CreateForDrop Fail");

    // ---- the shop ----

    public static IReward CreateForShop(InfoReward info) =>
        CreateForShop(info.clazz, info.name, info.amount, info.quality, info.partMode, info.partStar);

    public static IReward CreateForShop(TavoXmlParam attributes, int defaultQuality) =>
        attributes.GetStr("class", null) is not { } clazz ? null
        : CreateForShop(clazz, attributes.GetStr("name", ""), attributes.GetInt("amount", 1), attributes.GetInt("quality", defaultQuality),
            attributes.GetEnum("mode", RewardPartMode._Error), attributes.GetInt("partStar", 0));

    public static IReward CreateForShop(string clazz, string name, int amount, int quality, RewardPartMode mode, int partStar) =>
        Try(() => CreateForShop(Enum.Parse<RewardClazz>(clazz), name, amount, quality, mode, partStar), "CreateForShop Fail");

    public static IReward CreateForShop(RewardClazz clazz, string name, int amount, int quality, RewardPartMode mode, int partStar) =>
        Try(() => clazz switch
        {
            RewardClazz.PlayerCollection => null,
            RewardClazz.Part when mode is RewardPartMode.Special or RewardPartMode._Error => new RewardPart().Init_Special(name, partStar),
            RewardClazz.Part when mode == RewardPartMode.Random =>
                new RewardPart().Init_Random(quality, name, ConfigCLevel.GetRandom_Shop(), PartRType._Error, partStar),
            RewardClazz.Part => Fail("IReward.CreateForShop 暂不支持除了Special外的其他模式:" + mode),
            _ => CreatePlain(clazz, name, amount, quality),
        }, "CreateForShop Fail");

    public static IReward CreateFromAmountChange(AmountChange change) => change.clazz switch
    {
        AmountClazz.PlayerItem => new RewardPlayerItem(change.type, change.amount, -1),
        AmountClazz.Blueprint => new RewardBlueprint(change.type, change.amount, -1),
        AmountClazz.Account => new RewardAccount(change.type, change.amount, -1),
        _ => null,
    };

    // ---- mails ----

    /// <summary>An attachment: class, quality, name, amount, and for a part how it comes to be.</summary>
    public static IReward CreateFromJson(Json json) => Try(() =>
    {
        var clazz = Enum.Parse<RewardClazz>(json["c"].Text);
        var quality = TavoJSONObjectReader.ReadInt(json, "q", 0);
        if (quality is < -1 or > 9) return Fail("IReward.CreateFromJson Fail: invalid quality: " + json);
        return clazz switch
        {
            RewardClazz.Part => PartFromJson(json, quality),
            RewardClazz.Account or RewardClazz.Blueprint => CreatePlain(clazz, json["n"].Text, json["a"].Int, quality),
            RewardClazz.PlayerItem or RewardClazz.PlayerCollection => CreatePlain(clazz, json["n"].Text, json["a"].Int, -1),
            RewardClazz.PlayerBaseExp or RewardClazz.TopUpPoint => CreatePlain(clazz, "", json["a"].Int, -1),
            RewardClazz.CustomUnit => CreatePlain(clazz, json["n"].Text, 1, -1),
            _ => null,
        };
    }, "IReward.CreateFromJson Fail");

    static IReward PartFromJson(Json json, int quality)
    {
        if (!json.Has("pm")) TavoLog.Warning("IReward.CreateFromJson Fail: pm(partMode) is invali and use special:" + json);
        var star = TavoJSONObjectReader.ReadInt(json, "ps", 0);
        var mode = json.Find("pm") is { } named ? Enum.Parse<RewardPartMode>(named.Text) : RewardPartMode.Special;
        return mode switch
        {
            RewardPartMode.Special => new RewardPart().Init_Special(json["n"].Text, star),
            RewardPartMode.Random =>
                new RewardPart().Init_Random(quality, json["n"].Text, TavoJSONObjectReader.ReadInt(json, "pc", -1), PartRType._Error, star),
            RewardPartMode.Data when json.Find("pd") is { } part => new RewardPart().Init_Data(new InfoPartData(part)),
            RewardPartMode.Template when TavoJSONObjectReader.ReadStr(json, "pt", "") is { Length: > 0 } template =>
                new RewardPart().Init_Template(template),
            _ => Fail($"IReward.CreateFromJson Fail: pm=={mode} but data missing: {json}"),
        };
    }
}
