using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>
/// What a request may bring its player. Chests, loot and daily parts are drawn in the game, so for them the server knows
/// only what can come out: "five draws, each a part of quality 1 or up to 600 money".
/// </summary>
sealed class Allowance
{
    /// <summary>A number of draws, each of which brings one of several things.</summary>
    sealed class Draws(int times, Chance[] chances)
    {
        public int Left = times;
        public readonly Chance[] Chances = chances;
    }

    readonly Dictionary<(RewardClazz Clazz, string Name), long> amounts = [];
    readonly List<PossiblePart> parts = [];
    readonly List<Draws> draws = [];
    readonly Dictionary<string, Find> finds = [];
    int topUpPoints;

    /// <summary>How many blueprints of one ship have been drawn, and how many lay where the player knew of them.</summary>
    readonly Dictionary<string, long> blueprints = [];
    readonly Dictionary<string, double> knownBlueprints = [];

    /// <summary>The parts of the special qualities that have been drawn, of all that there are.</summary>
    readonly List<Shipyard.PartEntry> specialParts = [];

    /// <summary>One kind of things that can be drawn: what is usual, what has come, and the most at once.</summary>
    sealed class Find
    {
        public double Promised, Found, Most;
    }

    public Allowance Add(RewardClazz clazz, string name, long amount)
    {
        if (clazz == RewardClazz.TopUpPoint) topUpPoints += (int)amount;
        else amounts[(clazz, name)] = amounts.GetValueOrDefault((clazz, name)) + amount;
        return this;
    }

    public Allowance Add(PossiblePart? part)
    {
        if (part != null) parts.Add(part);
        return this;
    }

    public Allowance Add(AmountChange? gain, int times = 1) =>
        gain == null ? this : Add((RewardClazz)gain.clazz, gain.type, (long)gain.amount * times);
    public Allowance Money(long amount) => Add(RewardClazz.Account, nameof(AccountType.Money), amount);
    public Allowance Item(string name, long amount) => Add(RewardClazz.PlayerItem, name, amount);
    public Allowance Experience(long amount) => Add(RewardClazz.PlayerBaseExp, "", amount);

    /// <summary>Adds a reward as the game makes it from the row of a table.</summary>
    public Allowance Add(InfoReward reward) => reward.clazz switch
    {
        RewardClazz.Part => Add(PossiblePart.Of(reward)),
        RewardClazz.CustomUnit => AddShip(reward.name),
        RewardClazz.PlayerBaseExp => Experience(reward.amount),
        _ => Add(reward.clazz, reward.name, reward.amount),
    };

    public Allowance Add(IEnumerable<InfoReward> rewards)
    {
        foreach (var reward in rewards) Add(reward);
        return this;
    }

    /// <summary>Adds a ship that is sold whole, with all its parts.</summary>
    public Allowance AddShip(string template)
    {
        foreach (var (_, part) in CustomUnitTemplateDefine.CreateParts(template)) parts.Add(PossiblePart.Always(part));
        return this;
    }

    public Allowance Draw(int times, params IEnumerable<Chance> chances) => Draw(times, times, chances);

    /// <param name="usual">How many there are on average, where that is less.</param>
    public Allowance Draw(int times, float usual, params IEnumerable<Chance> chances)
    {
        var draw = new Draws(times, [.. chances]);
        draws.Add(draw);
        var often = Math.Min(usual, times / Math.Max(draw.Chances.Sum(chance => chance.Odds), 0.01f));
        foreach (var chance in draw.Chances)
        {
            var find = FindOf(chance.Kind);
            find.Promised += often * chance.Usual;
            find.Most = Math.Max(find.Most, chance.AtOnce);
            if (chance is { Kind: Chance.AnyBlueprint, Name: not "" })
                knownBlueprints[chance.Name] = knownBlueprints.GetValueOrDefault(chance.Name) + often * chance.Usual;
        }
        return this;
    }

    Find FindOf(string kind) => finds.TryGetValue(kind, out var find) ? find : finds[kind] = new Find { Most = 1 };

    // ---- measuring a request ----

    /// <summary>
    /// Refuses a request that brings more than this allowance. What it brings is taken off, so that the rest can be given, too.
    /// </summary>
    public void Check(Request request)
    {
        foreach (var gain in request.Find<Purse.Money[]>("accountAdds") ?? []) Take(RewardClazz.Account, Purse.NameOf(gain.Type), gain.Amount);
        foreach (var gain in request.Find<Purse.Goods[]>("playerItemAdds") ?? [])
            Take(RewardClazz.PlayerItem, InfoPlayerItem.Get(gain.Id)?.name, gain.Amount);
        foreach (var gain in request.Find<Purse.Goods[]>("playerCollectionAdds") ?? [])
            Take(RewardClazz.PlayerCollection, InfoPlayerCollection.Get(gain.Id)?.name, gain.Amount);
        foreach (var gain in request.Find<ShipTypeRecords.Blueprints[]>("blueprintAdds") ?? [])
            Take(RewardClazz.Blueprint, ShipTypeRecords.Type(request.Player, gain.Id).Name, gain.Amount);
        if (request.Find<GainedExperience.Gain>("playerBaseExpAdd") is { } learnt)
            Take(RewardClazz.PlayerBaseExp, "", GainedExperience.Count(request.Player, learnt));
        foreach (var part in request.Find<Shipyard.PartEntry[]>("partAdds") ?? []) Take(part);
    }

