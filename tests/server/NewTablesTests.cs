using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Server;

/// <summary>Tables change between versions, and players stay.</summary>
public class NewTablesTests
{
    [Fact]
    public async Task An_older_store_is_read_by_the_numbers_and_places_that_it_has()
    {
        await using var server = await TestServer.Start();
        string id;
        using (var game = await server.Guest()) id = game.Id;
        await server.Set(id, player =>
        {
            foreach (var item in player.Items) (item.Name, item.Amount) = ("", item.Id);
            Type(player, "BaseLaser").Level = 0;    // had to be unlocked once

            // A new ship had taken the number of the next one, and so on. The last one is there twice, under two numbers.
            player.ShipTypes.RemoveAll(type => type.Name == "Human_Medic");
            foreach (var (place, type) in player.ShipTypes.Index()) (type.Id, type.Blueprints) = (place + 1, 7);
            player.ShipTypes.Add(new ShipType { Id = player.ShipTypes.Count + 1, Name = player.ShipTypes[^1].Name });
            player.Base.Level = 20;
            player.ShopRecords.Add(new TradeRecord { Name = "Main.Money", Data = "2026-03-02,3" });    // that day's purchases
        });
        await server.Live.Worker.Ask(() =>
            server.Live.Store.Run($"UPDATE sections SET name = 'talentTech', data = '\"502\"' WHERE name = 'talents' AND player = {id}"));
        await server.Restart();
        await server.Set(id, player =>
        {
            Assert.Equal(InfoGenericUnitResearch.researchDict.Values.Select(type => (type.id, type.name)), player.ShipTypes.Select(type => (type.Id, type.Name)));
            Assert.Equal([("Human_Medic", 0)], player.ShipTypes.Where(type => type.Blueprints != 7).Select(type => (type.Name, type.Blueprints)));
            Assert.Equal(1, Type(player, "BaseLaser").Level);
            Assert.All(player.Items, item => Assert.Equal(InfoPlayerItem.Get(item.Amount).name, item.Name));
            Assert.Equal((5, 2), (player.Talents["LightAttackAdd"], player.Talents["LightSpeedUp"]));
            Assert.Equal("2026-03-02,3", Assert.Single(player.ShopRecords).Data);
        });

        static ShipType Type(Player player, string name) => player.ShipTypes.Find(type => type.Name == name);
    }

    [Fact]
    public async Task Whoever_has_used_all_they_may_keeps_it()
    {
        await using var server = await TestServer.Start();
        string id, before = "";
        using (var game = await server.Guest()) id = game.Id;
        await server.Set(id, player =>
        {
            (player.Base.Level, player.TalentTech) = (7, "502");
            var points = new StatPointGrowth();
            points.Load(PartDefine.GetStatePoint("MF_Mini"), level: 20);
            player.Parts.Add(new OwnedPart { Id = 9, Name = "MF_Mini", Level = 20 });
            player.CustomUnits.Add(new CustomShip { Id = 9, RootId = 9, SpAdds = [points.totalFreePoint, 0, 0, 0, 0] });
            var partOfTheDay = ShopEvents.Limits.First(offer => offer.Item1?.GetInt("quality", 0) == PartDefine.GetDefaultQuality("SH_S_Rp"));
            player.ShopRecords.Add(new TradeRecord { Name = partOfTheDay.Item2, Data = "2026-03-02,SH_S_Rp" });
            before = Held(player);
        });
        await server.Restart();
        await server.Set(id, player => Assert.Equal(before, Held(player)));

        static string Held(Player player) => $"{player.TalentTech} {WireFormat.Write(player.CustomUnits)} {WireFormat.Write(player.ShopRecords)}";
    }

    // What the tables do not have, and what of it comes back.
    [Theory]
    [InlineData("ship", "Money 132")]
    [InlineData("driver", "Money 2720")]
    [InlineData("part", "StarDust 45")]
    [InlineData("levels", "Money 17040")]
    public async Task What_is_gone_comes_back_in_what_it_has_cost(string what, string back)
    {
        await using var server = await TestServer.Start();
        string id;
        using (var game = await server.Guest()) id = game.Id;
        await server.Set(id, player =>
        {
            var fighter = player.ShipTypes.Find(type => type.Name == "Human_Fighter");
            switch (what)
            {
                case "ship": player.ShipTypes.Add(new ShipType { Name = "Human_Nobody", Level = 3 }); break;
                case "levels": fighter.Level = ConfigCommon._.GenericUnitMaxLevel + 1; break;
                case "driver": (fighter.Installed, fighter.SlotLevels, fighter.Drivers) = ([4], [1], [new Driver { Id = 4, Name = "Nobody", Level = 3 }]); break;
                case "part": player.Parts.Add(new OwnedPart { Id = 1, Name = "Nothing", Quality = 2, Level = 3 }); break;
            }
        });
        await server.Restart();
        var mails = await server.Live.Worker.Ask(() =>
        {
            server.Live.Players.Get(id);
            return server.Live.Store.Rows($"SELECT attachments FROM mails WHERE player = {id}", row => row.GetString(0));
        });
        Assert.Equal(back, string.Join(", ", WireFormat.Read<Attachment[]>(Assert.Single(mails)).Select(one => $"{one.N} {one.A}")));
    }

    [Theory]
    [InlineData("MajorQuestMission", "0,999,0,0", "0,240,1,1")]
    [InlineData("MajorQuestBaseLevel", "99,3,0", "60,1,1")]
    [InlineData("MajorQuestBaseLevel", "20,3,0", "20,3,0")]
    public async Task Whoever_is_past_the_end_of_a_shortened_chain_of_quests_has_done_the_last(string chain, string before, string after)
    {
        await using var server = await TestServer.Start();
        string id;
        using (var game = await server.Guest()) await server.Set(id = game.Id, player => Purse.StateOf(player, chain).Text = before);
        await server.Restart();
        await server.Set(id, player => Assert.Equal(after, Purse.StateOf(player, chain).Text));
    }
}
