using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game's tables of parts and what they need, loaded for the tests of one class.</summary>
public class Shipyard
{
    public Shipyard() => Tables.Load();

    /// <summary>A part as the panels show it, on no ship. Whoever asks for it destroys it.</summary>
    public static Part OnShelf(string name, int quality = 0, int level = 1, int star = 0, params string[] affixes)
    {
        var record = new DataPart { name = name, quality = quality, level = level, star = star };
        record.affixIds.AddRange(affixes);
        record.CalcMemoryData();
        return Part.CreateSinglePartForShow(record);
    }
}
