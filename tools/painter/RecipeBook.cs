using System.Security.Cryptography;
using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Tools;

/// <summary>What is painted: a heading ("ship Human_Fighter human …") and the lines below it.</summary>
sealed class Recipe(string kind, string name, IReadOnlyList<(string Text, string Place)> lines)
{
    public string Kind => kind;
    public string Name => name;
    public IReadOnlyList<(string Text, string Place)> Lines => lines;

    /// <summary>How much there is to paint, roughly: the large ones begin first, so that no core waits for them at the end.</summary>
    public float Size
    {
        get
        {
            var heading = Heading;
            if (heading.Has("r")) return 6 * heading.Number("r", 0) * heading.Number("r", 0);
            if (heading.Has("wid")) return heading.Number("wid", 0) * heading.Number("len", 0);
            return heading.Items.Length > 2 && float.TryParse(heading.Items[1], out var width) && float.TryParse(heading.Items[2], out var height)
                ? width * height
                : 1;
        }
    }

    /// <summary>Read anew for every picture, since steps remember what was asked of them.</summary>
    public Step Heading => new(lines[0].Text, lines[0].Place);
    public IEnumerable<Step> Steps => lines.Skip(1).Select(line => new Step(line.Text, line.Place));
}

/// <summary>One picture to be made of a recipe, with the wishes of its "make" line: how large, in whose colours.</summary>
sealed record Order(string Path, Recipe Recipe, string Page, Step Wishes, int Frame = 0, int Frames = 1)
{
    /// <summary>How far a flip-book has run, 0 to 1.</summary>
    public float Time => (Frame + 0.5f) / Frames;

    public override string ToString() => Path;
}

/// <summary>
/// All recipe files of a folder. Besides recipes a file has "page NAME", which says what the pictures from there on
/// share their texture with, and "make PATH of=RECIPE", one picture or, with "*" in both, one for each recipe of such
/// a name; "make PATH like=PATH" makes other pictures once more. The first line that makes a path counts. A recipe that is
/// itself named like a path makes its own picture. An "alone" one has the whole texture, to be repeated or stretched.
/// </summary>
sealed class RecipeBook
{
    readonly Dictionary<string, Recipe> recipes = [];
    readonly Dictionary<string, string> digests = [];
    readonly List<Order> orders = [];
    readonly HashSet<string> paths = [];

