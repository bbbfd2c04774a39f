using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;
using Docks = Lampwarden.Server.Shipyard;

namespace Lampwarden.Tests.Game;

/// <summary>Tables change between versions, and players stay.</summary>
public sealed class UpdateTests : IDisposable
{
    readonly LiveGame game = LiveGame.Begin();

    public void Dispose() => game.Dispose();

    // ---- somebody who has all that tables can take away ----

    void Enrich()
    {
        var magnate = new Magnate();
        game.Change(player =>
        {
            magnate.Become(game.Server.Live, player);
            Mails.Send(game.Server.Live, player.Id, "NewUser",
            [
                new InfoReward { clazz = RewardClazz.PlayerCollection, name = "Salvage", amount = 3 },
                new InfoReward { clazz = RewardClazz.Blueprint, name = "Human_Ranger", amount = 5 },
                new InfoReward { clazz = RewardClazz.Part, name = "WH_S_Oar" },
                new InfoReward { clazz = RewardClazz.PlayerItem, name = "FuelBox", amount = 7 },
            ], 5);
            foreach (var type in player.ShipTypes) Board(type);
            foreach (var ship in player.CustomUnits) Equip(ship, player, game.Server.Live.HullPlans);
            (player.TalentTech, player.Base.TalentTechPoint) = (AllTalents, 100);
            foreach (var state in player.States.Where(IsCounter)) state.Number = 10 + state.Id;
            Purse.StateOf(player, "MajorQuestGrowth").Text = "3,0,0";
            Purse.StateOf(player, "MajorQuestBaseLevel").Text = "60,1,1";
            foreach (var quest in player.DailyQuests) quest.Progress = 1 + quest.Id;
            player.RandomQuests[0] = new RandomQuest { Id = 0, IsValid = true, Template = 3, Amount1 = 500 };
            player.RandomQuests[1] = new RandomQuest
            {
                Id = 1, IsValid = true, Template = 4, Mission = 1, Progress = 1,
                Amount1 = 300, Amount2 = 2, Name2 = "Human_Ranger",
            };
            foreach (var (id, (offer, part)) in partsOfTheDay.Index())
                player.ShopRecords.Add(new TradeRecord { Id = id, Name = offer, Data = $"{game.Server.Live.Calendar.Date},{part}" });
            (player.FleetInUse.Units, player.FleetInUse.Turret) = (["Human_Medic", "Human_Fighter", "Human_Cruiser", "Human_Boss1"], "Human_TurretAOE");
            player.FleetInUse.CustomUnits = [.. player.CustomUnits.Take(3).Select(ship => ship.Id)];
            player.P5v5Fleets[0].CustomUnits = [.. player.CustomUnits.Skip(2).Select(ship => ship.Id), 0, 0, 0];
            player.P5v5Fleets[0].RefreshTime = game.Server.Now;
            player.CruiseFleets.Add(AtSea(1, "Human_Flash", "Human_Carrier"));
            player.CruiseFleets.Add(AtSea(2, "Human_Ranger", "Human_Fortress"));
        });
    }

    CruiseFleet AtSea(int id, string first, string second) => new()
    {
        Id = id, Level = 1, Battles = 30, RefreshTime = game.Server.Now, SailTime = game.Server.Now,
        Units = [first, second, "Human_Cruiser", "Human_SmallTank", "Human_Fighter"],
    };

    static readonly (string Offer, string Part)[] partsOfTheDay =
        [("Cruise.DailyPart", "WH_S_Oar"), ("BlackMarket.Special1", "MS_S_Bellows"), ("BlackMarket.Special4", "WH_S_Oar|2|1|1|0|3|")];

    static string AllTalents => string.Concat(KzTalentTechDefine.inst.techs.Select(tech => tech.maxLevel));

    static bool IsCounter(NamedState state) => state.Name.StartsWith("GoodLuck") || state.Name == "EndlessBestLevel";

    static void Board(ShipType type)
    {
        var names = InfoGenericUnitResearch.Get(type.Name).genericType == GenericType.BaseSkill
            ? InfoDriver.GetSkillAllowList(type.Name)
            : InfoDriver.FindAllowed(SimpleUnitDefine.GetAllowDrivers(type.Name));
        if (names.Count == 0) return;
        (type.SlotLevels, type.Installed) = ([1, 1, 1], [1, 2, 3]);
        type.Drivers = [.. type.Installed.Select(id => new Driver { Id = id, Name = names[(id + type.Id) % names.Count], Quality = 3, Level = 50 })];
    }

