namespace Lampwarden.Tools;

/// <summary>Tones by name, "F#4", and by key: 60 is the C in the middle.</summary>
static class Piano
{
    public static int Key(string name, Step step)
    {
        var tone = name.Length is 2 or 3 && char.IsAsciiDigit(name[^1]) ? "C D EF G A B".IndexOf(name[0]) : -1;
        if (tone < 0 || name.Length == 3 && name[1] is not ('#' or 'b')) throw step.Error($"there is no tone \"{name}\".");
        return (name[^1] - '0' + 1) * 12 + tone + (name.Length == 2 ? 0 : name[1] == '#' ? 1 : -1);
    }

    public static float Hertz(int key) => 440 * MathF.Pow(2, (key - 69) / 12f);
}
