namespace Lampwarden.Server;

/// <summary>What the game proposes for the whole fleet, done at once.</summary>
static class SuggestionEvents
{
    [Event("fleetSuggest.levelUpAll", Records = Event.Price + "unitLevelUps partLevelUps")]
    static void LevelUpAll(Request request) => request.MustPay(new Price().Money(LevelUps(request)));

    [Event("fleetSuggest.partChange", Records = Event.Price + "partUserFlagSets partLevelUps", Reads = "customUnits")]
    static void ChangeParts(Request request)
    {
        request.MustPay(new Price().Money(LevelUps(request)));
        Docks.MustRefit(request);
    }

    static long LevelUps(Request request) =>
        (request.Has("unitLevelUps") ? ShipTypeEvents.LevelUpPrice(request, request.Steps("unitLevelUp")) : 0)
        + (request.Has("partLevelUps") ? PartEvents.LevelUpPrice(request, request.Steps("partLevelUp")) : 0);
}
