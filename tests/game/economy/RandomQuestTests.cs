using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>Which random quests a player is given.</summary>
public sealed class RandomQuestTests : Records
{
    public RandomQuestTests() => KzWorldData.playerBase.level = 1;

    static void Win(int missions, int stars = 3)
    {
        for (var mission = 1; mission <= missions; mission++) KzWorldData.missionPass.normal[mission] = stars;
    }

    static List<InfoQuest> FillPlaces()
    {
        var places = KzWorldData.randomQuests.list;
        places.Clear();
        for (var i = 0; i < ConfigQuest._.RandomQuestCount; i++) places.Add(new DataRandomQuest());
        return [.. places.TakeWhile(RandomQuestCreate.NewRandom).Select(place => place.info)];
    }

    [Theory]
    [InlineData(6, 0)]
    [InlineData(7, 1)]
    [InlineData(12, 1)]
    [InlineData(13, 2)]
    [InlineData(18, 2)]
    [InlineData(19, 3)]
    public void A_beginner_is_given_few(int missionsWon, int quests)
    {
        Win(missionsWon);
        Assert.Equal(quests, FillPlaces().Count);
    }

    [Fact]
    public void Missing_stars_come_first_and_no_kind_comes_twice()
    {
        Win(30, stars: 2);
        Win(8);
        var quests = FillPlaces();
        Assert.Equal((QuestType.Mission3Star, 9), (quests[0].quest, quests[0].missionId));
        Assert.Distinct(quests.Select(quest => quest.quest));
    }

    [Theory]
    [InlineData(10, false, false)]
    [InlineData(30, false, true)]
    [InlineData(30, true, false)]
    public void Nobody_is_asked_to_beat_players_they_cannot_meet(int level, bool isAlone, bool isAsked)
    {
        Win(30);
        KzWorldData.playerBase.level = level;
        try
        {
            if (isAlone) HomeServer.Begin(() => Task.FromResult("at home"));
            var kinds = Enumerable.Range(0, 100).SelectMany(_ => FillPlaces()).Select(quest => quest.quest);
            Assert.Equal(isAsked, kinds.Contains(QuestType.CruisePVPWin));
        }
        finally
        {
            HomeServer.Begin(() => null);
        }
    }
}
