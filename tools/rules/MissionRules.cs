using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>
/// Makes the world map from content/Rules/Missions.xml, where the rules are explained: the missions themselves, what they drop,
/// and the quests for passing each.
/// </summary>
sealed class MissionRules(XmlNode rows, XmlNode units)
{
    const int missions = 240, missionsOnPlanet = 3, planetsInChapter = 20, missionsInChapter = 60, missionsPerHardStar = 10;
    const int unitSlots = 5, thren = 2, cinders = 3;

    // A boss and the full stream of ships together are more than the player's income can answer.
    const string incomeBesideBoss = "0.5";

    readonly XmlNode[] own = [.. rows.ChildrenNamed("Mission")];
    readonly XmlNode rest = rows.Child("Rest")!;
    readonly XmlNode towers = rows.Child("Towers")!;

    public IEnumerable<RuleDocument> Write()
    {
        var map = new XmlNode("KzMissionList");
        var drops = new XmlNode("MissionDropList");
        var quests = new XmlNode("MajorQuestList");
        map.Add(PirateBattle());
        for (var id = 1; id <= missions; id++)
        {
            map.Add(Mission(id));
            WriteDrops(id, drops);
            quests.Add(FirstPass(id));
        }
        yield return new RuleDocument("Data/Define/MissionDefine", map, rows);
        yield return new RuleDocument("Data/Define/MissionDrop", drops, rows);
        yield return new RuleDocument("Data/Define/MajorQuestMission", quests, rows);
    }

    // ---- where a mission lies ----

    static int Planet(int id) => (id - 1) / missionsOnPlanet + 1;
    static int Chapter(int id) => (id - 1) / missionsInChapter + 1;
    static int Place(int id) => (id - 1) % missionsOnPlanet;
    static int Level(int id) => 1 + (int)(57 * Math.Pow((id - 1) / 239.0, 0.62));
    static XmlNode InTurn(IReadOnlyList<XmlNode> nodes, int turn) => nodes[turn % nodes.Count];
    static string InTurn(string[] words, int turn) => words.Length == 0 ? "" : words[turn % words.Length];

    // ---- missions ----

    // An empty mission: it is filled in anew for every battle against pirates.
    static XmlNode PirateBattle()
    {
        var mission = new XmlNode("Mission");
        mission.Set(("id", 0), ("faction", cinders));
        mission.New("BaseInfo", ("unitName", "Human_Base"));
        mission.New("Turret").Text = "Human_TurretNormal";
        mission.New("Skill");
        return mission;
    }

    XmlNode Mission(int id)
    {
        var plan = id <= own.Length ? PlanOf(own[id - 1]) : PlanByRule(id);
        var (faction, prefix) = plan.IsCinders ? (cinders, "Human_") : (thren, "Alien_");
        string[] events = [.. plan.Orders.Events.Select(line => WithFaction(line, prefix))];
        if (plan.Orders.HasTowers)
            events = [InTurn([.. towers.ChildrenNamed("Stand")], Planet(id) + id).Word("event").Replace("{side}", prefix), .. events];

        var mission = RowOf(id).Begets("Mission");
        mission.Set(("id", id), ("faction", faction), ("level", Level(id)), ("Recommend", Level(id)));
        mission.Set(("star", id <= own.Length ? 0 : (int)Strength(id, "stars")), ("starHard", id / missionsPerHardStar));
        WriteQuest(mission.New("Quest"), id, plan.Orders);
        mission.New("AIPreference", ("cheatLevel", plan.Cheat), ("rushLevel", plan.Rush));
        mission.New("Build", ("initPoint", 6), ("pointRecoverSpeed", plan.Income), ("rocoverScaleOnBoss", incomeBesideBoss));

        var guard = rows.ChildrenNamed("Guard").Last(g => g.Whole("from") <= id);
        mission.New("BaseInfo", ("unitName", prefix + guard.Word(plan.IsCinders && guard.Has("cindersBase") ? "cindersBase" : "base")));
        mission.New("Turret").Text = prefix + InTurn(guard.Words(plan.IsCinders && guard.Has("cindersTurrets") ? "cindersTurrets" : "turrets"), id);
        mission.New("Skill").Text = InTurn(guard.Words("skills"), id);
        mission.New("Event").Text = string.Concat(events.Select(e => e + ";"));
        foreach (var ship in Shown(plan.Ships, events, prefix)) mission.New("UnitInfo", ("name", ship));
        return mission;
    }

    XmlNode RowOf(int id) => id <= own.Length ? own[id - 1] : rest;

    readonly record struct Plan(string[] Ships, Orders Orders, string Income, bool IsCinders, int Cheat, int Rush);

    /// <summary>What is asked of the player, what stands in the way, and the share of its income that this leaves the enemy.</summary>
    readonly record struct Orders(string[] Stars, string[] Events, bool HasTowers, float Share);

