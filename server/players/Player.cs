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
    public string TalentTech { get => Get("talentTech", () => ""); set => Set("talentTech", value); }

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

    void Set(string name, object value) => Touch(name).Value = value;

    Section Touch(string name)
    {
        if (!sections.TryGetValue(name, out var section)) sections[name] = section = new Section();
        section.IsTouched = true;
        touched.Add(this);
        return section;
    }

    internal bool IsNew => !sections.ContainsKey("playerBase");

    internal void Load(string name, string data) => sections[name] = new Section { Saved = data };

    /// <summary>The sections whose content is another than in the store, as they are to be saved.</summary>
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
