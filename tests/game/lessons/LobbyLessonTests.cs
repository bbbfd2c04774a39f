using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Game;

/// <summary>The lessons of the first evenings come when they are due, can be followed to their end, and do not come again.</summary>
public sealed class LobbyLessonTests : IDisposable
{
    readonly WholeGame game = new();
    readonly Pupil pupil;

    public LobbyLessonTests() => pupil = new Pupil(game);

    public void Dispose() => game.Dispose();

    /// <summary>Goes where the lesson is given; most are given on the world map.</summary>
    void Visit(string lesson)
    {
        LobbyPageManager.ClearHistory();
        game.Change(_ => { });
        Pupil.Pass(1);
        if (lesson == "TalentTechPoint") LobbyPageManager.instance.Show("Fleet");
        if (lesson == "ShopUseChestBlueprint") LobbyPageManager.instance.Show("Quest");
        if (lesson == "PirateModeTips") KzMsgBoxBattlePirateInfo.ShowSubWindow();
        if (lesson is "UseFuelBox" or "UnitUnlock" or "FleetSkillUnitUnlock2") OpenBriefing();
    }

    static void OpenBriefing() =>
        LobbyPageManager.instance.Show("Chapter1", KzChapterPage.SubLabel_BattleInfo, new BattleEnterInfo { mode = KzGameMode.Mission, id = 20 });

    [Theory]
    [InlineData("Vip", 2, null)]
    [InlineData("TalentTechPoint", 1, null)]
    [InlineData("PirateModeTips", 0, null)]
    [InlineData("UseFuelBox", 1, PlayerItemName.FuelBox)]
    [InlineData("ShopUseChestPart", 4, PlayerItemName.PartChest)]
    [InlineData("ShopUseChestPartEpic", 2, PlayerItemName.EpicPartChestKey)]
    [InlineData("ShopUseChestBlueprint", 2, PlayerItemName.BlueprintChest)]
    public void A_lesson_leads_to_its_end_once(string lesson, int touches, string usedUp)
    {
        game.Change(player => Freshman.Before(lesson, player));
        Visit(lesson);
        Assert.InRange(pupil.FollowToTheEnd(), touches, touches + 1);    // like a player, the pupil tries again when a touch was not taken
        Assert.Subset(game.OnServer(player => player.UserState.Tutorial.ToHashSet()), Freshman.MarksOf(lesson).ToHashSet());
        if (usedUp != null) Assert.Equal(0, KzWorldData.items[usedUp]);

        Visit(lesson);
        Pupil.Pass(3);
        Assert.False(TavoUIGuide.instance.isShown);
        Assert.Empty(game.Server.Complaints());
    }

    [Theory]
    [InlineData("UnitUnlock", 0)]
    [InlineData("FleetSkillUnitUnlock2", 3)]
    public void Closing_the_program_after_any_step_of_an_unlocking_leaves_the_ship_or_its_blueprints(string lesson, int slot)
    {
        var ship = Freshman.ShipOf(lesson);
        for (var (steps, goesOn) = (1, true); goesOn; steps++)
        {
            Assert.True(steps < 10, "The lesson does not end.");
            game.Change(player => Freshman.Before(lesson, player));
            Visit(lesson);
            for (var step = 0; step < steps && goesOn; step++) goesOn = pupil.Follow();
            game.Restart();

            var (level, blueprints) = (KzWorldData.units.Get(ship).level, KzWorldData.units.Get(ship).blueprint);
            Assert.Equal(level == 0 ? 100 : 100 - InfoGenericUnitResearch.Get(ship).unlockCount, blueprints);
            Visit(lesson);
            pupil.FollowToTheEnd();
        }
        Assert.Equal(ship, KzWorldData.fleetInUse.GetUnit(KzWorldData.units, slot).name);
        Assert.Empty(game.Server.Complaints());
    }

    [Fact]
    public void The_opening_story_holds_the_first_battle_back_until_it_is_closed()
    {
        new SceneObject("Boot").Add<KzTutorialBoot>();
        game.Until(() => Pupil.IsThere("MessageBoxStory"), "the story is told");
        Pupil.Pass(3);
        Assert.True(WholeGame.Battle == null);
        game.Until(() =>
        {
            // The lobby goes on behind the story, and may cover it for a moment with its guide or while it waits for the server.
            if (Pupil.IsThere("MessageBoxStory/Skip")) Pupil.Tap("MessageBoxStory/Skip");
            else if (Pupil.IsThere("MessageBoxStory")) Pupil.Tap("MessageBoxStory");    // told to its end, it has no such button any more
            return WholeGame.Battle != null;
        }, "the battle has come");
        Assert.Equal((KzGameMode.Tutorial, 1), (KzBattle.gameMode, KzBattle.missionId));
    }
}