    // A mission that has a row of its own.
    static Plan PlanOf(XmlNode row)
    {
        var orders = new Orders(Stars(row, "stars"), Lines(row.Word("event")), HasTowers(row), 1);
        return new Plan(Ships(row), orders, row.Word("income"), row.Says("by", "Cinders", "Thren"), -1, 0);
    }

    static bool HasTowers(XmlNode row) => row.IsTrue("towers");

    Plan PlanByRule(int id)
    {
        var chapter = Chapter(id);
        var roster = InTurn([.. rest.ChildrenNamed("Roster")], 7 * id + chapter);
        var computer = rest.Child("Computer")!;
        var ships = Ships(roster);
        var orders = id % 5 == 0 ? Boss(id) : Ordinary(id, ships);
        var cheats = Habit("cheat");
        var income = Strength(id, "income") * roster.Number("share") * orders.Share * (cheats ? computer.Number("share") : 1);
        return new Plan(ships, orders, income.ToString("0.00"), Planet(id) % 5 == 3, cheats ? 1 : -1, Habit("rush") ? 1 : 0);

        bool Habit(string name) => computer.Words(name) is [var from, var turn] && id >= int.Parse(from) && id % 4 == int.Parse(turn);
    }

    // How strong a mission's enemies are. Between two rows that say it, the missions lie on a straight line.
    float Strength(int id, string name)
    {
        var after = rest.ChildrenNamed("Strength").First(row => row.Whole("at") >= id);
        var before = rest.ChildrenNamed("Strength").LastOrDefault(row => row.Whole("at") <= id) ?? after;
        var way = (float)(id - before.Whole("at")) / Math.Max(after.Whole("at") - before.Whole("at"), 1);
        return float.Lerp(before.Number(name), after.Number(name), way);
    }

    static string[] Ships(XmlNode row) =>
        row.Words("ships") is { Length: <= 3 } ships
            ? ships
            : Rows.Wrong<string[]>(row.Place, "\"ships\" are three at most; an event can bring others.", [.. row.Words("ships").Take(3)]);

    static string[] Stars(XmlNode row, string name) =>
        row.Words(name) is { Length: 4 } stars
            ? stars
            : Rows.Wrong<string[]>(row.Place, $"\"{name}\" are two goals, each with its number.", ["TurretLive", "1", "WinInTime", "300"]);

    Orders Boss(int id)
    {
        // Every third boss mission has three at once, so the great ones count without them.
        var comesInThrees = id % 15 == 0;
        var row = rest.Child(comesInThrees ? "Three" : "Great")!;
        var turn = comesInThrees ? id / 15 : id / 5 - id / 15;
        var boss = InTurn([.. row.ChildrenNamed("Boss")], turn);
        var line = row.Word("event").Replace("{boss}", boss.Word("name")).Replace("{waves}", row.Words("waves")[Chapter(id) - 1]);
        return new(Stars(row, "stars"), Lines(line), false, boss.Number("share"));
    }

    Orders Ordinary(int id, string[] ships)
    {
        var place = rest.ChildrenNamed("Place").ElementAt(Place(id));
        var form = InTurn([.. place.ChildrenNamed("Event")], Planet(id));
        var line = form.Word("is");
        // How many of a ship come depends on the chapter and on its price.
        for (var i = 1; i <= 2; i++)
            line = line.Replace($"{{{i}}}", ships[i - 1]).Replace($"{{n{i}}}", Math.Max(1, (3 + Chapter(id)) / Price(ships[i - 1])).ToString());

        var stars = HasTowers(form) ? Stars(towers, "stars") : Stars(place, id > 120 && place.Has("starsFrom121") ? "starsFrom121" : "stars");
        var share = HasTowers(form) ? towers.Number("share") : 1;
        if (Place(id) != 1) return new(stars, Lines(line), HasTowers(form), share);
        var space = Space(id);
        return new(stars, [space.Word("is"), .. Lines(line)], HasTowers(form), share * space.Number("share", 1));
    }

    XmlNode Space(int id)
    {
        var kinds = rest.ChildrenNamed("Space").Where(s => !s.IsTrue("hurtsOneClass") || Chapter(id) > 1).ToArray();
        return InTurn(kinds, Planet(id));
    }

    // A ship that does not exist is named by the content check, which also knows the likely spelling.
    int Price(string ship) => units.ChildrenNamed("Ship").FirstOrDefault(u => u.Word("name") == ship)?.Divisor("price") ?? 1;

    static string[] Lines(string text) => text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    // "MEBoss,Boss1,1,…" is about Alien_Boss1.
    static string WithFaction(string line, string prefix)
    {
        var fields = line.Split(',');
        if (fields.Length > 1 && !float.TryParse(fields[1], out _)) fields[1] = string.Join('/', fields[1].Split('/').Select(name => prefix + name));
        return string.Join(',', fields);
    }

