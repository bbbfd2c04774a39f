using Lampwarden.Framework;

namespace Lampwarden.Server;

/// <summary>What games report of their own troubles. Kept as plain text in a file of its own: it comes from outside.</summary>
static class Reports
{
    const int LongestReport = 16 * 1024, LongestFile = 16 * 1024 * 1024;

    [Event("helper.bug", Needs = Needs.Nothing)]
    static void Bug(Request request) => Write(request, "bugs.log", $"{Text(request, "type")}: {Text(request, "msg")}\n{Text(request, "trace")}");

    [Event("helper.battleReport", Needs = Needs.Nothing)]
    static void Battle(Request request) => Write(request, "battles.log", Text(request, "msg"));

    [Event("helper.version", Needs = Needs.Nothing)]
    static void Version(Request request) { }

    static string Text(Request request, string name) => request.Find<string>(name) ?? "";

    static void Write(Request request, string name, string report)
    {
        var file = Path.Combine(request.Server.Settings.Folder, name);
        report = Plain(Secrets.Mask(report.Length > LongestReport ? report[..LongestReport] : report));
        try
        {
            if (File.Exists(file) && new FileInfo(file).Length > LongestFile) File.Move(file, file + ".old", true);
            File.AppendAllText(file, $"{request.Now:u} {request.Connection.Account ?? "-"} {report}\n");
        }
        // On a full disk the report is lost. Logged as an error of the server inside the game, that would be reported, too, and so on.
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }

    // Some signs would command the terminal in which the operator reads the file.
    static string Plain(string report) =>
        string.Concat(report.ReplaceLineEndings("\n    ").Select(letter => char.IsControl(letter) && letter != '\n' ? ' ' : letter));
}
