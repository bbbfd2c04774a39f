using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>All that the server keeps of one player, in the sections in which the game pulls it.</summary>
public sealed class Player
{
    sealed class Section
    {
        public string? Saved;       // the text in the store
        public object? Value;       // the same as an object, once somebody has asked for it
        public bool IsTouched;
    }

    readonly Dictionary<string, Section> sections = [];
    readonly HashSet<Player> touched;

    internal Player(string id, HashSet<Player> touched)
    {
        Id = id;
        this.touched = touched;
    }

    public string Id { get; }

    public Balances Account => Get<Balances>("account");
    public Standing Base => Get<Standing>("playerBase");
    public Supplies Info => Get<Supplies>("playerInfo");
    public TopUp TopUp => Get<TopUp>("topUp");
    public SeenStories UserState => Get<SeenStories>("userState");

    /// <summary>
    /// How far each talent has been learned, by its name. Messages have a digit for each, in the order of the table, and up to its highest
    /// level: what the table has lost rests until it is back, or until talents are learned anew.
    /// </summary>
    public Dictionary<string, int> Talents => Get("talents", ReadDigits);
    public string TalentTech
    {
        get => string.Concat(KzTalentTechDefine.inst.techs.Select(tech =>
            Math.Min(Talents.GetValueOrDefault($"{tech.type}"), tech.maxLevel))).TrimEnd('0');
        set
        {
            Talents.Clear();
            foreach (var (tech, digit) in KzTalentTechDefine.inst.techs.Zip(value))
                if (digit != '0') Talents[$"{tech.type}"] = digit - '0';
        }
    }

    // Older stores have digits, too, in the order of the words.
    Dictionary<string, int> ReadDigits() => sections.TryGetValue("talentTech", out var digits)
        ? WireFormat.Read<string>(digits.Saved!).Select((digit, place) => ($"{(KzTalentTechType)place}", digit - '0')).ToDictionary()
        : [];

    public Dictionary<string, string> MissionPass => Get<Dictionary<string, string>>("missionPass");
    public SimplePass MissionSimplePass => Get<SimplePass>("missionSimplePass");
    public List<MissionCounter> MissionCounters => Get<List<MissionCounter>>("missionCounters");
    public List<DailyQuest> DailyQuests => Get<List<DailyQuest>>("dailyQuests");
    public List<RandomQuest> RandomQuests => Get<List<RandomQuest>>("randomQuests");

    public List<Holding> Items => Get<List<Holding>>("playerItems");
    public List<Holding> Collections => Get<List<Holding>>("playerCollections");
    public List<NamedState> States => Get<List<NamedState>>("playerStates");

    public List<OwnedPart> Parts => Get<List<OwnedPart>>("parts");
    public List<ShipType> ShipTypes => Get<List<ShipType>>("genericUnits");
    public List<CustomShip> CustomUnits => Get<List<CustomShip>>("customUnits");

    public Fleet FleetInUse => Get<Fleet>("fleetInUse");
    public Fleet FleetSimpleInUse => Get<Fleet>("fleetSimpleInUse");
    public List<CruiseFleet> CruiseFleets => Get<List<CruiseFleet>>("cruiseFleets");
    public List<FleetScore> CruiseFleetScores => Get<List<FleetScore>>("cruiseFleetsScore");
    public List<CruiseEnemy> CruiseEnemies => Get<List<CruiseEnemy>>("cruiseEnemies");
    public List<P5v5Fleet> P5v5Fleets => Get<List<P5v5Fleet>>("p5v5Fleets");

    public List<TradeRecord> ShopRecords => Get<List<TradeRecord>>("shopRecords");
    public List<TradeRecord> ForgeRecords => Get<List<TradeRecord>>("forgeRecords");

    /// <summary>A section by its name; a room that keeps something of its own asks here for its own class.</summary>
    public T Get<T>(string name) where T : class, new() => Get(name, () => new T());

    T Get<T>(string name, Func<T> start) where T : class
    {
        var section = Touch(name);
        return (T)(section.Value ??= section.Saved == null ? start() : WireFormat.Read<T>(section.Saved));
    }

    Section Touch(string name)
    {
        if (!sections.TryGetValue(name, out var section)) sections[name] = section = new Section();
        section.IsTouched = true;
        touched.Add(this);
        return section;
    }

    /// <summary>Whether the player has been fitted to the tables and the clock.</summary>
    internal bool IsReady { get; set; }

    internal bool IsNew => !Has("playerBase");
    internal bool Has(string section) => sections.ContainsKey(section);

    internal void Load(string name, string data) => sections[name] = new Section { Saved = data };

    /// <summary>The sections whose content differs from the store's, as they are to be saved.</summary>
    internal IEnumerable<(string Name, string Data)> Changes()
    {
        foreach (var (name, section) in sections)
        {
            if (!section.IsTouched) continue;
            section.IsTouched = false;
            var now = WireFormat.Write(section.Value!);
            if (now == section.Saved) continue;
            section.Saved = now;
            yield return (name, now);
        }
    }
}
