using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Campaign;
using static Lampwarden.Tests.Campaign.WholeGame;

namespace Lampwarden.Tests.Game;

public sealed class MissionEventTests : IDisposable
{
    const string Ship = "Alien_Fighter", Four = $"{Ship}/{Ship}/{Ship}/{Ship}";

    readonly WholeGame game = new();

    public void Dispose() => game.Dispose();

    /// <summary>Where the ships appear that a script sends within some seconds. They are taken away again.</summary>
    static List<(int X, int Y)> Arrivals(string script, float seconds = 6)
    {
        List<(int, int)> places = [];
        KzBattle.onUnitCreatedPlayer0 = KzBattle.onUnitCreatedEnemy1 = (unit, _) => places.Add((Maths.Round(unit.position.X), (int)unit.position.Y));
        Begin(script);
        Run(seconds);
        Sink([.. Ships(0), .. Ships(1)]);
        return places;
    }

    [Fact]
    public void Each_formation_has_its_shape()
    {
        (string Kind, string Counts, int Offset, int[] X)[] formations =
        [
            ("", "1", 0, []),
            ("_Curve", "1", 10, [10, 40, 10, -20, 10]),
            ("_Line", "2", 450, [300, 300]),
            ("_Slash", "4", -50, [-50, -30, -10, 10]),
            ("_Phalanx_1", "5", 0, [0, 120, -120, 240, -240]),
            ("_Phalanx_2", "4/1", 5, [-55, 65, -175, 185, 5]),
            ("_Phalanx_3", "2/0/2", 0, [-100, 100, -100, 100]),
            ("_Phalanx_4", "2/1/1/4", 0, [0, 300, 0, 0, 0, 150, -150, 300]),
            ("_Pyramid", "1", 200, [0, 200, -200, 250, 0, -250, 300, 100, -100, -300]),
            ("_Pyramid_Hollow", "1", 0, [0, 200, -200, 250, -250, 300, -300]),
            ("_Pyramid_Reverse", "1", 0, [300, 100, -100, -300, 250, 0, -250, 200, -200, 0]),
            ("_Pyramid_ReverseHollow", "1", 0, [300, -300, 250, -250, 200, -200, 0]),
        ];
        game.Drill();
        foreach (var (kind, counts, offset, xs) in formations)
        {
            var places = Arrivals($"MEWaves{kind},{Four},{counts},{offset},1,30,0,1,no,F");
            Assert.True(xs.SequenceEqual(places.Select(place => place.X)), $"{kind}: {string.Join(' ', places)}");
        }
        Assert.Equal([-2000, -2300, -2000], Arrivals("MEWaves_Player0,Human_Fighter/Human_Flash,2/1,0,1,30,0,1,no,F").Select(place => place.Y));
        Assert.Equal([(-700, 1500)], Arrivals($"MEWaves_Tutorial_Unit,1, {Ship} ,0,-700,1500,2,0"));
        Assert.Equal([(50, -300)], Arrivals("MEWaves_Tutorial_PrefabUnit,0,Human_S0308,1,50,-300,0,3"));

        // All lanes, twice, and then no more.
        Assert.Equal([-800, -800, 0, 0, 800, 800], Arrivals($"MEWaves_Line,{Ship},1,0,yes,2,1,2,yes,F", 9).Select(place => place.X).Order());
        game.ExpectNoComplaint();
    }

    [Fact]
    public void A_line_that_fails_is_left_out_and_only_bosses_that_will_come_are_counted()
    {
        const string far = "30,999";
        game.Drill($"""
            # MEBoss,Alien_Boss1,1,0,1,{far},3,yes,F;; MEBoss,Alien_Boss1a,3,0,yes,{far},2,yes,F; MEBossMini,Alien_Boss1a,3,0,no,{far},-1,yes,F;
            MEBoss,Alien_Boss1a,5,0,1,{far},1,yes,F; ME; MissionEvent; MEWaves_Line,{Ship},3,no,0,{far},1,no,R; MEBoss,Alien_Boss1,1,0,1,{far},1,yes;
            Lua_Nobody; Lua_MEPrefabUnit,Human_S0308_Boss,2,0,1,{far},2,yes,F
            """);
        Assert.Equal(["MEBoss", "MEBossMini", "MEBoss", "MELua", "MELua"], Battle.missionEvents.Select(made => made.GetType().Name));
        Assert.Equal(18 + 4, KzBattle.statistics.enemy1BossTotalCount);
        Assert.Equal(4, game.Log.Lines.Count(line => line.Contains("MissionEvent.OnStart Exception: ")));
    }

    sealed class Faulty : MissionEvent
    {
        public override void OnUpdate() => throw new InvalidOperationException();
        public override void OnGameStop() => throw new InvalidOperationException();
        public override bool QuestCompleteTest(MissionQuestType questType, int param) => throw new InvalidOperationException();
    }

