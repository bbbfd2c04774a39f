using static Lampwarden.Game.TutorialStateName;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Campaign;

namespace Lampwarden.Tests.Players;

/// <summary>A player of the first evenings who has had every lesson but one, and has just come to where that is given.</summary>
public static class Freshman
{
    static readonly string[] allMarks = [.. typeof(TutorialStateName).GetFields().Select(field => (string)field.GetValue(null))];

    /// <param name="lesson">A stage of the guide. Missions that are won already stay won.</param>
    public static void Before(string lesson, Player player)
    {
        var mission = lesson == "Chapter1Enter" ? 1 : 20;
        player.UserState.Tutorial.Add("_All");    // or they would be schooled once more
        ExpectedPlayer.Become(player, mission);
        Purse.StateOf(player, "MajorQuestMission").Text = $"0,{mission},0,0";
        Purse.StateOf(player, "MajorQuestBaseLevel").Text = $"{Math.Max(2, player.Base.Level)},0,0";    // nobody has to reach level 1
        Purse.StateOf(player, "MajorQuestGrowth").Text = lesson == "GrowthQuestClaimTips" ? "1,0,0" : "2,0,0";
        player.UserState.Tutorial.Clear();
        player.UserState.Tutorial.AddRange(allMarks.Except(MarksOf(lesson)));

        switch (lesson)
        {
            case "GrowthQuestClaimTips":
                player.CustomUnits.ForEach(ship => ship.Slots.RemoveAll(slot => slot.Name == "H1"));    // fitting a heavy gun is the task
                break;
            case "UseFuelBox":
                player.Info.Fuel = 12;
                Give(PlayerItemName.FuelBox, 30);
                break;
            case "ShopUseChestPart" or "ShopUseChestPartEpic" or "ShopUseChestBlueprint":
                Give(PlayerItemName.PartChest, 1);
                Give(PlayerItemName.EpicPartChestKey, 1);
                Give(PlayerItemName.BlueprintChest, 1);
                break;
            case "BattleInfoFirstFleetEditor":
                player.FleetInUse.CustomUnits = [0, 0, 0];
                break;
            case "UnitUnlock" or "FleetSkillUnitUnlock2":
                player.FleetInUse.Units = ["Human_Fighter", "Human_Cruiser", "Human_SmallTank", "Human_Flash"];
                var ship = player.ShipTypes.Find(type => type.Name == ShipOf(lesson));
                (ship.Level, ship.Blueprints) = (0, 100);
                Purse.Give(player, RewardClazz.Account, nameof(AccountType.Money), 5000);
                break;
        }

        void Give(string item, int amount) => Purse.Give(player, RewardClazz.PlayerItem, item, amount);
    }

    /// <summary>What is unlocked in that lesson.</summary>
    public static string ShipOf(string lesson) => lesson == "UnitUnlock" ? "Human_Frigate" : "Human_Boss1";

    /// <summary>The server's marks for that lesson, and for those that follow at once.</summary>
    public static string[] MarksOf(string lesson) => lesson switch
    {
        "Vip" => [TutorialStateName.Vip],
        "TalentTechPoint" => [TalentTechPoint],
        "UseFuelBox" => [UseFulBox],
        "PirateModeTips" => [PirateModeTips],
        "ShopUseChestPart" => [UseChestPart, UseChestPartEpic, UseChestBlueprint],
        "ShopUseChestPartEpic" => [UseChestPartEpic],
        "ShopUseChestBlueprint" => [UseChestBlueprint],
        "BattleInfoSecond" or "BattleInfoFirstFleetEditor" => [Tutorial2],
        "UnitUnlock" => [FirstUnitUnlock, TutorialMainFinish],
        "FleetSkillUnitUnlock2" => [SkillPointUnitUnlock, TutorialMainFinish],
        _ => [],
    };
}
