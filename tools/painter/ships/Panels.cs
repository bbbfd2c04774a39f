namespace Lampwarden.Tools;

/// <summary>
/// A plate's box cut at random into panels. The cuts run aslant, so that the two halves of a ship meet in chevrons: it
/// is what makes seams look designed.
/// </summary>
sealed class Panels
{
    /// <summary>Where a point lies: how far from the seam, in which panel, and where in it from 0 to 1.</summary>
    public readonly record struct Place(float Edge, int Panel, float U, float V, float Width, float Height);

    readonly record struct Cell(float Left, float Top, float Right, float Bottom);

    readonly List<Cell> cells = [];
    readonly Dice dice;
    readonly float size, slant;
    readonly bool isAcross, isMixed;

    /// <param name="isMixed">Some panels stay large: machinery is not tiled.</param>
    public Panels(Outline outline, float size, float slant, bool isMixed, int seed)
    {
        this.size = size;
        this.slant = slant;
        this.isMixed = isMixed;
        isAcross = outline.IsAcross;
        dice = new Dice(seed);
        Cut(new(isAcross ? 0 : outline.Left, outline.Top, outline.Right, outline.Bottom + slant * outline.Right), 0);
    }

    void Cut(Cell cell, int depth)
    {
        float width = cell.Right - cell.Left, height = cell.Bottom - cell.Top;
        if (isAcross && cell.Left == 0) width *= 2;
        var isSmall = width < size * 1.5f && height < size * 1.7f;
        if (isSmall || depth > 9 || (isMixed && depth > 2 && width < size * 3.2f && height < size * 3.2f && dice.Next() < 0.28f))
        {
            cells.Add(cell);
            return;
        }
        var share = dice.Next(0.34f, 0.66f);
        if (height > width * 0.9f || width < size * 1.3f)
        {
            var cut = cell.Top + height * share;
            Cut(cell with { Bottom = cut }, depth + 1);
            Cut(cell with { Top = cut }, depth + 1);
        }
        else
        {
            var cut = cell.Left + (cell.Right - cell.Left) * share;
            Cut(cell with { Right = cut }, depth + 1);
            Cut(cell with { Left = cut }, depth + 1);
        }
    }

    public Place At(float x, float y)
    {
        y += slant * x;
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            if (x < cell.Left || x > cell.Right || y < cell.Top || y > cell.Bottom) continue;
            var isMiddle = isAcross && cell.Left == 0;
            var edge = MathF.Min(MathF.Min(y - cell.Top, cell.Bottom - y), cell.Right - x);
            if (!isMiddle) edge = MathF.Min(edge, x - cell.Left);
            float width = isMiddle ? 2 * cell.Right : cell.Right - cell.Left, height = cell.Bottom - cell.Top;
            return new(edge, i, isMiddle ? 0.5f + x / width : (x - cell.Left) / width, (y - cell.Top) / height, width, height);
        }
        return new(99, 0, 0, 0, 1, 1);
    }
}
