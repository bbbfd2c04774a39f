using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>Results of the battles against the computer.</summary>
static class MissionEvents
{
    internal record Mission(string Mode, string Label, int Id, int Diffcult, int Star = 0, string CruiseMode = "", int FightCount = 0)
    {
        public KzGameMode GameMode => Word<KzGameMode>(Mode);

        public void CheckLabel()
        {
            if (Label != KzUtils.GetMissionStr(GameMode, Diffcult, Id)) throw new Refusal($"{Label} is not {this}.");
        }
    }

    /// <summary>
    /// The most breakthroughs in a day. Those that pay take a strong ship a minute and a half, at the speed of a VIP and with the way to the
    /// next one: this many fill the whole day.
    /// </summary>
    const int mostBreakthroughs = 960;

    // The first mission costs nothing until its lesson is over.
    const int mostLessons = 100;

    record StarText(string Diffcult, string Old, string Value);
    record Level(int LevelPass, int OldLevelPass);

    internal static T Word<T>(string name) where T : struct, Enum =>
        Enum.GetNames<T>().Contains(name) ? Enum.Parse<T>(name) : throw new Refusal($"There is no {typeof(T).Name} {name}.");

    [Event("mission.complete", IsResult = true, Records = Event.Gain + "playerStateValues missionCounterSets " + CruiseRecords.Counters)]
    static void Win(Request request)
    {
        var mission = request.Read<Mission>("mission");
        if (mission.Star is < 1 or > 3) throw new Refusal($"A victory with {mission.Star} stars.");
        var isFirst = mission.GameMode == KzGameMode.Mission && !StarChart.IsPassed(request.Player, mission.Diffcult, mission.Id);
        End(request, mission);
        PaidBattles.Of(request.Player).LastVictory =
            request.IsUnpaid ? null : new() { Label = mission.Label, Spoils = Spoils(request), IsFirst = isFirst };
        QuestCounter.CountVictory(request, mission, 1);
    }

    [Event("mission.fail", IsResult = true, Records = Event.Gain + "playerStateValues " + CruiseRecords.Counters)]
    static void Lose(Request request) => End(request, request.Read<Mission>("mission") with { Star = 0 });

    static void End(Request request, Mission mission)
    {
        mission.CheckLabel();
        if (mission.GameMode != KzGameMode.Cruise) request.MayCount(0, 0);
        if (mission is { GameMode: KzGameMode.Cruise or KzGameMode.SimpleMission, Star: > 1 }) throw new Refusal($"{mission.Mode} has one star.");
        var allowance = mission.GameMode switch
        {
            KzGameMode.Mission => EndMission(request, mission),
            KzGameMode.Pirate => EndPirate(request, mission),
            KzGameMode.Endless => EndStage(request, mission),
            KzGameMode.Tutorial => EndTutorial(request, mission),
            KzGameMode.SimpleMission => EndSimple(request, mission),
            KzGameMode.Cruise => CruiseBattles.End(request, mission),
            _ => throw new Refusal($"{mission.Mode} has no results."),
        };
        request.MayWin(allowance);
        PaidBattles.Remember(request);
    }

    // ---- by mode ----

    static Loot.Levels LevelsOf(Mission mission, int content) =>
        new(ContentLevels.At(content), ConfigBattleDrop.GetMFLevel(mission.GameMode, mission.Diffcult, mission.Id));

