namespace Lampwarden.Engine;

/// <summary>Where the game keeps what it writes: saves, settings, keys, logs.</summary>
public static class DataFolder
{
    static string? path;

    /// <summary>The player's own folder of the game unless the program was told another one.</summary>
    public static string Path
    {
        get => path ??= Create(System.IO.Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Lampwarden"));
        set
        {
            path = Create(System.IO.Path.GetFullPath(value));
            Preferences.Forget();
        }
    }

    /// <summary>The full name of a file in it.</summary>
    public static string File(string name) => System.IO.Path.Combine(Path, name);

    static string Create(string folder) => Directory.CreateDirectory(folder).FullName.Replace('\\', '/');
}
