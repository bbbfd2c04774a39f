namespace Lampwarden.Engine;

/// <summary>What a program was told when it was started: options like "--port 80", each a name and its value.</summary>
public static class CommandLine
{
    /// <exception cref="FormatException">There is no such option, or it lacks its value. The message says which.</exception>
    public static Dictionary<string, string> Read(string[] words, params string[] names)
    {
        var values = new Dictionary<string, string>();
        for (var i = 0; i < words.Length; i += 2)
        {
            if (!names.Contains(words[i]))
                throw new FormatException($"There is no option \"{words[i]}\".{Mistakes.Hint(words[i], [.. names, "--help"])}");
            if (i + 1 == words.Length) throw new FormatException($"{words[i]} wants a value.");
            values[words[i]] = words[i + 1];
        }
        return values;
    }

    /// <summary>The full name of a folder that is there from now on.</summary>
    /// <exception cref="FormatException">There is none, and none can be made.</exception>
    public static string Folder(string name)
    {
        try { return Directory.CreateDirectory(name).FullName; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new FormatException($"{name} is no folder, and none can be made there: {error.Message}", error);
        }
    }
}
