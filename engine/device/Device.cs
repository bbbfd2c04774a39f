using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Lampwarden.Engine;

/// <summary>Facts of the machine and of the program on it.</summary>
public static class Device
{
    /// <summary>Where <see cref="Id"/> is kept.</summary>
    public static string IdFile { get; set; } = "device.id";

    /// <summary>Stays the same over restarts and updates, and belongs to the data folder: two folders are two devices.</summary>
    public static string Id
    {
        get
        {
            var id = SafeFile.Once(DataFolder.File(IdFile), () => Encoding.ASCII.GetBytes(Guid.NewGuid().ToString("N")),
                found => Guid.TryParse(Encoding.ASCII.GetString(found), out _));
            return Encoding.ASCII.GetString(id);
        }
    }

    public static string Name => Environment.MachineName;
    public static string Model => $"{RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}";

    public static string AppVersion => typeof(Device).Assembly.GetName().Version!.ToString(3);
    public const string AppIdentifier = "game.lampwarden";

    public static SystemLanguage Language { get; internal set; } = Languages.OfSystem();

    /// <summary>Opens a web address (or a folder) in whatever the player uses for it.</summary>
    public static void Open(string address)
    {
        try { Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose(); }
        catch (Exception error) { Log.Warning($"{address} could not be opened: {error.Message}"); }
    }
}
