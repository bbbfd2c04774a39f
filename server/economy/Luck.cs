namespace Lampwarden.Server;

/// <summary>
/// How lucky a player has been with loot and chests. The game throws the dice, and any single find may be luck; but the more
/// draws there have been, the nearer the finds come to what the tables promise.
/// </summary>
sealed class Luck
{
    public sealed class Account
    {
        /// <summary>What the tables promised, what came, and the square of how far the two may lie apart.</summary>
        public double Promised, Found, Spread;
    }

    // The share of the past that is left after each draw, so that ten thousand draws count.
    const double memory = 0.9999;

    /// <summary>The account of each thing that can be found, such as "Part 6" for parts of that quality.</summary>
    public Dictionary<string, Account> Finds = [];

    /// <summary>The same of one day. Whoever has played for long could be far too lucky on a single day, and still have an honest past.</summary>
    public Dictionary<string, Account> FindsOfDay = [];
    public string Day = "";

    public static Luck Of(Player player) => player.Get<Luck>("luck");

    /// <summary>Notes which quality the game has drawn from a table.</summary>
    public void NoteDraw(Request request, string what, Framework.TavoXmlProb<int>[] qualities, int drawn)
    {
        foreach (var (quality, share) in Shares(qualities)) Note(request, $"{what} {quality}", share, drawn == quality ? 1 : 0, most: 1);
    }

    /// <summary>
    /// In how many of all draws each quality comes. One below 0, or of 100, takes what the others leave of a hundred. Where there is none,
    /// or where they leave nothing, the odds are weights.
    /// </summary>
    public static IEnumerable<(int Quality, float Share)> Shares(Framework.TavoXmlProb<int>[] qualities)
    {
        var own = qualities.Where(each => !TakesRest(each)).Sum(each => each.prob);
        var all = Array.Exists(qualities, TakesRest) ? Math.Max(100, own) : own;
        return qualities.Select(each => (each.type, (TakesRest(each) ? all - own : each.prob) / all));

        static bool TakesRest(Framework.TavoXmlProb<int> quality) => quality.prob is < 0 or >= 100;
    }

    /// <summary>Notes which of all names the game has drawn, so that it is not always the one that its player wants.</summary>
    /// <param name="odds">In how many of all draws each comes.</param>
    public void NoteNames(Request request, string what, IEnumerable<(string Name, float Odds)> odds, string[] drawn)
    {
        foreach (var (name, share) in odds) Note(request, $"{what} {name}", drawn.Length * share, drawn.Count(one => one == name), most: 1);
    }

    /// <param name="promised">What comes on average, rather too much than too little.</param>
    /// <param name="most">The most that comes at once.</param>
    public void Note(Request request, string what, double promised, double found, double most)
    {
        var today = request.Server.Calendar.Date;
        if (Day != today) (Day, FindsOfDay) = (today, []);
        foreach (var finds in new[] { Finds, FindsOfDay })
        {
            if (!finds.TryGetValue(what, out var account)) finds[what] = account = new Account();
            account.Promised = account.Promised * memory + promised;
            account.Found = account.Found * memory + found;
            account.Spread = account.Spread * memory + promised * most;
            // Seven standard deviations, and some more for a beginning: a hundred thousand players would wait for that for a hundred years.
            var limit = account.Promised + 7 * Math.Sqrt(account.Spread) + 5 * most;
            if (found <= promised || account.Found <= limit) continue;
            request.Doubt(new Refusal($"{account.Found:0} of {what} were found where {account.Promised:0} are usual."));
            account.Found -= found;    // or all that comes later would be doubted, too
        }
    }
}
