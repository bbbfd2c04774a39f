using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

public partial class LieTests
{
    const int stage = 5, bigSea = 2;

    /// <summary>
    /// A player who has paid for one battle, stands at the fifth stage of the endless dark, and has won ten missions. The first cruise fleet fights,
    /// the second has met somebody.
    /// </summary>
    static void GoToBattle(Player player)
    {
        Begin(player);
        (player.Info.Fuel, PaidBattles.Of(player).Ticket) = (60, 6);
        foreach (var name in new[] { "EndlessCurrentLevel", "EndlessBestLevel" }) Purse.StateOf(player, name).Number = stage;
        player.CruiseFleets[0].PlayState = 1;
        player.Get<List<CruiseBattle>>("cruiseBattles").Add(new CruiseBattle { Fleet = 1, Mode = nameof(KzCruiseMode.Guerrilla) });
        player.CruiseFleets.RemoveAll(fleet => fleet.Id == 5);
        ConfigMisc._.BattleCruiseFuelCost.value = bigSea;    // as the table may say one day
        player.CruiseEnemies.Add(new CruiseEnemy { Id = 2, Mode = nameof(KzCruiseMode.Guerrilla) });
    }

    static string Battle(KzGameMode mode, int id, int difficulty = 0) =>
        $$"""
         "mission":{"mode":"{{mode}}","label":"{{KzUtils.GetMissionStr(mode, difficulty, id)}}","id":{{id}},"diffcult":{{difficulty}},"star":1}
        """.Trim();

    static string Sail(int fleet) =>
        $$""" "cruiseBattleUse":{"id":{{fleet}},"old":10,"battleUseCount":1},"cruiseBattlePlaySet":{"id":{{fleet}},"old":0,"value":1}""".Trim();

    static string Fuel(int amount) => $$""" "fuelCost":{"oldFuel":60,"oldFuelRefreshTS":"","fuelCost":{{amount}}}""";

