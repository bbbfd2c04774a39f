using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>What a product brings, by the name of its purchase controller.</summary>
static class Wares
{
    /// <summary>Writes down what can be gained by buying the product.</summary>
    delegate void Ware(Allowance allowance, Request request, InfoShopProduct product, string data);

    static readonly Chance firstFreeChest = new(RewardClazz.Part,
        Part: PossiblePart.Drawn(ConstTutorial.vedioChest1PartQuality, kind: ConstTutorial.vedioChest1PartRType), Odds: 0);

    static readonly Dictionary<string, (string Event, Ware Write)> all = new()
    {
        ["PurchaseAccount"] = ("shop.account", (allowance, _, product, _) =>
            allowance.Add(RewardClazz.Account, Param(product, "type", "Money"), Amount(product))),
        ["PurchaseBlueprint"] = ("shop.blueprint", (allowance, _, product, _) =>
            allowance.Add(RewardClazz.Blueprint, Param(product, "blueprintName"), Amount(product))),
        ["PurchasePlayerItem"] = ("shop.item", (allowance, _, product, _) => allowance.Item(Param(product, "type"), Amount(product))),
        ["PurchasePart"] = ("shop.part", (allowance, _, product, _) => allowance.Add(PossiblePart.Special(Param(product, "partName"), 0))),
        ["PurchaseCustomUnit"] = ("shop.customUnit", (allowance, _, product, _) => allowance.AddShip(Param(product, "customUnitName"))),
        ["PurchaseCommonReward"] = ("shop.commonReward", Rewards),
        ["PurchaseRandomCommonReward"] = ("shop.randomCommonReward", Rewards),
        ["PurchaseChest"] = ("shop.chest", Chest),
        ["PurchaseVideoChest"] = ("shop.chest", (allowance, request, _, _) =>
            allowance.Draw(1, [firstFreeChest, .. Chests.Chances(
                request, ConfigChest._.Free, ContentLevels.Of(ConfigCLevel._.ShopFreeVideoChest), LuckOfChests.Free)])),
    };

    static string Param(InfoShopProduct product, string name, string otherwise = "") => product.infoPurchaseController.GetStr(name, otherwise);
    static int Amount(InfoShopProduct product) => product.infoPurchaseController.GetInt("amount", 0);

    /// <summary>How many chests the product opens; one of anything else.</summary>
    static int Draws(InfoShopProduct product) => product.infoPurchaseController?.GetBool("tenfold", false) == true ? 10 : 1;

    /// <param name="data">What the record of the product says, which is where the parts of the day stand.</param>
    public static Allowance Of(Request request, InfoShopProduct product, string data)
    {
        if (!all.TryGetValue(product.infoPurchaseController?.name ?? "", out var ware) || ware.Event != request.Event.Name)
            throw new Refusal($"{product.name} is not sold by {request.Event.Name}.");
        var allowance = new Allowance();
        ware.Write(allowance, request, product, data);
        return allowance;
    }

    static void Rewards(Allowance allowance, Request request, InfoShopProduct product, string data)
    {
        // The game writes the offer of the day into its own tables, so it is read from the record here, not from the server's tables.
        if (product.infoRerecordController?.name == "RecordDailyRandomCommonReward")
            allowance.Add(PartOfTheDay(product.infoRerecordController, data));
        else allowance.Add(product.rewardList ?? []);
    }

    /// <summary>The part of the day from a record's data: "2026-12-26,SH_S_Rp", or with a rolled part after the comma.</summary>
    public static PossiblePart? PartOfTheDay(InfoControllerParam rules, string data)
    {
        if (data.Split(',', 2) is not [_, var part]) return null;
        var quality = rules.GetInt("quality", PartQuality.Legendary6);
        if (PartDefine.GetType(part) == PartType.MainFrame) return null;    // hulls are never drawn
        if (!PartQuality.IsRandomQuality(quality)) return PartDefine.GetDefaultQuality(part) == quality ? PossiblePart.Special(part, 0) : null;
        try
        {
            var rolled = new InfoPartData(part).Create();
            var isOffered = PartDefine.Exists(rolled.name) && rolled is { level: 1, star: 0 } && rolled.quality == quality;
            return isOffered ? PossiblePart.Always(rolled) : null;
        }
        catch (Exception error) when (error is FormatException or IndexOutOfRangeException) { return null; }
    }

    /// <summary>Doubts that chance brings the same special part day after day. Rolled parts are not looked at: no two are alike.</summary>
    /// <param name="data">What a record says now; that of most products names no part.</param>
    public static void NotePartOfTheDay(Request request, string data)
    {
        if (data.Split(',', 2) is [_, var part] && PartDefine.GetDefaultQuality(part) is >= PartQuality.Rare5 and var quality)
            Luck.Of(request.Player).NoteNames(request, "part of the day", PartDefine.GetWEAll(quality).Odds, [part]);
    }

    static void Chest(Allowance allowance, Request request, InfoShopProduct product, string data)
    {
        var rules = product.infoPurchaseController;
        var isPart = rules.GetStr("chestType", "") == "Part";
        var isEpic = rules.GetBool("epic", false);
        var isBill = rules.GetBool("bill", false);
        var chest = ConfigChest._;
        var rows = (isPart, isEpic, isBill) switch
        {
            (true, true, _) => chest.ShopEpicPart,
            (true, _, true) => chest.ShopBillPart,
            (true, _, _) => chest.ShopPart,
            (_, true, _) => chest.ShopEpicBlueprint,
            (_, _, true) => chest.ShopBillBlueprint,
            _ => chest.ShopBlueprint,
        };
        var luck = isEpic ? null : LuckOfChests.InShop(isPart, isBill);
        var draws = Draws(product);
        var chances = Chests.Chances(request, rows, ContentLevels.Of(ConfigCLevel._.Shop), luck, draws).ToList();
        allowance.Draw(draws, chances);
        Chests.NoteShips(request, draws, chances);
        if (rules.GetStr("itemName", "") is { Length: > 0 } item) allowance.Item(item, draws);
    }
}
