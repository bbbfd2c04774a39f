namespace Lampwarden.Server;

/// <summary>
/// How lucky a player has been with loot and chests. His game throws the dice, and any single find may be luck; but the more
/// he has drawn, the nearer his finds come to what the tables promise.
/// </summary>
sealed class Luck
{
    public sealed class Account
    {
        /// <summary>What the tables promised, what came, and the square of how far the two may lie apart.</summary>
        public double Promised, Found, Spread;
    }

    // The share of the past that is left after each draw, so that a thousand draws count.
    const double memory = 0.999;
    const int mostOutbreaksInDay = 10;

    /// <summary>The account of each thing that can be found, such as "Part 6" for parts of that quality.</summary>
    public Dictionary<string, Account> Finds = [];

    /// <summary>When luck that had gathered for long broke out in a battle or a chest. In each kind of them it then rests for half a day.</summary>
    public List<Moment> Outbreaks = [];

    public static Luck Of(Player player) => player.Get<Luck>("luck");

    /// <summary>Whether gathered luck has broken out in what the request tells of. Each outbreak is noted.</summary>
    public static bool HasBrokenOut(Request request)
    {
        if (!request.Has("goodLuck") || request.Read<int>("goodLuck") < 1) return false;
        var outbreaks = Of(request.Player).Outbreaks;
        outbreaks.RemoveAll(moment => (request.Now - moment.Time!.Value).Duration() > TimeSpan.FromDays(1));
        outbreaks.Add(request.Now);
        if (outbreaks.Count > mostOutbreaksInDay) request.Doubt(new Refusal($"{outbreaks.Count} outbreaks of luck in a day."));
        return true;
    }

    /// <summary>Notes which quality the game has drawn from a table. The one without odds of its own takes what the others leave.</summary>
    public void NoteDraw(Request request, string what, Framework.TavoXmlProb<int>[] qualities, int drawn)
    {
        var rest = 100 - qualities.Where(each => each.prob > 0).Sum(each => each.prob);
        foreach (var each in qualities)
            Note(request, $"{what} {each.type}", (each.prob < 0 ? rest : each.prob) / 100f, drawn == each.type ? 1 : 0, most: 1);
    }

    /// <param name="promised">What comes on average, rather too much than too little.</param>
    /// <param name="most">The most that comes at once.</param>
    public void Note(Request request, string what, double promised, double found, double most)
    {
        if (!Finds.TryGetValue(what, out var account)) Finds[what] = account = new Account();
        account.Promised = account.Promised * memory + promised;
        account.Found = account.Found * memory + found;
        account.Spread = account.Spread * memory + promised * most;
        // Three and a half standard deviations, and some more for a beginning: hardly anybody is that lucky.
        var limit = account.Promised + 3.5 * Math.Sqrt(account.Spread) + 4 * most;
        if (found > promised && account.Found > limit)
            request.Doubt(new Refusal($"{account.Found:0} of {what} were found where {account.Promised:0} are usual."));
    }
}