    void Take(RewardClazz clazz, string? name, long amount)
    {
        if (name == null || amount < 1) throw new Refusal($"A gain of {amount} {name}.");
        var certain = amounts.GetValueOrDefault((clazz, name));
        var left = amount - certain;
        amounts[(clazz, name)] = Math.Max(0, -left);
        foreach (var draw in draws)
        {
            if (left <= 0) return;
            var fitting = draw.Chances.Where(c => c.Clazz == clazz && (c.Name == "" || c.Name == name));
            if (fitting.MaxBy(c => c.Most) is not { Most: > 0 } chance) continue;
            var needed = (int)Math.Min((left + chance.Most - 1) / chance.Most, draw.Left);
            draw.Left -= needed;
            var drawn = Math.Min(left, needed * chance.Most);
            FindOf(chance.Kind).Found += drawn;
            if (chance.Kind == Chance.AnyBlueprint) blueprints[name] = blueprints.GetValueOrDefault(name) + drawn;
            left -= needed * chance.Most;
        }
        if (left > 0) throw new Refusal($"{amount} {clazz} {name} are {left} more than can be gained here.");
    }

    void Take(Shipyard.PartEntry part)
    {
        if (parts.FindIndex(p => p.Fits(part)) is >= 0 and var found)
        {
            parts.RemoveAt(found);
            return;
        }
        var draw = draws.Find(d => d.Left > 0 && Array.Exists(d.Chances, c => c.Part?.Fits(part) == true));
        if (draw == null) throw new Refusal($"A part {part.N} of quality {part.Q} cannot be gained here.");
        draw.Left--;
        var chance = Array.Find(draw.Chances, c => c.Part?.Fits(part) == true)!;
        if (chance.Odds == 0) return;    // a present
        FindOf(Chance.KindOfPart(part.Q)).Found++;
        if (part.Q >= PartQuality.Rare5 && chance.Part!.IsAny) specialParts.Add(part);
        foreach (var (others, isBetter) in chance.Part!.CompareRoll(part))
        {
            var find = FindOf($"parts better than {others} others");
            find.Promised += 1.0 / (others + 1);
            if (isBetter) find.Found++;
        }
    }

    /// <summary>Doubts finds that cannot be luck, after all that the player has drawn before.</summary>
    public void CheckLuck(Request request)
    {
        var luck = Luck.Of(request.Player);
        foreach (var (kind, find) in finds) luck.Note(request, kind, find.Promised, find.Found, find.Most);
        foreach (var quality in specialParts.Select(part => part.Q).Distinct())
            luck.NoteNames(request, "part", PartDefine.GetWEAll(quality).Odds,
                [.. specialParts.Where(part => part.Q == quality).Select(part => part.N)]);
    }

    /// <summary>Doubts that the wrecks of battles hold the blueprints of one ship again and again: they hold those of all ships.</summary>
    public void CheckShips(Request request)
    {
        var luck = Luck.Of(request.Player);
        var all = FindOf(Chance.AnyBlueprint);
        var ships = InfoGenericUnitResearch.researchDict.Values;
        if (all.Promised == 0) return;
        var unknown = all.Promised - knownBlueprints.Values.Sum();
        var odds = ships.Sum(ship => ship.prob);
        foreach (var ship in ships)
        {
            var account = $"blueprints of {ship.name}";
            var found = blueprints.GetValueOrDefault(ship.name);
            if (found > 0 || luck.Finds.ContainsKey(account))
                luck.Note(request, account, knownBlueprints.GetValueOrDefault(ship.name) + unknown * ship.prob / odds, found, all.Most);
        }
    }

    // ---- what the body does not bring ----

    /// <summary>Points for VIP levels are never in a body: the game leaves them to the server.</summary>
    public void GivePoints(Player player, DateTime now) => Vip.AddPoints(player, topUpPoints, now);

    /// <summary>Gives all that is certain and that the body has not brought.</summary>
    public void GiveRest(Request request)
    {
        foreach (var ((clazz, name), amount) in amounts)
            if (amount > 0) Purse.Give(request.Player, clazz, name, amount);
        foreach (var part in parts)
            if (part.Exact is { } exact) Shipyard.Give(request.Player, exact);
        GivePoints(request.Player, request.Now);
    }
}

static class Gaining
{
    /// <summary>Refuses a request that brings its player more than the allowance.</summary>
    public static void MayGain(this Request request, Allowance allowance)
    {
        allowance.Check(request);
        allowance.CheckLuck(request);
        allowance.GivePoints(request.Player, request.Now);
    }

    /// <summary>Like MayGain, but for the loot of a battle: too much of it is doubted.</summary>
    public static void MayWin(this Request request, Allowance allowance)
    {
        try { allowance.Check(request); }
        catch (Refusal refusal) { request.Doubt(refusal); }
        allowance.CheckLuck(request);
        allowance.CheckShips(request);
    }
}
