namespace Lampwarden.Tools;

/// <summary>What cannot be made as a recipe says: a line for each mistake, with its file and line.</summary>
sealed class RecipeError(string message) : Exception(message)
{
    public RecipeError(string place, string what) : this($"{place}  {what}") { }
}

/// <summary>Goes on after a line that is wrong, so that its author learns of all slips at once.</summary>
sealed class Slips
{
    readonly List<string> found = [];

    public bool Any => found.Count > 0;

    public void Try(Step line, Action work)
    {
        try { work(); }
        catch (RecipeError slip) { found.Add(slip.Message); }
        catch (Exception error) { found.Add(line.Error($"\"{line.Word}\" cannot be read as it stands: {error.Message}").Message); }
    }

    public void Try(Action work)
    {
        try { work(); }
        catch (RecipeError slip) { found.Add(slip.Message); }
    }

    public void Tell()
    {
        if (Any) throw new RecipeError(string.Join('\n', found.SelectMany(slip => slip.Split('\n')).Distinct()));
    }
}