    static void Equip(CustomShip ship, Player player, HullPlans plans)
    {
        var hull = Docks.Part(player, ship.RootId).Name;
        foreach (var slot in new[] { "H1", "H2", "L1", "L2", "S1", "AL", "AR", "AB", "N1", "K1" })
            if (player.Parts.Find(part => Docks.ShipWith(player, part.Id) == null && plans.Takes(hull, slot, part.Name)) is { } fitting)
                ship.Slots.Add(new ShipSlot { Name = slot, Part = fitting.Id });
    }

    // ---- what the player does then ----

    /// <summary>The program is started anew, with the tables that are in force now.</summary>
    void Reopen()
    {
        game.Settle();
        GameClient.FreeNetwork();
        game.Server.Restart().Wait();
        game.Line.LeadTo(game.Server.Live.Address);
        KzWorldData.Init();
        GameClient.InitNetwork();
        game.Connect();
        game.LogInAgain();
    }

    (string What, Action Do)[] uses =>
    [
        ("the player signs in", game.ExpectServerToAgree),
        ("a battle begins", () =>
        {
            for (var slice = 0; slice < 4; slice++) Compare(DataAPI.CreateBattleCheckTask);
        }),
        ("the ships are built", () =>
        {
            foreach (var id in KzWorldData.customUnits.unitIdList.ToArray())
            {
                var ship = new SceneObject("ship").Add<CustomUnit>();
                ship.Init(KzWorldData.player, id, false, UnitHideFlag.Normal);
                Assert.False(ship.isError);
                Assert.Equal(KzWorldData.customUnits.Get(id).partIds.Count(), ship.allParts.Count());
                ship.Object.Destroy();
            }
        }),
        ("the settlements pay", () =>
        {
            Assert.True(KzWorldData.settlement.HasMoneyAmount());
            game.DoAndCompare(() => KzWorldData.settlement.CollectMoney(false));
        }),
        ("the talents are forgotten and another is learned", () =>
        {
            game.Do(() => DataAPI.TalentTech_Reset(ConfigPrice._.TalentTechResetCost));
            KzWorldData.talentTech.LevelUpTech(KzTalentTechType.MiddleHpAdd);
            game.DoAndCompare(DataAPI.TalentTech_Push);
            new Kz2PlayerBuilding().ApplyTalents(KzWorldData.talentTech);
        }),
        ("drivers are hired", () =>
        {
            foreach (var type in new[] { "Human_Cruiser", "BaseLaser" })
            {
                var info = InfoDriver.RandomDriver(InfoGenericUnitResearch.Get(type).genericType, type);
                game.DoAndCompare(() => DataAPI.GenericUnits_DriverAddAndInstall(
                    type, 0, new DataDriver { name = info.name, quality = 1, level = 1 }, ConfigDriver._.CreateRandomCost));
            }
        }),
        ("a crew is shown", () =>
        {
            var crew = Resources.Load<Template>("GUI/MessageBox/MessageBoxDriverList").Copy<Kz2DriverListPanel>();
            crew.Init(new Kz2GenericSource(ModelExhibitNode.nodeInvisible, KzWorldData.player, GenericType.Unit, "Human_Cruiser"));
            crew.Object.Destroy();
        }),
        ("ships are named and their points spent", () =>
        {
            foreach (var ship in KzWorldData.customUnits.all.Values)
            {
                ship.nickName = "Old Faithful";
                ship.DP_DirtyName();
                ship.spAdds[0] = ship.spAdds[0] == 2 ? 1 : 2;
                ship.DP_DirtySpAdd();
            }
            game.DoAndCompare(() => DataAPI.CustomUnits_PushSub([.. KzWorldData.customUnits.all.Values]));
        }),
        ("mails are read", () =>
        {
            game.Answered(KzWorldData.mails.DTRL_MailGet());
            if (KzWorldData.mails.HasCanClaim()) game.DoAndCompare(DataAPI.Mail_ClaimAll);
            Assert.All(KzWorldData.mails.list, mail => Assert.True(mail.isDone));
        }),
        ("the fleet at sea meets others", () =>
        {
            var cruise = KzWorldData.cruiseFleets.Get(1);
            Assert.True(cruise.isFull && cruise.isInCruising);
            game.Do(() => DataAPI.CruiseEnemies_PreparePVE(cruise, cruise.cruiseEnemy, KzCruiseMode.Guerrilla,
                new KzCruiseFleetPVEInfo { nameKey = "Raiders", faction = 3, unitItems = [new() { unit = "Human_Fighter", count = 4 }] }));
            game.Do(() => DataAPI.CruiseFleets_BattlePlayStart(cruise, cruise.cruiseEnemy, 0));
            KzGlobalBattleCruise.player0FleetId = 1;
            for (var slice = 0; slice < 4; slice++) Compare(DataAPI.CreateBattleCruiseCheckTask);
            game.DoAndCompare(() => DataAPI.CruiseFleets_BattlePlayReset(cruise));
        }),
        ("others meet that fleet", () =>
        {
            Json seen = null;
            game.Server.Set(DataUser.instance.id, player =>
                seen = Json.Parse(Opponents.Show(game.Server.Live, player.Id, player.CruiseFleets[0]).GetRawText())).Wait();
            Assert.NotNull(KzCruiseEnemyInfo.OfPlayer(seen));
        }),
        ("a minute goes by", () =>
        {
            game.Pass(TimeSpan.FromMinutes(1));
            for (var second = 0; second < 60; second++)
            {
                KzWorldData.TimeRefreshPerSecond();
                LiveGame.Frame();
            }
            KzWorldData.LazyPush();
            game.ExpectServerToAgree();
        }),
    ];