    [Fact]
    public void An_event_that_fails_holds_up_neither_the_others_nor_the_end_of_the_battle()
    {
        game.Drill(quest: new() { questParam1 = 1, quest2 = MissionQuestType.MerchantDead, quest3 = MissionQuestType.MerchantNoPass });
        Battle.missionEvents.Add(new Faulty());
        Begin("MEDestroy");
        Run(0.5f);
        Assert.Contains("0/1", Battle.questInfo);
        Sink(Post(1, 0, 0));
        Assert.Equal((0, 1), (KzBattle.winner, Battle.starCount));
        game.Return();
        Assert.Equal(["OnGameStop", "OnUpdate", "QuestCompleteTest"],
            game.Log.Lines.Select(line => line.Split(" of Faulty failed, call skipped")).Select(line => line[0].Split(' ', ']')[^1]).Order());
    }

    [Fact]
    public void Bosses_wait_for_those_before_them_guard_the_turrets_and_leave_loot()
    {
        var quest = new KzMissionList.Quest { quest2 = MissionQuestType.EnemyBossKill };
        game.Drill("MEBoss,Alien_Boss1a,3,0,1,1,21,2,yes,F", quest, mission => mission.turret = "Alien_TurretNormal");
        var turret = KzBattle.GetBaseTurret(1, 0);
        Run(19);
        Assert.True(turret.invincible);
        Run(1.5f);
        Assert.False(turret.invincible);
        Run(5);
        Assert.Equal((3, true), (Ships(1).Count, turret.invincible));

        Sink(Ships(1));
        Assert.Contains("3/6", Battle.questInfo);
        Assert.False(Battle._QuestCompleteTest(MissionQuestType.EnemyBossKill, 0));
        Run(1);
        Sink(Ships(1));
        Run(6);
        Assert.Equal((0, false, false), (Ships(1).Count, turret.invincible, KzAudioPlayer.instance.bossSource.IsPlaying));
        Assert.True(Battle._QuestCompleteTest(MissionQuestType.EnemyBossKill, 0));
        Assert.InRange(KzBattle.loot.bossDropCount, 1, 4);
        Assert.NotEmpty(KzBattle.miscNode.Children);

        Assert.Equal([0, -800, 800], Arrivals("MEBossSpecial,Alien_Boss_Cruiser/Alien_MedicToBoss,1,0,1,30,0,1,yes,F").Select(place => place.X));
        Assert.Equal(6 + 3, KzBattle.statistics.enemy1BossDead);    // a boss's medics count as bosses
        Assert.Equal([-150, 150, -300, 300], Arrivals("MEBossMini,Alien_Boss1a,4,0,1,30,0,1,no,F").Select(place => place.X));
        Assert.Equal([(800, 2025)], Arrivals("Lua_MEPrefabUnit,Human_S0308_Boss,1,0,2,10,1,1,yes,F"));
        Battle.GameWin();
        game.Return();
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Merchants_decide_the_battle_and_leave_the_lanes_when_they_have_arrived()
    {
        game.Drill("MEMyMerchant,-300,999,0,1,Human_Merchant", new() { questParam1 = 4, loseQuestParam1 = 2 });
        Run(18);
        Assert.Equal(3, KzBattle.chlUnits[0][1].Count);
        Run(30);
        Assert.Empty(Ships(0));
        Assert.Empty(KzBattle.otherUnits[0]);
        Assert.Equal(3 * (KzBattle.loot.questMoneyBase / 2), KzBattle.loot.lootDict[KzBattleLoot.money].count);
        Assert.Contains("3/4", Battle.questInfo);
        Assert.True(Battle._QuestCompleteTest(MissionQuestType.MerchantDead, 1));
        game.Quit();

        game.Drill("MEMerchant,300,5,0,-1,Alien_Merchant", new() { questParam1 = 6, loseQuestParam1 = 3 });
        Run(6);
        Sink(Ships(1));
        Assert.Equal(0, KzBattle.winner);
        Assert.True(Battle._QuestCompleteTest(MissionQuestType.MerchantNoPass, 1));
        game.Return();

        game.Drill("MEMerchant,300,999,0,1,Alien_Merchant", new() { questParam1 = 6, loseQuestParam1 = 3 });
        Run(60);
        Assert.Equal(1, KzBattle.winner);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Towers_and_counts_decide_the_battle()
    {
        const string places = "-401/400/401,500/500/500";
        var quest = new KzMissionList.Quest { questParam1 = 2, loseQuestParam1 = 200 };
        game.Drill($"METower,3,Alien_TowerNormal/Alien_TowerNormal/Alien_TowerNormal,{places}", quest);
        Assert.Equal([2, 2, 2], KzBattle.chlUnits[1].Select(lane => lane.Count));
        Assert.Equal(200, KzBattle.gameTime);
        Sink(Ships(1).Where(unit => unit.unitName == "Alien_TowerBase").Take(2));
        Assert.Equal(0, KzBattle.winner);
        game.Return();

        (string Script, int Goal, Action Deed, int Winner)[] battles =
        [
            ($"MEMyTower,1,Human_TowerNormal,{places}", 3, () => Run(4), 0),
            ($"MEMyTower,1,Human_TowerNormal,{places}", 99, () => Sink(Ships(0)), 1),
            ("MEDestroy", 2, () => Sink(Post(1, 0, 0), Post(1, 1, 0)), 0),
            ("MERick", 3, () => Run(4), 0),
            ("MERick", 99, () => Sink(Post(0, 0, 0)), 1),
            ("MELeave", 5, () => Run(6), 0),
        ];
        foreach (var (script, goal, deed, winner) in battles)
        {
            game.Drill(script, new() { questParam1 = goal, loseQuestParam1 = 1 });
            Run(1);
            Assert.Equal(KzBattle.noWinner, KzBattle.winner);
            deed();
            Assert.True(winner == KzBattle.winner, script);
            if (script == "MELeave") Assert.Equal(25, Battle.player0Building.point);
            game.Return();
        }
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Hard_mode_gives_its_stars_to_all_but_the_towers()
    {
        game.PrepareDrill("METower,1,Alien_TowerNormal,0,500", new() { questParam1 = 1, loseQuestParam1 = 200 }, drill => drill.starHard = 9);
        game.EnterHard(WholeGame.DrillMission);
        Assert.All(Ships(1), post => Assert.Equal(0, post.star));
        Assert.Equal(9, Battle.mission.baseInfo.star);
        game.ExpectNoComplaint();
    }

    [Fact]
    public void Every_star_of_the_campaign_can_be_won()
    {
        List<string> impossible = [];
        game.Drill(change: drill => drill.turret = "Alien_TurretNormal");
        Sink(Enumerable.Range(0, 3).Select(lane => KzBattle.GetBaseTurret(1, lane)));
        foreach (var mission in KzMissionDefine.missionList.missions.Where(mission => mission.id is not (0 or DrillMission)))
        {
            // A flawless battle: no time has passed, nothing of the player's is scratched, and every boss and turret of the enemy is down.
            var counts = KzBattle.statistics;
            KzBattle.gameTimer = 0;
            Battle.missionEvents.Clear();
            for (var reading = Battle.missionEvents.Read(mission); reading.MoveNext();) { }
            counts.enemy1BossTotalCount = Battle.missionEvents.Sum(made => made.GetBossCount());
            var medics = Battle.missionEvents.OfType<MEBossSpecial>().Sum(waves => 2 * waves.GetBossCount());
            counts.enemy1BossDead = counts.enemy1BossTotalCount + medics;

            var quest = mission.quest;
            foreach (var (goal, param) in new[] { (quest.quest2, quest.questParam2), (quest.quest3, quest.questParam3) })
                if (!Battle._QuestCompleteTest(goal, param)) impossible.Add($"{mission.id}: {goal} {param}");
        }
        Assert.True(impossible.Count == 0, string.Join('\n', impossible));
    }

    [Fact]
    public void The_environment_touches_those_whom_it_is_about()
    {
        // Which of a light, a middle and a heavy ship in the left lane are touched.
        (string Kind, string Touched)[] conditions =
        [
            ("Distortion", "LMH"), ("Dust", "LMH"), ("Ele", "M"), ("Gamma", "H"), ("Magnetic", "LMH"), ("Neutron", "LMH"), ("Omega", "LMH"),
            ("Proton", "H"), ("Ray", "LMH"), ("Star", "LMH"), ("Wind0", "L"), ("Wind1", "M"), ("Wind2", "H"), ("X", "M"),
        ];
        game.Drill();
        foreach (var (kind, touched) in conditions)
        {
            KzBattle.onUnitCreatedPlayer0 = KzBattle.onUnitCreatedEnemy1 = null;
            var earlier = Post(0, 0, -1500);
            Begin("MEEn" + kind);
            Unit[] ships = [Post(0, 0, -900, "Human_Fighter"), Post(0, 0, -600), Post(0, 0, -300, "Human_Shootgun")];
            Assert.Equal((kind, touched), (kind, string.Concat(ships.Where(IsTouched).Select(ship => ship.defenceType.ToString()[0]))));
            Assert.False(IsTouched(earlier), kind);
            Sink(Ships(0));
        }

        KzBattle.onUnitCreatedPlayer0 = KzBattle.onUnitCreatedEnemy1 = null;
        var (friend, foe) = (Post(0, 0, -900), Post(1, 2, 900));
        Begin("MEEnPulse,1,1,2");
        Run(2.2f);
        Assert.Equal((friend.hp - friend.hp / 100 * 50, foe.hp - foe.hp / 4 * 2), (friend.curHp, foe.curHp));
        Begin("MEEnSuperStar,30,0,1");
        Run(0.2f);
        Assert.False(friend.isAlive || foe.isAlive);
        game.ExpectNoComplaint();

        static bool IsTouched(Unit ship) => ship.curHp < ship.hp || ship.buffList.buffs.Any(buff => buff.buffTypeName.StartsWith("Event"));
    }
}
