using System.Text.Json;
using System.Text.RegularExpressions;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace Lampwarden.Server;

/// <summary>What a game asks over HTTP before it plays: where everything is, who the player is, and whether there is news.</summary>
static partial class HttpRoutes
{
    public static void Open(WebApplication web, GameServer server)
    {
        var accounts = new Accounts(server);
        Post("/entry/info", (context, body) => Task.FromResult(Entry(server, context, body)));
        Post("/lite/query/user/baseInfo", (context, body) => accounts.Summary(body, Households.Of(context)));
        Post("/user/{word}", (context, body) => accounts.Answer((string)context.Request.RouteValues["word"]!, body, Households.Of(context)));

        web.MapGet("/urdata/{platform:alpha}/{**name}", (string platform, string name) => Resource(server, platform, name));
        web.MapGet("/announcement/{**path}", (string path) => Announcement(server, path));

        void Post(string path, Func<HttpContext, JsonElement, Task<Reply>> answer) => web.MapPost(path, context => Answer(context, answer));
    }

    /// <summary>JSON in, JSON out; how it went stands in "rspCode", never in the status.</summary>
    static async Task Answer(HttpContext context, Func<HttpContext, JsonElement, Task<Reply>> answer)
    {
        Reply reply;
        try
        {
            using var body = await JsonDocument.ParseAsync(context.Request.Body);
            reply = body.RootElement.ValueKind == JsonValueKind.Object ? await answer(context, body.RootElement) : new Reply(RspCode.ClientError);
        }
        catch (JsonException) { reply = new Reply(RspCode.ClientError); }
        catch (BadHttpRequestException) { reply = new Reply(RspCode.ClientError); }
        catch (Refusal refusal) { reply = new Reply(refusal.Code); }
        catch (StoreFailed) { reply = new Reply(RspCode.SystemError); }    // the worker has said so
        catch (Exception error) when (error is IOException or OperationCanceledException) { return; }    // nobody waits any more
        catch (Exception error)
        {
            Log.Exception(error, context.GetEndpoint()?.DisplayName);    // the path itself comes from outside, and could forge lines of the log
            reply = new Reply(RspCode.SystemError);
        }
        context.Response.ContentType = "application/json; charset=utf-8";
        await context.Response.WriteAsync(reply.ToString());
    }

    static Reply Entry(GameServer server, HttpContext context, JsonElement body)
    {
        // Another build of the game has other tables, by which honest prices would look wrong.
        if (body.Text("appVer") != Device.AppVersion) return new Reply(RspCode.ClientVersionExpired);
        var http = context.Request.Scheme;
        var ws = http == "https" ? "wss" : "ws";
        var host = context.Request.Host.Value ?? "";
        var root = $"{http}://{host}";
        return new Reply(RspCode.Succ)
        {
            ["publicService"] = new
            {
                url = new { urdata = "${host}/urdata/", cfg = "${host}/cfg/", announcement = "${host}/announcement/", user = "${host}/user/" },
                host = new { urdata = root, cfg = root, announcement = root, user = root },
                cfg = new { urDownloadConcurrency = 2 },
                serverUrl = new { main = ws + "://${host}/main/?EIO=4&transport=websocket", lite = http + "://${host}/lite/" },
            },
            ["servers"] = new[] { new { id = "101", name = Names(server), state = 0, recommond = 1, host = new { main = host } } },
            ["clientConfig"] = new { system = new { dataPullSentinelCheck = false, dataPushMaxCount = 30 } },
        };
    }

    /// <summary>
    /// A set as the packer makes it, which whoever runs the server has put into its folder "urdata/linux"; without one, the
    /// set that came with the game.
    /// </summary>
    static IResult Resource(GameServer server, string platform, string name)
    {
        var folder = Path.Combine(server.Settings.Folder, "urdata", platform);
        if (!Directory.Exists(folder)) folder = Delivered(platform);
        var file = Path.GetFullPath(Path.Combine(folder, name));
        return file.StartsWith(Path.GetFullPath(folder) + Path.DirectorySeparatorChar) && File.Exists(file) ? Results.File(file) : Results.NotFound();
    }

    static string Delivered(string platform) =>
        (Directory.Exists(TavoURConfig.streamingAssetsPath) ? Directory.GetDirectories(TavoURConfig.streamingAssetsPath) : [])
        .FirstOrDefault(f => Path.GetFileName(f).Equals(platform, StringComparison.OrdinalIgnoreCase)) is { } found
            ? Path.Combine(found, TavoURConfig.updatableResourceDirName) : "/nowhere";

    static Dictionary<string, string> Names(GameServer server) => server.Settings.Name != ""
        ? new() { ["Default"] = server.Settings.Name }
        : MailTexts.Languages.Append("Default").ToDictionary(language => language,
            language => server.MailTexts.Get(language, "HomeServer", "Title", []));

    /// <summary>Texts that whoever runs the server has put into its folder "announcement".</summary>
    static IResult Announcement(GameServer server, string path)
    {
        if (!PlainPath().IsMatch(path)) return Results.NotFound();
        var file = Path.Combine(server.Settings.Folder, "announcement", path);
        return File.Exists(file) ? Results.Text(File.ReadAllText(file)) : Results.NotFound();
    }

    [GeneratedRegex(@"^([\w-]+/)?[\w-]+\.txt$")]
    private static partial Regex PlainPath();
}

/// <summary>An answer over HTTP: the members that were set, and how it went.</summary>
sealed class Reply(int code) : Dictionary<string, object?>
{
    public override string ToString()
    {
        var members = this.Where(m => m.Value != null).ToDictionary();
        members["rspCode"] = code;
        return WireFormat.Write(members);
    }
}