    static void Compare(Action<LoadTaskQueue> create)
    {
        var (queue, isDone) = (new LoadTaskQueue(), false);
        create(queue);
        queue.SetFinish(() => isDone = true, (_, _) => isDone = true);
        LiveGame.Until(() =>
        {
            queue.OnUpdate();
            return isDone;
        }, "the fleet is compared");
        Assert.True(GameClient.isClientSideNoError, GameClient.errorMsg + GameClient.stateDebugMsg);
    }

    // ---- the update: a file, a pattern for what stands there, and what comes in its place ----

    static readonly (string File, string Old, string New)[] edits =
    [
        ("Rules/Research", """(?=<Ship name="Frigate"/>)""", """<Ship name="MiniFighter"/>"""),
        ("Rules/Research", """(<Ship name="Tank"/>)(\s*)(<Ship name="Bomber"/>)""", "$3$2$1"),
        ("Rules/Research", """<Ship name="Ranger"/>|<Turret name="Human_TurretAOE".*?/>""", ""),
        ("Rules/Parts", """<Hull name="MF_Warden".*?/>|<Weapon name="WH_S_Oar"[\s\S]*?</Weapon>""", ""),
        ("Rules/Ships", "MF_Warden", "MF_Lance"),
        ("Rules/Affixes", """<Prefix id="WA".*?/>""", ""),
        ("Rules/Missions", """<Mission ships="Fighter Assassin Shootgun".*?/>""", ""),
        ("Rules/Settlements", @"40 \+ 2", "4 + 1"),
        ("Rules/Settlements", @"3 \* planet", "3 * planet - 1"),
        ("Rules/Shops", "quality=\"6 8 5 9\"", "quality=\"9 8 5 2\""),
        ("Rules/Vip", "points=\"40 90 ", "points=\"400 900 1600 2500 3600 "),
        ("Model/Hull/Citadel", """<Object name="L2".*?/>""", ""),
        ("Model/Hull/Citadel", "(?<=starRequire=\")5", "15"),
        ("Data/Define/Driver", """<Item name="Gunner".*?/>""", ""),
        ("Data/Define/Driver", "name=\"(Welder|Skill)\"", "name=\"Chief$1\""),
        ("Data/Define/TalentTech", "(?=<Tech id=\"0\")", """<Tech id="21" type="Greed" classify="Common" maxLevel="5" value="1"/>"""),
        ("Data/Define/TalentTech", """<Tech id="(2|13)".*?/>""", ""),
        ("Data/Define/TalentTech", """(?<=type="HeavyHpAdd".*?maxLevel=")5""", "2"),
        ("Data/Define/PlayerItem", """(?<="StarDust" id=")12""", "13"),
        ("Data/Define/PlayerItem", """(?<="StarCore" id=")13""", "12"),
        ("Data/Define/PlayerState", """(?<="EndlessBestLevel" id=")16""", "19"),
        ("Data/Define/PlayerCollection", "Salvage", "Scrap"),
        ("Data/Define/DailyQuest", """(?<=<Quest id=")0(.*?quest=")AnyBattleWin""", "0$1MissionBattleWin"),
        ("Data/Define/DailyQuest", """(?<=<Quest id=")5(.*?quest=")ShopPurchase" target="PartChest""", "5$1AnyBattleWin"),
        ("Data/Define/MajorQuestGrowth", """(?<=quest=")GenericUnitLevel" target="5(?=" count="4" paramInt="3")""", "GenericUnitCount"),
        ("Data/Define/MajorQuestGrowth", """(?<=quest=")CustomUnitPartSubTwo.*?(?=" paramInt="4")""", """GenericUnitLevel" target="5" count="4"""),
        ("Data/Define/RandomQuestTemplate", """(?<=templatetId=")3(?=")""", "13"),
        ("Data/Define/NewUserGift", "(?=<Gift level=\"5\">)", """<Gift level="4"><Reward class="PlayerItem" name="FuelBox" amount="30"/></Gift>"""),
        ("Data/Config/Common", """(?<=MaxLevel value=")60""", "50"),
        ("Data/Config/Common", """(?<=<PartMaxStar>[^/]*/>[^/]*/>\s*<Quality value=")10""", "4"),
        ("Data/Config/Driver", """(?<=<InstallSlotCount value=")3""", "2"),
        ("Data/Config/Driver", """<Slot class="PlayerItem" type="DriverSlotKey" amount="3"/>""", ""),
        ("Data/Config/Driver", """(?<=type="1" prob=")30""", "33"),
        ("Data/Config/Driver", """<Quality (value="2(\.\d)?"|type="[34]" prob="-?\d+")/>""", ""),
        ("Data/Config/Cruise", """(?<=maxBattle=")30""", "20"),
        ("Data/Config/P5v5", """(?<=<TonnageLimitBase value=")100""", "60"),
        ("Data/Config/Quest", """(?<=<RandomQuestCount value=")3""", "2"),
    ];