    // Whom the briefing shows: first the roster, then those whom the events bring.
    static IEnumerable<string> Shown(string[] ships, string[] events, string prefix)
    {
        var roster = ships.Select(s => prefix + s).Concat(Enumerable.Repeat("None", 3 - ships.Length)).ToArray();
        var others = events.Select(e => e.Split(',')).Where(f => f.Length > 2).SelectMany(f => f[1].Split('/'))
            .Where(n => n.StartsWith(prefix)).Distinct().Except(roster);
        return [.. roster.Concat(others).Concat(Enumerable.Repeat("None", unitSlots)).Take(unitSlots)];
    }

    // The first star is for winning. Whoever hunts a boss gets two minutes more. Towers take their time limit from the first way to lose.
    void WriteQuest(XmlNode quest, int id, Orders orders)
    {
        var stars = orders.Stars;
        var seconds = orders.Stars.Contains("EnemyBossKill") ? 600 : 480;
        if (orders.HasTowers) quest.Set(("quest1", "EnemyTowerKill"), ("questParam1", towers.Whole("toDestroy")));
        else quest.Set("quest1", "DestroyBase");
        quest.Set(("quest2", stars[0]), ("questParam2", stars[1]), ("quest3", stars[2]), ("questParam3", stars[3]), ("missionMode", "H" + id));
        if (orders.HasTowers) quest.Set(("loseQuest1", "WinInTime"), ("loseQuestParam1", seconds), ("loseQuest2", "DestroyBase"));
        else quest.Set(("loseQuest1", "DestroyBase"), ("loseQuest2", "WinInTime"), ("loseQuestParam2", seconds));
    }

    // ---- what they bring ----

    XmlNode Finds(int id) => rows.ChildrenNamed("Finds").First(f => f.Word("chapter") == Chapter(id).ToString());
    string Find(int id) => Finds(id).Words("planets")[(Planet(id) - 1) % planetsInChapter];

    /// <summary>Ships and commanders are found as blueprints, everything else as it is.</summary>
    XmlNode? Amount(string find) => rows.ChildrenNamed("Amount").FirstOrDefault(a => a.Word("of") == find);

    bool DropsPart(int id) => id <= own.Length && own[id - 1].Says("drop", "part");

    void WriteDrops(int id, XmlNode drops)
    {
        var drop = drops.New("Drop", ("missionId", id));
        var find = Find(id);
        if (DropsPart(id)) drop.New("Reward", ("class", "Part"), ("partMode", "Random"), ("quality", 1));
        else WriteFind(drop, id, Amount(find) is { } rare && !rare.Has("drop") ? rows.Child("Otherwise")!.Word("drop") : find, "drop");

        drops.New("Drop", ("missionId", id), ("diffcult", 1)).New("Reward",
            ("class", "PlayerItem"), ("name", rows.Child("Otherwise")!.Word("drop")), ("amount", rows.Child("Hard")!.Word("amount")));
    }

    void WriteFind(XmlNode parent, int id, string find, string amount)
    {
        var item = Amount(find);
        var reward = Finds(id).Begets("Reward");
        parent.Add(reward);
        reward.Set(("class", item == null ? "Blueprint" : "PlayerItem"), ("name", item == null ? "Human_" + find : find),
            ("amount", (item ?? Amount("Blueprint")!).Word(amount)));
    }

    XmlNode FirstPass(int id)
    {
        var rule = rows.Child("FirstPass")!;
        int Number(string name) => rule.Whole(name);
        var quest = RowOf(id).Begets("Quest");
        quest.Set(("quest", "MissionFirstPass"), ("missionId", id));
        quest.New("Reward", ("class", "Account"), ("name", "Money"), ("amount", Number("money") + id * Number("moneyPerMission")));
        quest.New("Reward", ("class", "PlayerBaseExp"),
            ("amount", Math.Min(Number("mostExp"), Number("exp") + id / rule.Divisor("missionsPerExp"))));

        if (Place(id) == missionsOnPlanet - 1)
        {
            var dropsParts = Enumerable.Range(id - 2, missionsOnPlanet).Any(DropsPart);
            WriteFind(quest, id, Find(id), dropsParts && Amount(Find(id)) == null ? "planetWithParts" : "planet");
        }
        var gifts = rows.ChildrenNamed("Gift").Where(g => g.Word("mission") == id.ToString());
        foreach (var gift in id <= own.Length ? own[id - 1].ChildrenNamed("Gift").Concat(gifts) : gifts)
        {
            var reward = quest.New("Reward");
            foreach (var value in gift.Values)
                if (value.Name != "mission") reward.Set(value.Name, gift.Word(value.Name));
        }
        return quest;
    }
}
