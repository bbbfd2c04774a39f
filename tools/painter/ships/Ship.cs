using System.Numerics;
using static Lampwarden.Tools.Curves;

namespace Lampwarden.Tools;

/// <summary>One of the points that a pixel is made of.</summary>
struct Sample
{
    /// <summary>Height over the deck, and the same without small detail: what is laid on top stands on that one.</summary>
    public float Height, Ground;
    public float Cover, Gloss, Metal, Wear;

    /// <summary>How deep in a seam, and how far light from behind comes through.</summary>
    public float Groove, Thin;
    public Vector3 Paint, Glow;

    public void Lay(float cover, float height, Vector3 paint, Coat coat, float groove = 0)
    {
        Height = Mix(Height, height, cover);
        Cover = MathF.Max(Cover, cover);
        Paint = Mix(Paint, paint, cover);
        Gloss = Mix(Gloss, coat.Gloss, cover);
        Metal = Mix(Metal, coat.Metal, cover);
        Wear = Mix(Wear, coat.Wear, cover);
        Groove = Mix(Groove, groove, cover);
        Glow *= 1 - cover;
        Thin *= 1 - cover;
    }
}

/// <summary>
/// "ship NAME LIVERY wid= len=" and what it is built of, from the lowest plate to the last lamp. One height field carries
/// it all: light, shadow, dirt and wear are computed from that, so that all ships agree. x runs from the middle line, y from the
/// nose backwards; everything stands on both sides unless it is "solo". A line that begins with a livery's name and a
/// colon is built in that livery only.
/// </summary>
sealed partial class Ship
{
    // Room around the ship for the halos of its lamps, and for what sticks out of its measures.
    readonly float margin;

    delegate void Touch(ref Sample at, float x, float y, float side);

    readonly int width, height, columns, rows, seed;

    // Samples a pixel, each way. A ship that is painted large needs fewer.
    readonly int fine;
    readonly float density, shadow;

    // An armed one is shown with guns and machines in its sockets, as players know it, not as it leaves the yard.
    readonly bool isMirrored, isArmed;
    readonly Livery livery;
    readonly Sample[] samples;
    readonly Dictionary<string, Action<Step>> words;

    // Counts the lines, so that every plate has dents of its own.
    int line;

