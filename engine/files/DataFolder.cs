namespace Lampwarden.Engine;

/// <summary>Where the game keeps what it writes: saves, settings, keys, logs.</summary>
public static class DataFolder
{
    const int Room = 1 << 20;    // for a good while of playing

    static string? path;
    static string lastComplaint = "";

    /// <summary>The player's own folder of the game unless the program was given another one.</summary>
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

    /// <summary>Whether there is room for more and the game may write at all.</summary>
    public static bool HasRoom => Fault == null;

    /// <summary>Why nothing can be written there now, or null. Tried anew each time: the player may have mended it.</summary>
    public static Exception? Fault
    {
        get
        {
            try
            {
                Directory.CreateDirectory(Path);
                using var file = new FileStream(File("room"), new FileStreamOptions
                {
                    Mode = FileMode.Create, Access = FileAccess.Write, Options = FileOptions.DeleteOnClose,
                });
                file.Write(new byte[Room]);
                lastComplaint = "";
                return null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (lastComplaint != error.Message) Log.Warning($"Nothing can be written to {Path}: {error.Message}");
                lastComplaint = error.Message;
                return error;
            }
        }
    }

    // Players who cannot write there are told so by a game that has begun, not by one that crashes. What they have said to each other
    // lies there, so no other user of the machine may read it.
    static string Create(string folder)
    {
        try
        {
            if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
            else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
        return folder.Replace('\\', '/');
    }
}
