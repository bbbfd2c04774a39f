using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class LoadingTests : IDisposable
{
    readonly Tables tables = new();
    readonly LogWatch log = new();

    public void Dispose()
    {
        log.Dispose();
        tables.Dispose();
    }

    [Fact]
    public void A_new_table_replaces_the_old_one_as_a_whole_and_a_broken_one_leaves_it()
    {
        Assert.True(tables.Set("Data/Config/InlineIcon", "<InlineIcon><Item name='Old' value='1'/></InlineIcon>", ConfigInlineIcon.Init));
        Assert.True(tables.Set("Data/Config/InlineIcon", "<InlineIcon><Item name='New' value='2'/></InlineIcon>", ConfigInlineIcon.Init));
        Assert.Equal(("", "2"), (ConfigInlineIcon.Get("Old"), ConfigInlineIcon.Get("New")));

        Assert.False(tables.Set("Data/Config/InlineIcon", "<InlineIcon><Item", ConfigInlineIcon.Init));
        Assert.Contains(log.Lines, l => l.Contains("ConfigInlineIcon Init fail(null)"));
        Assert.Equal("2", ConfigInlineIcon.Get("New"));
    }

    [Fact]
    public void What_follows_from_a_table_can_fail_without_harm()
    {
        var before = (ConfigPartGrowth._, ConfigPartGrowth.starUpAddFactor);
        Assert.False(tables.Set("Data/Config/PartGrowth", "<PartGrowth><StarUpAddFactor value='9'/></PartGrowth>", ConfigPartGrowth.Init));
        Assert.Contains(log.Lines, l => l.Contains("ConfigPartGrowth Init fail: "));
        Assert.Equal(before, (ConfigPartGrowth._, ConfigPartGrowth.starUpAddFactor));
    }

    [Fact]
    public void Tables_that_must_not_be_empty_say_so()
    {
        Assert.False(tables.Set("Data/Define/Driver", "<TavoXmlDictionary_Item/>", InfoDriver.Init));
        Assert.False(tables.Set("Data/Define/DailyQuest", "<DailyQuestList><QuestList><Quest/></QuestList></DailyQuestList>",
            InfoDailyQuestList.Init));
        Assert.False(tables.Set("Data/Define/PlayerItem",
            "<PlayerItemList><PlayerItem name='A' id='1'/><PlayerItem name='B' id='1'/></PlayerItemList>", InfoPlayerItem.Init));
        Assert.Contains(log.Lines, l => l.Contains("InfoDriver Init fail(null)"));
        Assert.Contains(log.Lines, l => l.Contains("InfoDailyQuestList Init fail(null)"));
        Assert.Contains(log.Lines, l => l.Contains("InfoPlayerItem Init fail: "));
    }

    [Fact]
    public void A_bad_projectile_costs_only_itself_a_bad_faction_all()
    {
        Assert.True(tables.Set("Data/Info/Bullet/Torn", "<Bullet>", InfoBullet.Init));
        Assert.Contains("Info/Bullet/Torn has some error", log.Lines);
        Assert.NotNull(InfoBullet.Get("Missile"));

        var before = InfoFaction.factions;
        Assert.False(tables.Set("Data/Info/Faction/Pirates", "<Faction><MainColor>FF0000FF</MainColor></Faction>", InfoFaction.Init));
        Assert.Same(before, InfoFaction.factions);
    }
}