    static Allowance EndMission(Request request, Mission mission)
    {
        var player = request.Player;
        request.MayOnlySet("GoodLuckN_Battle_");
        if (!StarChart.IsOpen(player, mission.Diffcult, mission.Id)) throw new Refusal($"{mission.Label} is closed.");
        var isLesson = mission is { Id: 1, Diffcult: 0 } &&
            (!StarChart.IsPassed(player, 0, 1) || !player.UserState.Tutorial.Exists(t => t is "M1T" or "_All"));
        if (!isLesson) PaidBattles.UseTicket(request, ConfigMisc._.BattleFuelCost);
        else if (PaidBattles.Of(player).Ticket > 0) PaidBattles.Of(player).Ticket = 0;
        else FreeBattles.Fight(request, mostLessons);

        var loot = Loot.Of(request, mission, ConfigBattleDrop._, ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Mission, mission.Diffcult, mission.Id),
            LevelsOf(mission, ConfigCLevel.Get_MissionCLevel(mission.Id, mission.Diffcult)));
        if (mission.Star == 0) return loot;
        MissionCounters.Count(request, mission, 1);
        var enemy = KzMissionDefine.missionList.missions[mission.Id];
        if (mission.Diffcult == 0) request.MustBeWithinReach(enemy._levelBackup, enemy._starBackup);
        // The first one can be won by everybody who has come as far as hard mode.
        else if (mission.Id > 1) request.MustBeWithinReach(ConfigCommon._.GenericUnitMaxLevel, enemy.starHard);
        if (request.Find<StarText>("missionPassStar") is { } stars)
        {
            if (!player.MissionPass.TryGetValue(stars.Diffcult, out var old) || !StarChart.IsSame(old, stars.Old))
                throw new Refusal($"The stars of {stars.Diffcult} were {old} here and {stars.Old} in the game.");
        }
        StarChart.Win(player, mission.Diffcult, mission.Id, mission.Star);
        return OwnDrop(mission) is { } drop ? loot.Draw(1, drop) : loot;
    }

    /// <summary>What lies at this mission's planet for some of those who win it.</summary>
    public static Chance? OwnDrop(Mission mission)
    {
        if (InfoMissionDrop.GetReward(mission.Diffcult, mission.Id) is not { } drop) return null;
        var chance = Chance.Of(drop) with { Odds = ConfigBattleDrop._.MissionDropRewardProb / 100 };
        // Whoever wants a ship sweeps its mission again and again: its blueprints are as lucky a find as any others.
        return drop.clazz == RewardClazz.Blueprint ? chance with { Kind = Chance.AnyBlueprint } : chance;
    }

    static Allowance EndPirate(Request request, Mission mission)
    {
        request.MayOnlySet("GoodLuckN_Battle_");
        if (mission.Diffcult is < 0 or > 4) throw new Refusal($"Pirates of difficulty {mission.Diffcult}.");
        PaidBattles.UseTicket(request, ConfigMisc._.BattlePirateFuelCost);
        request.MustHaveLevel(ConfigMisc._.PirateModeOpenLevelCondition, "Pirates");
        return Loot.Of(request, mission, ConfigBattleDrop._, ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Pirate, mission.Diffcult, 1),
            LevelsOf(mission, content: 0), ConfigBattleDrop._.LootMoneyPirateFactor);
    }

    static Allowance EndStage(Request request, Mission mission)
    {
        request.MayOnlySet("GoodLuckN_Battle_", "EndlessBestLevel", "EndlessCurrentLevel");
        var player = request.Player;
        var current = Purse.StateOf(player, "EndlessCurrentLevel").Number;
        var best = Purse.StateOf(player, "EndlessBestLevel").Number;
        PaidBattles.UseTicket(request, ConfigMisc._.BattleEndlessFuelCost);
        request.MustHaveLevel(ConfigMisc._.EndlessModeOpenLevelCondition, "Endless stages");
        if (mission.Id != current) throw new Refusal($"Stage {mission.Id} while {current} is open.");
        var pay = ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Endless, 0, mission.Id);
        var loot = Loot.Of(request, mission, ConfigBattleDrop._, pay, LevelsOf(mission, ConfigCLevel.Get_EndlessCLevel(mission.Id)));
        if (mission.Star == 0)
        {
            var leadsOn = request.NumberAfter("EndlessCurrentLevel") > current || request.NumberAfter("EndlessBestLevel") > best;
            return leadsOn ? throw new Refusal($"Stage {mission.Id} was lost, and leads nowhere.") : loot;
        }

        request.MustBeWithinReach(enemyLevel: mission.Id, enemyStars: 0);
        var points = ConfigBattleDrop._.QuestEndlessWinPoint.GetInt(mission.Id, 0);
        loot.Item(PlayerItemName.EndlessWinPoint, points);
        if (!request.IsUnpaid)
        {
            Ranks.Add(request, RankType.EndlessWinPointWeek, points);
            Ranks.Reach(request, RankType.EndlessBestLevelWeek, mission.Id);
        }
        if (request.NumberAfter("EndlessCurrentLevel") != current + 1 || request.NumberAfter("EndlessBestLevel") > Math.Max(best, mission.Id))
            throw new Refusal($"Stage {mission.Id} does not lead that far.");
        return loot;
    }

    static Allowance EndTutorial(Request request, Mission mission)
    {
        request.MayOnlySet("GoodLuckN_Battle_");
        var paid = PaidBattles.Of(request.Player).Tutorials;
        if (mission.Id < 0 || mission.Id >= KzMissionDefine.tutorialList.missions.Count) throw new Refusal($"There is no tutorial {mission.Id}.");
        if (paid.Contains(mission.Id)) throw Refusal.AlreadyDone;
        paid.Add(mission.Id);
        return Loot.Of(request, mission, ConfigBattleDrop._, ConfigBattleDrop.GetQuestMoneyBase(KzGameMode.Tutorial, 0, mission.Id),
            LevelsOf(mission, content: 0));
    }

    static Allowance EndSimple(Request request, Mission mission)
    {
        request.MayOnlySet("GoodLuckN_Battle_");
        var player = request.Player;
        if (mission.Id < 1 || mission.Id > Math.Min(player.MissionSimplePass.LevelPass + 1, KzMissionSimpleDefine.misssionCount))
            throw new Refusal($"{mission.Label} is closed.");
        FreeBattles.Fight(request, mostBreakthroughs);
        request.MustHaveLevel(ConfigMisc._.ShopBlackMarketOpenLevelCondition, "Breakthroughs");    // both open at once
        if (mission.Star > 0) player.MissionSimplePass.LevelPass = Math.Max(player.MissionSimplePass.LevelPass, mission.Id);
        return Loot.Of(request, mission, ConfigSimpleDrop._, ConfigSimpleDrop.GetQuestMoneyBase(mission.Id), LevelsOf(mission, content: 0));
    }

    // ---- what a victory has brought, for when it is doubled ----

    static bool IsDoubled(Purse.Goods gain) =>
        InfoPlayerItem.Get(gain.Id).name is not (PlayerItemName.EndlessWinPoint or PlayerItemName.CruiseWinPoint);

    static List<PaidBattles.Spoil> Spoils(Request request) =>
    [
        .. (request.Find<Purse.Money[]>("accountAdds") ?? [])
        .Select(g => new PaidBattles.Spoil { Clazz = RewardClazz.Account, Name = Purse.NameOf(g.Type)!, Amount = g.Amount }),
        .. (request.Find<Purse.Goods[]>("playerItemAdds") ?? []).Where(IsDoubled)
        .Select(g => new PaidBattles.Spoil { Clazz = RewardClazz.PlayerItem, Name = InfoPlayerItem.Get(g.Id).name, Amount = g.Amount }),
        .. (request.Find<ShipTypeRecords.Blueprints[]>("blueprintAdds") ?? [])
        .Select(g => new PaidBattles.Spoil
        {
            Clazz = RewardClazz.Blueprint, Name = ShipTypeRecords.Type(request.Player, g.Id).Name, Amount = g.Amount,
        }),
    ];
}
