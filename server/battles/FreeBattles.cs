namespace Lampwarden.Server;

/// <summary>Battles that cost nothing but the time that they take. A modified game could say that it fights them without end.</summary>
sealed class FreeBattles
{
    public string Day = "";
    public int Count;

    /// <param name="most">The number up to which they pay in a day.</param>
    public static void Fight(Request request, int most)
    {
        var battles = request.Player.Get<FreeBattles>("freeBattles");
        var today = request.Server.Calendar.Date;
        if (PaidBattles.HasComeBefore(request)) throw PaidBattles.NoSuchBattle(request);
        if (battles.Day != today) (battles.Day, battles.Count) = (today, 0);
        if (++battles.Count > most) request.Doubt(new Refusal($"The {battles.Count}th battle of the day that cost nothing."));
    }
}
