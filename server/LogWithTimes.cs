using System.Text;

namespace Lampwarden.Server;

/// <summary>The log of a server that runs for months: each entry begins with its time, by the clock on the operator's wall.</summary>
sealed class LogWithTimes(TextWriter log) : TextWriter
{
    public override Encoding Encoding => log.Encoding;
    public override void Write(char letter) => log.Write(letter);
    public override void WriteLine(string? entry) => log.WriteLine($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {entry}");
}
