using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Making things out of others.</summary>
static class ForgeEvents
{
    record Work(string MainTypeName, string Name);

    static IEnumerable<InfoForge> Offers => InfoForge.normalList.offers.Where(o => o.enable);
    static string FullName(InfoForge offer) => $"{offer.mainTypeName}.{offer.name}";

    /// <summary>The limit of each offer, with its name.</summary>
    public static IEnumerable<(InfoControllerParam, string)> Limits => Offers.Select(o => (o.infoController, FullName(o)));

    [Event("forge.common", Records = Event.Price + Event.Gain + "forgeRecords")]
    static void Forge(Request request)
    {
        var work = request.Read<Work>("forge");
        var forge = Offers.FirstOrDefault(o => o.name == work.Name && o.mainTypeName == work.MainTypeName) ??
            throw new Refusal($"Nobody forges {work.MainTypeName}.{work.Name}.");
        if (request.Find<Ledger.Entry[]>("forgeRecords") is { Length: > 1 }) throw new Refusal("More than one record.");
        var record = request.Find<Ledger.Entry[]>("forgeRecords")?.FirstOrDefault();
        var offer = Offer.Find(request, forge.infoController, FullName(forge), request.Player.ForgeRecords, record).Taken(record);

        var price = new Price();
        foreach (var cost in forge.consumes) price.Add(cost);
        request.MustPay(price);
        // The game writes the part of the day into its own tables, so it is read from the record here, not from the server's tables.
        request.MayGain(forge.infoController?.name == "ForgeControllerDailyRandom"
            ? new Allowance().Add(Wares.PartOfTheDay(forge.infoController, offer.Data))
            : new Allowance().AddMade(forge.rewards, ContentLevels.Of(ConfigCLevel._.Shop)));
    }

    [Event("forgeRecords.push", Reads = "forgeRecords", IsAutomatic = true)]
    static void Push(Request request)
    {
        foreach (var entry in request.Read<Ledger.Entry[]>("forgeRecords"))
            Ledger.Turn(request, request.Player.ForgeRecords, entry, Limits);
    }
}
