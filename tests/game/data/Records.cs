using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A new player's empty records with the game's tables, no server, and an ear for complaints.</summary>
public abstract class Records : IDisposable
{
    protected readonly LogWatch log = new();

    protected Records()
    {
        Tables.Load();
        KzWorldData.Init();
        GameClient.Init(null, null, null, null, null);
        GameClient.Clear();
        log.Lines.Clear();
    }

    public virtual void Dispose()
    {
        KzWorldData.Init();
        GameClient.Clear();
        log.Dispose();
    }

    /// <summary>The only complaint since the last look, without its colours.</summary>
    protected string Complaint
    {
        get
        {
            var line = log.Lines.Count == 0 ? "" : Assert.Single(log.Lines);
            log.Lines.Clear();
            return line[(line.LastIndexOf('>') + 1)..];
        }
    }

    /// <summary>A server's answer with these sections.</summary>
    protected static ITavoRequest Reply(string sections) => new Answered(sections);

    sealed class Answered : TavoRequest
    {
        public Answered(string sections)
        {
            Begin("test.pull", new Json());
            OnRsp(Json.Parse($$"""[{"rspCode":0,{{sections}}}]"""));
        }
    }

    /// <summary>Fills a list as a login does, a page at a time.</summary>
    protected static void FillPages(PagedRecords list, params string[] pages)
    {
        list.FillDataStart();
        foreach (var page in pages) list.FillDataCursor(Reply(page));
        list.FillDataEnd();
    }

    protected static DataPart Part(string name, int quality = 0, int level = 1, int star = 0) =>
        new() { name = name, quality = quality, level = level, star = star };
}
