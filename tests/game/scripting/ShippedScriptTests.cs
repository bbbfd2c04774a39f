using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The scripts that come with the game. What they use of a battle is played by tables here.</summary>
public sealed class ShippedScriptTests : IDisposable
{
    const string battle = """
        sent, told = {}, 0
        KzBattle = { isGameStop = false }
        KzBattleStatistics = { enemy1BossAlive = 0 }
        TavoMsgScrollManager = { ShowSceneMsgWithKey = function(key) told = told + 1 end }
        Kz2BattleMain = { instance = { CreatePrefabUnit = function(self, side, ship, lane, x, y)
            table.insert(sent, ship.name .. ship.level .. '@' .. lane .. ',' .. x)
        end } }
        function Sent() return table.concat(sent, ' ') end
        """;

    readonly ContentFolder content = new(onTop: true);
    readonly bool modeBefore = TavoURConfig.devMode;
    readonly SceneObject node = new("scripts");
    readonly TavoLuaManager host;

    public ShippedScriptTests()
    {
        Tables.Load();
        TavoURConfig.devMode = true;
        host = node.Add<TavoLuaManager>();
        host.Init();
    }

    public void Dispose()
    {
        node.Destroy();
        TavoURConfig.devMode = modeBefore;
        content.Dispose();
    }

    [Fact]
    public void They_answer_the_check_of_the_start() => Assert.Equal("LuaCheck=180", host.Invoke<string>("LuaCheck"));

    [Fact]
    public void Ready_made_ships_come_in_waves_and_wait_for_the_last_to_fall()
    {
        content.Write("Lua/Battle.lua", battle);
        host.DoFile("Battle");
        host.DoFile("MissionEvent/MEPrefabUnit");
        var wave = host.CreateLuaObject("MEPrefabUnit");
        wave.GetFunction("OnStart").Call(wave, new KzMissionList.Mission { level = 7, star = 0 },
            "Lua_MEPrefabUnit,Human_S0308_Boss,2,0,1,1,0.5,2,yes,F");
        Assert.Equal(4, wave.GetFunction("GetBossCount").Invoke<int>(wave));

        Step(0.4f);
        Assert.Equal("", host.Invoke<string>("Sent"));
        Step(0.2f);
        Assert.Equal("Human_S0308_Boss7@1,-125 Human_S0308_Boss7@1,125", host.Invoke<string>("Sent"));
        Step(1);
        wave.GetFunction("OnGameStop").Call(wave);
        Step(2);
        Assert.Equal(2, host.Invoke<string>("Sent").Split(' ').Length);
    }

    [Theory]
    [InlineData("Guerrilla", 1, 1, "")]
    [InlineData("Normal", 30, 30, "")]
    [InlineData("Boss", 60, 62, "Human_S0408_Boss Alien_Huge002")]
    public void Cruises_meet_five_kinds_of_ships(string mode, int playerLevel, int shipLevel, string flagships)
    {
        host.DoFile("Main/Main");
        var player = new PlayerData { playerBase = new DataPlayerBase { level = playerLevel } };
        for (var i = 0; i < 10; i++)     // it draws one of several fleets
        {
            var enemy = new KzCruiseFleetPVEInfo();
            host.GetFunction("CruiseFleetPVECreate." + mode).Call(player, null, enemy, false);
            Assert.Equal(5, enemy.unitItems.Count);
            Assert.All(enemy.unitItems, slot =>
                Assert.True(slot.count >= 1 && slot.level == shipLevel &&
                    SimpleUnitDefine.Names.Contains(slot.unit) | PrefabUnitDefine.GetAllPrefabUnitsName().Contains(slot.prefabUnit)));
            if (flagships != "") Assert.Contains(enemy.unitItems[0].prefabUnit, flagships.Split(' '));
            Assert.NotEqual("", enemy.nameKey);
        }
    }

    [Theory]
    [InlineData("PartChest", "Chest_Part_Found")]
    [InlineData("BlueprintChest", "Chest_Blueprint_Found")]
    public void Chests_are_opened_in_the_shop(string item, string product)
    {
        content.Write("Lua/Lobby.lua",
            "LobbyPageManager = { instance = { Show = function(_, page, tab, place) shown = page .. ' ' .. tab .. ' ' .. place end } } " +
            "function Shown() return shown end");
        host.DoFile("Main/Main");
        host.DoFile("Lobby");
        Assert.True(host.GetFunction($"PlayerItemUse.{item}_UseCheck").Invoke<bool>());
        host.GetFunction($"PlayerItemUse.{item}_Use").Call();
        Assert.Equal("Shop Chest " + product, host.Invoke<string>("Shown"));
        Assert.Contains(InfoShopProduct.shopProductList.products, p => p.name == product);
    }

    static void Step(float seconds)
    {
        for (var i = 0; i < (int)MathF.Round(seconds * 10); i++) GameLoop.Step(0.1f);
    }
}
