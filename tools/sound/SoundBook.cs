namespace Lampwarden.Tools;

/// <summary>
/// All sound recipes of a folder: "sound" with its layers, "instrument" the same for notes, "music" with its score, and
/// single "tune" lines that pieces share.
/// </summary>
sealed class SoundBook
{
    readonly Dictionary<string, Recipe> recipes = [];

    /// <param name="slips">Collects the mistakes in recipes, for callers who want to know what else is wrong; without it they are thrown.</param>
    public SoundBook(string folder, Slips? slips = null)
    {
        var found = slips ?? new Slips();
        foreach (var file in Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal)) Read(file, found);
        if (slips == null) found.Tell();
    }

    public IEnumerable<Recipe> Sounds => recipes.Values.Where(recipe => recipe.Kind == "sound");
    public IEnumerable<Recipe> Pieces => recipes.Values.Where(recipe => recipe.Kind == "music");

    public Instrument Instrument(string name, string place) => Layers(Find("instrument", name, place));

    public Instrument Layers(Recipe recipe) =>
        recipe.Lines.Count > 1 ? new([.. recipe.Steps], this) : throw recipe.Heading.Error($"\"{recipe.Name}\" has no layers.");

    public Step? Tune(string name) => recipes.GetValueOrDefault("tune " + name)?.Heading;

    Recipe Find(string kind, string name, string place) => recipes.GetValueOrDefault($"{kind} {name}")
        ?? throw new RecipeError(place, $"there is no {kind} \"{name}\".");

    void Read(string file, Slips slips)
    {
        List<(string, string)>? lines = null;
        foreach (var (text, place) in RecipeBook.LinesOf(file))
        {
            var step = new Step(text, place);
            slips.Try(step, () => Read(step, text, place));
        }

        void Read(Step step, string text, string place)
        {
            if (step.Word is "sound" or "instrument" or "music" or "tune")
            {
                lines = [];
                var name = step.Items.FirstOrDefault() ?? throw step.Error($"this {step.Word} has no name.");
                if (!recipes.TryAdd($"{step.Word} {name}", new Recipe(step.Word, name, lines)))
                    throw step.Error($"there is a {step.Word} \"{name}\" already.");
            }
            else if (lines == null) throw step.Error($"\"{step.Word}\" begins no recipe.");
            lines!.Add((text, place));
        }
    }

    /// <summary>Changes whenever the recipe would sound different: with its lines and those of every recipe that it names.</summary>
    public string Digest(Recipe recipe)
    {
        var seen = new HashSet<Recipe>();
        Collect(recipe, seen);
        return RecipeBook.Hash(string.Join('\n', seen.SelectMany(one => one.Lines).Select(line => line.Text)));
    }

    void Collect(Recipe recipe, HashSet<Recipe> seen)
    {
        if (!seen.Add(recipe)) return;
        foreach (var word in recipe.Lines.SelectMany(line => line.Text.Split(' ', '=')).Distinct())
            foreach (var kind in new[] { "instrument", "tune" })
                if (recipes.TryGetValue($"{kind} {word}", out var named)) Collect(named, seen);
    }
}
