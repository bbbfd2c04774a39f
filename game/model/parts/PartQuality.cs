using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Qualities are numbers from 0 to 9, but they do not rank by number: compare them with <see cref="sort"/>.
/// </summary>
public static class PartQuality
{
    public const int Common0 = 0;
    public const int Superior1 = 1;
    public const int Excellent2 = 2;
    public const int Epic3 = 3;
    public const int Peerless4 = 4;
    public const int Rare5 = 5;
    public const int Legendary6 = 6;
    public const int Artifact7 = 7;
    public const int Set8 = 8;
    public const int Unique9 = 9;

    /// <summary>The rank of each quality; higher is better.</summary>
    public static readonly int[] sort = [0, 10000, 20000, 30000, 80000, 60000, 40000, 90000, 50000, 70000];

    /// <summary>The quality that follows each one.</summary>
    public static readonly int[] next = [1, 2, 3, 6, 7, 7, 7, 7, 7, 9];

    /// <summary>The colour of a quality, once the table of qualities is loaded.</summary>
    public static Color GetColor(int q) => ConfigPartQuality.Get_Color(q);

    /// <summary>
    /// Whether parts of the quality are random: Common to Epic. Peerless parts roll affixes too, yet count as special here.
    /// </summary>
    public static bool IsRandomQuality(int q) => q is >= Common0 and < Peerless4;
}