    /// <param name="slips">Collects the mistakes in recipes, for callers who want to know what else is wrong; without it they are thrown.</param>
    public RecipeBook(string folder, Slips? slips = null)
    {
        var found = slips ?? new Slips();
        var wishes = new List<(Step Step, string Page)>();
        foreach (var file in Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            Read(file, wishes, found);
        foreach (var (step, page) in wishes) found.Try(step, () => Take(step, page));
        if (slips == null) found.Tell();
    }

    public IReadOnlyList<Order> Orders => orders;

    public Recipe Find(string name, string place) => recipes.TryGetValue(name, out var recipe) ? recipe
        : throw new RecipeError(place,
            $"no recipe \"{name}\"." + (Mistakes.Nearest(name, recipes.Keys) is { } near ? $" Did you mean \"{near}\"?" : ""));

    void Read(string file, List<(Step, string)> wishes, Slips slips)
    {
        var page = Path.GetFileNameWithoutExtension(file);
        List<(string, string)>? lines = null;
        foreach (var (text, place) in LinesOf(file))
        {
            var step = new Step(text, place);
            slips.Try(step, () => Read(step, text, place));
        }

        void Read(Step step, string text, string place)
        {
            if (step.Word == "page") page = step.Items[0];
            else if (step.Word == "make") wishes.Add((step, page));
            else if (Painters.Knows(step.Word))
            {
                lines = [];
                var recipe = new Recipe(step.Word, step.Items[0], lines);
                if (!recipes.TryAdd(recipe.Name, recipe)) throw step.Error($"there is a recipe \"{recipe.Name}\" already.");
                if (recipe.Name.Contains('/'))
                    wishes.Add((new Step($"make {recipe.Name} of={recipe.Name}{(step.Has("alone") ? " alone" : "")}", place), page));
                lines.Add((text, place));
            }
            else if (lines == null) throw step.Error($"\"{step.Word}\" begins no recipe.");
            else lines.Add((text, place));
        }
    }

    /// <summary>What a recipe file says, and where; remarks and empty lines left out.</summary>
    public static IEnumerable<(string Text, string Place)> LinesOf(string file) =>
        File.ReadLines(file).Select((line, index) => (WithoutRemark(line), $"{file}:{index + 1}")).Where(line => line.Item1 != "");

    static string WithoutRemark(string line)
    {
        var remark = line.StartsWith('#') ? 0 : line.IndexOf(" #", StringComparison.Ordinal);
        return (remark < 0 ? line : line[..remark]).Trim();
    }

    void Take(Step wish, string page)
    {
        page = wish.Text("page", page);
        string of = wish.Text("of", ""), like = wish.Text("like", "");
        var hasFound = false;
        void Make(string part, Recipe recipe, Step all)
        {
            hasFound = true;
            Add(wish.Items[0].Replace("*", part), recipe, page, all);
        }

        if (like != "")
        {
            // The same again in another size: its own wishes before those of the picture that it is like.
            foreach (var order in orders.ToArray())
                if (Match(like, order.Path) is { } part) Make(part, order.Recipe, wish.Over(order.Wishes));
        }
        else if (!of.Contains('*')) Make("", Find(of, wish.Place), wish);
        else
            foreach (var recipe in recipes.Values)
                if (Match(of, recipe.Name) is { } part) Make(part, recipe, wish);
        if (!hasFound) throw wish.Error($"nothing is called \"{like + of}\".");
    }

    void Add(string path, Recipe recipe, string page, Step wish)
    {
        if (!paths.Add(path)) return;
        if (wish.Has("alone")) page = path.Replace('/', '.');
        var frames = (int)wish.Number("frames", 1);
        for (var frame = 0; frame < frames; frame++)
            orders.Add(new(frames == 1 ? path : $"{path}/{frame}", recipe, page, wish.Copy(), frame, frames));
    }

    /// <summary>What the "*" of a pattern stands for in a name, null if it does not fit.</summary>
    static string? Match(string pattern, string name)
    {
        var star = pattern.IndexOf('*');
        if (star < 0) return pattern == name ? "" : null;
        var (start, end) = (pattern[..star], pattern[(star + 1)..]);
        return name.Length >= start.Length + end.Length && name.StartsWith(start, StringComparison.Ordinal) &&
            name.EndsWith(end, StringComparison.Ordinal)
            ? name[start.Length..^end.Length] : null;
    }

    /// <summary>Changes whenever the order's picture would: with its wishes, its recipe, the recipes named in it, or their painters.</summary>
    public string Digest(Order order, float density)
    {
        var wishes = order.Wishes.Attributes.Where(wish => wish.Name is not ("of" or "like" or "page")).ToArray();
        var asked = $"{density} {order.Frame} {string.Join(' ', wishes)} {string.Join(' ', order.Wishes.Items.Skip(1))}";
        return Hash($"{asked} {Digest(order.Recipe)}{DigestNamed(wishes.Select(wish => wish.Value))}");
    }

    string Digest(Recipe recipe)
    {
        if (digests.TryGetValue(recipe.Name, out var known)) return known;
        digests[recipe.Name] = "";
        var text = string.Join('\n', recipe.Lines.Select(line => line.Text));
        return digests[recipe.Name] = Hash($"{Painters.Version(recipe.Kind)} {text}{DigestNamed(text.Split(' ', '\n', '='))}");
    }

    string DigestNamed(IEnumerable<string> words) =>
        string.Concat(words.Distinct().Where(recipes.ContainsKey).Select(name => Digest(recipes[name])));

    public static string Hash(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)), 0, 16);
}
