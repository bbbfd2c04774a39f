namespace Lampwarden.Server;

/// <summary>
/// What the game asks for after every login: the player's whole state, piece by piece. Before a battle it asks for slices of it.
/// </summary>
static class LoginData
{
    const int EntriesInOnePage = 200;

    [Event("dataPull.info", IsAutomatic = true)]
    static void Info(Request request)
    {
        var player = request.Player;
        Vip.Refresh(player, request.Now);
        request.Answer("account", player.Account);
        request.Answer("playerBase", player.Base);
        request.Answer("playerInfo", player.Info);
        request.Answer("topUp", player.TopUp);
        request.Answer("userState", player.UserState);
        request.Answer("talentTech", player.TalentTech);
    }

    [Event("dataPull.mission", IsAutomatic = true)]
    static void Missions(Request request)
    {
        request.Answer("missionPass", request.Player.MissionPass);
        request.Answer("missionSimplePass", request.Player.MissionSimplePass);
        request.Answer("missionCounters", request.Player.MissionCounters);
    }

    [Event("dataPull.fleet", IsAutomatic = true)]
    static void Fleet(Request request)
    {
        request.Answer("fleetInUse", request.Player.FleetInUse);
        request.Answer("fleetSimpleInUse", request.Player.FleetSimpleInUse);
    }

    [Event("dataPull.quest", IsAutomatic = true)]
    static void Quests(Request request)
    {
        request.Answer("dailyQuests", request.Player.DailyQuests);
        request.Answer("randomQuests", request.Player.RandomQuests);
    }

    [Event("dataPull.fleets", IsAutomatic = true)]
    static void Fleets(Request request)
    {
        request.Answer("cruiseFleets", request.Player.CruiseFleets);
        request.Answer("cruiseFleetsScore", request.Player.CruiseFleetScores);
        request.Answer("p5v5Fleets", request.Player.P5v5Fleets);
    }

    [Event("dataPull.playerItems", IsAutomatic = true)]
    static void Items(Request request)
    {
        request.Answer("playerItems", request.Player.Items);
        request.Answer("playerCollections", request.Player.Collections);
    }

    [Event("dataPull.playerStates", IsAutomatic = true)]
    static void States(Request request) => request.Answer("playerStates", request.Player.States);

    [Event("dataPull.cruise", IsAutomatic = true)]
    static void Enemies(Request request) => request.Answer("cruiseEnemies", request.Player.CruiseEnemies);

    [Event("dataPull.state", IsAutomatic = true)]
    static void Slots(Request request) => request.Answer("dataSlots", System.Array.Empty<object>());

    // ---- long lists, page by page ----

    [Event("dataPull.cr_parts2", IsAutomatic = true)] static void Parts(Request request) => Page(request, "parts", request.Player.Parts);
    [Event("dataPull.cr_shopRecords", IsAutomatic = true)] static void Shop(Request request) =>
        Page(request, "shopRecords", request.Player.ShopRecords);
    [Event("dataPull.cr_forgeRecords", IsAutomatic = true)] static void Forge(Request request) =>
        Page(request, "forgeRecords", request.Player.ForgeRecords);
    [Event("dataPull.cr_genericUnits", IsAutomatic = true)] static void Types(Request request) =>
        Page(request, "genericUnits", request.Player.ShipTypes);
    [Event("dataPull.cr_customUnits", IsAutomatic = true)] static void Ships(Request request) =>
        Page(request, "customUnits", request.Player.CustomUnits);

    static void Page<T>(Request request, string name, List<T> all)
    {
        var start = Math.Clamp(request.Read<int>("cursor"), 0, all.Count);
        var page = all.Skip(start).Take(EntriesInOnePage).ToList();
        request.Answer(name, page);
        request.Answer("size", all.Count);
        request.Answer("cursor", start + page.Count);
    }

    // ---- what the game compares with its own copy before a battle ----

    [Event("dataPull.parts_sp")]
    static void CheckParts(Request request)
    {
        var ids = request.Read<int[]>("partIds");
        request.Answer("parts", request.Player.Parts.Where(p => ids.Contains(p.Id)));
    }

    [Event("dataPull.customUnits_sp")]
    static void CheckShips(Request request)
    {
        var ids = request.Read<int[]>("customUnitIds");
        request.Answer("customUnits", request.Player.CustomUnits.Where(u => ids.Contains(u.Id)));
    }

    [Event("dataPull.genericUnits_sp")]
    static void CheckTypes(Request request)
    {
        var names = request.Read<string[]>("unitNames");
        request.Answer("genericUnits", request.Player.ShipTypes.Where(u => names.Contains(u.Name)));
    }

    [Event("dataPull.battleCheckCommon")]
    static void CheckPlayer(Request request)
    {
        request.Answer("playerBase", request.Player.Base);
        request.Answer("talentTech", request.Player.TalentTech);
    }
}
