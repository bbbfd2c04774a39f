using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Pays the spoils of a victory a second time, with a chest on top.</summary>
static class DoubledRewards
{
    const string lessonPart = ConstTutorial.tutorial1HeavyWeaponName;

    /// <summary>The fixed gift that some missions add to the chest when they are doubled for the first time.</summary>
    static Chance? GiftOf(int mission) => mission switch
    {
        1 => new(RewardClazz.Part, Part: PossiblePart.Special(ConstTutorial.mission1Part, 0)),
        2 => new(RewardClazz.Part, Part: PossiblePart.Drawn(PartQuality.Superior1, ConstTutorial.mission2Part)),
        3 => new(RewardClazz.Blueprint, ConstTutorial.mission3Blueprint, 100),
        5 => new(RewardClazz.Blueprint, ConstTutorial.mission5Blueprint, 100),
        _ => null,
    };

    [Event("mission.doubleReward", Records = Event.Gain + "playerStateValues")]
    static void Double(Request request)
    {
        request.MayOnlySet("GoodLuckN_Chest_DoubleReward");
        var player = request.Player;
        var mission = request.Read<MissionEvents.Mission>("mission");
        var battles = PaidBattles.Of(request.Player);
        mission.CheckLabel();
        var allowance = new Allowance();
        var victory = battles.LastVictory is { } last && last.Label == mission.Label ? last : null;
        // The answer to the first claim was lost, and the game asks again, with another draw from the chest.
        if (victory is { IsDoubled: true } && mission.GameMode != KzGameMode.Tutorial)
            throw new Refusal($"{mission.Label} was doubled before.", RspCode.Doubted);
        if (victory is { IsDoubled: false })
        {
            victory.IsDoubled = true;
            foreach (var spoil in victory.Spoils) allowance.Add(spoil.Clazz, spoil.Name, spoil.Amount);
            allowance.Draw(1, Chest(request, mission, victory.IsFirst).Concat(FirstGift(player, mission)));
        }
        // The lesson about parts cannot go on without this part.
        if (mission is { GameMode: KzGameMode.Tutorial, Id: 1 } && !battles.HasHadLessonPart)
        {
            allowance.Add(PossiblePart.Special(lessonPart, 0));
            battles.HasHadLessonPart = request.Find<Shipyard.PartEntry[]>("partAdds")?.Any(part => part.N == lessonPart) == true;
        }
        request.MayWin(allowance);
    }

    static IEnumerable<Chance> FirstGift(Player player, MissionEvents.Mission mission)
    {
        var battles = PaidBattles.Of(player);
        if (mission.GameMode is not (KzGameMode.Mission or KzGameMode.SimpleMission) || GiftOf(mission.Id) is not { } gift ||
            battles.FirstDoubles.Contains(mission.Id)) return [];
        battles.FirstDoubles.Add(mission.Id);

        // The game draws the present until it sees this mark. It sends the mark itself, but may be closed before it can.
        var marks = player.UserState.Tutorial;
        var mark = TutorialStateName.MissionSpecialRewardPrefix + mission.Id;
        if (!marks.Contains("_All") && !marks.Contains(mark)) marks.Add(mark);
        return [gift with { Odds = 0 }];    // no luck is in it
    }

    static IEnumerable<Chance> Chest(Request request, MissionEvents.Mission mission, bool isFirst)
    {
        var chests = ConfigChest._;
        var shop = ContentLevels.Of(ConfigCLevel._.Shop);
        switch (mission.GameMode)
        {
            case KzGameMode.Endless: return Lucky(chests.Endless, ContentLevels.At(ConfigCLevel.Get_EndlessCLevel(mission.Id)));
            case KzGameMode.Pirate: return Plain(chests.Pirate, shop);
            case KzGameMode.Tutorial: return Lucky(chests.MissionDoubleRewardFirst, shop);
            case KzGameMode.SimpleMission: return Lucky(chests.MissionDoubleRewardFirst, ContentLevels.At(0));
            case KzGameMode.Cruise:
                var enemy = (KzCruiseMode)mission.Diffcult;
                var atSea = ContentLevels.AtSea(enemy, request.Player);
                return enemy switch
                {
                    KzCruiseMode.Guerrilla => Plain(chests.CruiseGuerrilla, atSea),
                    KzCruiseMode.Normal => Lucky(chests.MissionDoubleReward, atSea),
                    KzCruiseMode.Boss => Lucky(chests.Endless, atSea),
                    _ => Plain(chests.MissionDoubleRewardSpecial, atSea),
                };
            default:
                var level = ContentLevels.At(ConfigCLevel.Get_MissionCLevel(mission.Id, mission.Diffcult));
                return isFirst ? Lucky(chests.MissionDoubleRewardFirst, level) : Plain(chests.MissionDoubleReward, level);
        }

        IEnumerable<Chance> Lucky(ConfigChest.Item[] rows, ContentLevels levels) => Chests.Chances(request, rows, levels, LuckOfChests.Victory);
        IEnumerable<Chance> Plain(ConfigChest.Item[] rows, ContentLevels levels) => Chests.Chances(request, rows, levels, luck: null);
    }
}