    Ship(Order order, Livery livery, float density, float overhang)
    {
        var heading = order.Recipe.Heading;
        var wishes = order.Wishes;
        this.livery = livery;
        this.density = density;
        margin = 10 + overhang;
        isMirrored = wishes.Has("mirror");
        isArmed = wishes.Has("armed");
        width = (int)MathF.Ceiling((heading.Number("wid", 60) + 2 * margin) * density / 2) * 2;
        height = (int)MathF.Ceiling((heading.Number("len", 80) + 2 * margin) * density);
        fine = Math.Clamp((int)(4.3f / density), 2, 4);
        (columns, rows) = (width * fine, height * fine);
        samples = new Sample[columns * rows];
        seed = (int)heading.Number("seed", Dice.Seed(order.Recipe.Name));
        shadow = heading.Number("shadow", 0);
        heading.Has("pivot");
        heading.ExpectAllRead();
        // The light stays above the picture; a ship that will fly downwards is painted with it coming from its stern.
        heel = MathF.SinCos(wishes.Number("turn", 0) * MathF.PI / 180);
        sun = Vector3.Normalize(new(-0.52f * heel.Cos - 0.62f * heel.Sin, 0.52f * heel.Sin - 0.62f * heel.Cos, 0.56f));
        words = new()
        {
            ["plate"] = Plate, ["frame"] = Plate, ["pipe"] = Pipe, ["gun"] = Gun, ["turret"] = Turret, ["engine"] = Engine,
            ["dome"] = Dome, ["ring"] = Ring, ["cells"] = Cells, ["vent"] = Vent, ["slot"] = Slot,
            ["lamp"] = Lamp, ["line"] = Line, ["win"] = Windows, ["tint"] = Tint,
            ["fire"] = Fire, ["wake"] = Wake, ["shell"] = Shell, ["fin"] = Fin, ["sac"] = Sac,
        };
    }

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var heading = order.Recipe.Heading;
        var wishes = order.Wishes;
        var livery = new Livery(book.Find(wishes.Text("livery", heading.Items[1]), heading.Place), book);
        var scale = wishes.Number("scale", 1);
        float width = heading.Number("wid", 60), length = heading.Number("len", 80);
        // Claws and spikes reach out of the ship's measures: some owners bolt on more than others.
        Knot[] knots = [.. order.Recipe.Steps.Select(step => Own(step, livery)).OfType<Step>().SelectMany(step => step.Knots)];
        var across = MathF.Max(0, knots.Max(knot => MathF.Abs(knot.X) + knot.R) - width / 2);
        var along = MathF.Max(0, knots.Max(knot => MathF.Max(-knot.Y, knot.Y - length) + knot.R));
        // "size" fits the whole ship, but not its halo, into a square of that many units. "widest" leaves room beside the broad ones.
        if (wishes.Has("size"))
        {
            float size = wishes.Number("size", 0), breadth = width + 2 * across;
            scale = MathF.Min(wishes.Number("most", 3), size / MathF.Max(breadth, length + 2 * along));
            scale = MathF.Min(scale, wishes.Number("widest", size) / breadth);
        }
        var ship = new Ship(order, livery, density * scale, MathF.Max(across, along));
        ship.Build([.. order.Recipe.Steps]);
        var picture = ship.Finish();
        picture.PixelsPerUnit = density * wishes.Number("ppu", 1);
        if (heading.Numbers("pivot") is [var x, var y])
            picture.Pivot = new(picture.Width / 2f + (ship.isMirrored ? -x : x) * ship.density, (y + ship.margin) * ship.density);
        return wishes.Has("canvas") ? picture.Squared((int)(wishes.Number("canvas", 0) * density)) : picture.Trimmed();
    }

    /// <summary>The line as this livery builds it; null for one that belongs to another.</summary>
    static Step? Own(Step step, Livery livery) => !step.Word.EndsWith(':') ? step : livery.Is(step.Word[..^1]) ? step.Rest() : null;

    void Build(Step[] steps)
    {
        var slips = new Slips();
        for (var i = 0; i < steps.Length; i++)
        {
            line++;
            if (Own(steps[i], livery) is not { } step) continue;
            // Lines that begin with "+" grow out of the bone before them.
            var limbs = new List<Step> { step };
            while (step.Word == "bone" && i + 1 < steps.Length && steps[i + 1].Word == "+") limbs.Add(steps[++i]);
            slips.Try(step, () => Lay(limbs));
        }
        slips.Tell();
    }

    void Lay(List<Step> limbs)
    {
        var step = limbs[0];
        if (step.Word != "bone" && !words.ContainsKey(step.Word))
            throw step.Error($"nobody builds a \"{step.Word}\". There are {string.Join(", ", words.Keys.Append("bone").Order())}.");
        var leastPoints = step.Word switch { "plate" or "frame" or "fin" or "shell" => 3, "pipe" or "line" or "bone" => 2, _ => 1 };
        if (step.Knots.Length < leastPoints)
            throw step.Error($"nobody sees a \"{step.Word}\" of {step.Knots.Length} points, as in 12,40: it takes {leastPoints}.");
        if (step.Word == "bone") Bone(limbs);
        else words[step.Word](step);
        step.ExpectAllRead();
    }

    /// <summary>Where shots leave. It is not painted, but goes into the ship's <see cref="Body"/>.</summary>
    static void Fire(Step step) => Body.ReadFire(step);

    /// <summary>Where what has no engine leaves its light behind, as thick as an engine's would be.</summary>
    static void Wake(Step step) => Body.ReadFlame(step);

    /// <summary>Visits the samples of a box on both sides, or of one alone. "side" is x as on the right-hand half.</summary>
    void Each(float left, float top, float right, float bottom, bool isSolo, Touch touch)
    {
        var perUnit = density * fine;
        var swaps = isSolo && isMirrored;
        if (swaps) (left, right) = (-right, -left);
        var from = isSolo ? left : -right;
        var firstColumn = Math.Max(0, (int)(from * perUnit + columns / 2f) - fine);
        var lastColumn = Math.Min(columns - 1, (int)(right * perUnit + columns / 2f) + fine);
        var firstRow = Math.Max(0, (int)((top + margin) * perUnit) - fine);
        var lastRow = Math.Min(rows - 1, (int)((bottom + margin) * perUnit) + fine);
        for (var row = firstRow; row <= lastRow; row++)
        {
            var y = (row + 0.5f) / perUnit - margin;
            for (var column = firstColumn; column <= lastColumn; column++)
            {
                var x = (column + 0.5f - columns / 2f) / perUnit;
                touch(ref samples[row * columns + column], x, y, swaps ? -x : isSolo ? x : MathF.Abs(x));
            }
        }
    }

    /// <summary>How much is covered of a sample that lies this deep inside an edge.</summary>
    float Cover(float depth) => Clamp(depth * density * fine + 0.5f);
}