    public static TheoryData<string, Func<string>, string[]> Battles => new()
    {
        {
            "mission.complete", () => $$"""
            { {{Battle(KzGameMode.Mission, 11)}},{{Gain("money", 1)}},"missionCounterSets":[{"id":0,"m":11,"oldm":-1,"c":1,"oldc":0}]}
            """,
            ["star':1 is star':0", "star':1 is star':4", "'id':11 is 'id':10",
                $"{Battle(KzGameMode.Mission, 11)} is {Battle(KzGameMode.Mission, 12)}",
                $"{Battle(KzGameMode.Mission, 11)} is {Battle(KzGameMode.Mission, 1, difficulty: 1)}",
                $"{Battle(KzGameMode.Mission, 11)} is {Battle(KzGameMode.P5v5, 11)}", "'c':1 is 'c':-1", "id':0,'m is id':1001,'m",
                "'mission': is 'missionPassStar':{'diffcult':'normal1','old':'333','value':'3333'},'mission':",
                "'mission': is 'cruiseWinPointAdd':{'id':1,'old':0,'amount':9},'mission':"]
        },
        {
            "mission.complete", () => $$"""{ {{Battle(KzGameMode.Pirate, 1)}},{{Gain("money", 1)}} }""",
            [$"{Battle(KzGameMode.Pirate, 1)} is {Battle(KzGameMode.Pirate, 1, difficulty: 5)}", "money is coins", "amount':1 is amount':-1"]
        },
        {
            "mission.complete", () => $$"""
            { {{Battle(KzGameMode.Endless, stage)}},
             "playerStateValues":[{"id":{{State("EndlessCurrentLevel")}},"oldi":5,"i":6},{"id":{{State("EndlessBestLevel")}},"oldi":5,"i":5}]}
            """,
            ["'i':6 is 'i':40", "'i':6 is 'i':5", "'i':5 is 'i':40", $"{Battle(KzGameMode.Endless, stage)} is {Battle(KzGameMode.Endless, 40)}"]
        },
        {
            "mission.complete", () => $$"""{ {{Battle(KzGameMode.SimpleMission, 1)}} }""",
            ["star':1 is star':2", $"{Battle(KzGameMode.SimpleMission, 1)} is {Battle(KzGameMode.SimpleMission, 2)}",
                $"{Battle(KzGameMode.SimpleMission, 1)} is {Battle(KzGameMode.SimpleMission, 0)}"]
        },
        {
            "mission.complete", () => $$"""{ {{Battle(KzGameMode.Tutorial, 1)}},{{Gain("money", 1)}} }""",
            ["money is coins", $"{Battle(KzGameMode.Tutorial, 1)} is {Battle(KzGameMode.Tutorial, -1)}"]
        },
        {
            "mission.complete", () => $$"""
            { {{Battle(KzGameMode.Tutorial, 1)}},"partAdds":[{"id":99,"n":"AP_Iron_B","q":1,"i":1,"l":1,"s":0,"p":0,"a":"","t":"","f":""}]}
            """,
            [$"{Battle(KzGameMode.Tutorial, 1)} is {Battle(KzGameMode.Tutorial, 99)}", "q':1 is q':10", "q':1 is q':-1", "l':1 is l':0",
                "l':1 is l':999", "s':0 is s':99", "i':1 is i':999", "p':0 is p':999", "AP_Iron_B is SH_S_Rp", "'t':'' is 't':'1'",
                "'f':'' is 'f':'x'"]
        },
        {
            "mission.fastFight", () => $$"""
            { {{Battle(KzGameMode.Mission, 2)}},{{Fuel(12)}},{{PayItem("FastFightToken", 2)}},
             "missionCounterSets":[{"id":0,"m":2,"oldm":-1,"c":2,"oldc":0}]}
            """.Replace("star\":1", "fightCount\":2"),
            ["Cost':12 is Cost':6", "Count':2 is Count':3", "Count':2 is Count':0", "Count':2 is Count':11", "amount':2 is amount':1",
                "'id':2 is 'id':11", "'mode':'Mission' is 'mode':'Pirate'"]
        },

        // ---- at sea ----
        {
            "mission.complete", () => $$"""
            { {{Battle(KzGameMode.Cruise, 0, (int)KzCruiseMode.Guerrilla)}},"cruiseBattlePlaySet":{"id":1,"old":1,"value":2},
             "cruiseWinPointAdd":{"id":1,"old":0,"amount":1},"cruiseWinCountAdd":{"id":1,"old":0,"amount":1} }
            """.Replace("star\":1", "star\":1,\"cruiseMode\":\"Guerrilla\""),
            ["star':1 is star':2", "value':2 is value':3", "Guerrilla'}, is Boss'},", "PlaySet':{'id':1 is PlaySet':{'id':2",
                "PointAdd':{'id':1,'old':0,'amount':1 is PointAdd':{'id':1,'old':0,'amount':-1",
                "CountAdd':{'id':1,'old':0,'amount':1 is CountAdd':{'id':1,'old':0,'amount':2"]
        },
        {
            "cruiseFleets.battlePlayStart", () => $$"""
            { {{Fuel(bigSea)}},{{Sail(2)}},"isPVP":false}
            """,
            ["Cost':2 is Cost':1", "Use':{'id':2 is Use':{'id':1", "Set':{'id':2 is Set':{'id':3", $"{Sail(2)} is {Sail(3)}",
                "value':1 is value':4", "Count':1 is Count':0"]
        },
        {
            "mission.fastFight", () => $$"""
            { {{Battle(KzGameMode.Cruise, 0)}},{{Fuel(2 * bigSea)}},{{PayItem("FastFightToken", 2)}},
             "cruiseBattleUse":{"id":2,"old":10,"battleUseCount":2},"cruiseWinPointAdd":{"id":2,"old":0,"amount":4} }
            """.Replace("star\":1", "fightCount\":2"),
            ["UseCount':2 is UseCount':1", "fightCount':2 is fightCount':3", "Cost':4 is Cost':2",
                "amount':4 is amount':10"]    // those of bosses, whom only a higher VIP sweeps
        },
        {
            "cruiseEnemies.preparePVE", () => """{"cruisePreparePVE":{"id":3,"mode":"Guerrilla","pve":{"unitItems":[]}} }""",
            ["Guerrilla is PVP", "Guerrilla is Nobody", "{'unitItems':[]} is []", "[]} is [null]}", "[]} is 7}"]
        },

        // ---- by itself ----
        { "cruiseFleets.unlock", () => """{"cruiseFleetUnlock":{"id":4} }""", ["id':4 is id':5", "id':4 is id':0"] },
        {
            "playerStates.setIntOne", () => $$"""{"playerStateInt":{"id":{{State("EndlessCurrentLevel")}},"old":5,"i":1} }""",
            ["'i':1 is 'i':7", "'i':1 is 'i':0"]
        },
        {
            "dailyQuests.reset", () => $$"""
            {"oldDailyQuestTS":"","dailyQuestTS":"","playerStateStr":{"id":{{State("DailyQuestProgressRewardClaim")}},"s":"0,0,0","old":"0,1,0"} }
            """,
            ["0,0,0 is 0,1,0", "4,'s':'0,0,0','old':'0,1,0' is 1,'s':'0,9,0,0','old':'0,1,1,0'"]
        },
    };

    // Where the player plays alone, luck and skill are believed, and only what nobody can do is refused.
    [Theory]
    [MemberData(nameof(Battles))]
    public async Task One_wrong_word_makes_another_battle_and_each_is_won_once(string name, Func<string> honest, string[] lies)
    {
        try { await ExpectLies(name, honest, lies, GoToBattle, isBattle: true); }
        finally { ConfigMisc._.BattleCruiseFuelCost.value = 0; }
    }
}