    /// <summary>What the player has that no limit touches, by the names of the tables.</summary>
    Dictionary<string, string> Belongings()
    {
        Dictionary<string, string> own = null;
        game.Server.Set(DataUser.instance.id, player => own = player.States.Where(IsCounter).Select(state => (state.Name, $"{state.Number}"))
            .Concat(player.Items.Select(item => (item.Name, $"{item.Amount}")))
            .Concat(player.ShipTypes.Select(type => (type.Name, $"{type.Blueprints} blueprints")))
            .Concat(player.DailyQuests.Select(quest => (quest.Name, $"{quest.Progress} done"))).ToDictionary()).Wait();
        return own;
    }

    [Fact]
    public void A_rich_player_plays_on_after_an_update_and_after_it_was_taken_back()
    {
        Enrich();
        game.Do(() => KzWorldData.settlement.CollectMoney(false));
        game.Pass(TimeSpan.FromHours(9));
        var before = Belongings();
        using (new EditedContent(edits))
        {
            Reopen();
            Keeps(before);
            Assert.Equal([5, 2, 5], new[] { KzTalentTechType.LightHpAdd, KzTalentTechType.HeavyHpAdd, KzTalentTechType.MiddleHpAdd }
                .Select(KzWorldData.talentTech.GetTech));
            Assert.All(KzWorldData.parts.all.Values, part => Assert.True(part.isValid && part.level <= ConfigCommon._.PartMaxLevel));
            Assert.Equal((true, false), (KzWorldData.cruiseFleets.Get(1).isInCruising, KzWorldData.cruiseFleets.Get(2).isInCruising));
            Assert.All(partsOfTheDay, one => Assert.Equal("", KzWorldData.shopRecords.Get(one.Offer).data));
            UseAll();
            game.Pass(TimeSpan.FromHours(9));
            before = Belongings();
        }
        Reopen();
        Keeps(before);
        UseAll();

        game.Server.Set(DataUser.instance.id, player => player.TalentTech = AllTalents).Wait();
        using (new EditedContent(edits)) Reopen();
        Reopen();
        game.Server.Set(DataUser.instance.id, player =>
        {
            Assert.Equal(AllTalents, player.TalentTech);
            Assert.Equal([1, 1, 1], player.ShipTypes.Find(type => type.Name == "Human_Cruiser").SlotLevels);
            Assert.Equal(ConfigMisc._.BlueprintLimit, player.ShipTypes.Find(type => type.Name == "Human_Ranger").Blueprints);
        }).Wait();
    }

    [Fact]
    public void A_part_with_levels_comes_back_for_what_they_have_cost_when_its_row_is_gone()
    {
        game.Change(player => player.Parts.Add(new OwnedPart { Id = 99, Name = "WL_S_Wick", Quality = 6, Level = 3 }));
        Reopen();
        using var edited = new EditedContent([("Rules/Parts", """(?s)<Weapon name="WL_S_Wick".*?</Weapon>""", "")]);
        Reopen();
        Assert.Equal(["108 Money, 125 StarDust"], GivenBack());
    }

    List<string> GivenBack()
    {
        List<string> mails = null;
        game.Server.Set(DataUser.instance.id, player => mails = game.Server.Live.Store.Rows(
            $"SELECT attachments FROM mails WHERE player = {player.Id} AND kind = 'GivenBack'",
            row => string.Join(", ", WireFormat.Read<Attachment[]>(row.GetString(0)).Select(one => $"{one.A} {one.N}")))).Wait();
        return mails;
    }

    void UseAll()
    {
        foreach (var (what, use) in uses)
        {
            try { use(); }
            catch (Exception error) { Assert.Fail($"{what}: {error}\n{string.Join('\n', game.Server.Complaints())}"); }
        }
    }

    void Keeps(Dictionary<string, string> before)
    {
        var now = Belongings();
        Assert.Empty(before.Where(own => now.TryGetValue(own.Key, out var amount) && amount != own.Value));
    }
}
