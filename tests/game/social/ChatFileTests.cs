using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The files are the only copy of a conversation.</summary>
public sealed class ChatFileTests : IDisposable
{
    readonly LogWatch log = new();

    public ChatFileTests() => TavoSavingFile.SetSaveSlot("me");

    public void Dispose()
    {
        DataChatPersonRecord.ClearCache();
        log.Dispose();
    }

    static DataChatPersonRecord AfterRestart(string friend = "ben")
    {
        DataChatPersonRecord.ClearCache();
        return DataChatPersonRecord.Load(friend);
    }

    static string[] Lines(DataChatPersonRecord record) =>
        [.. record.recordList.Select(line => $"{(line.sendOrReceive ? '>' : '<')}{line.ts}:{line.msg}")];

    [Theory]
    [InlineData("7", "你好: 🚀\n>8:00", "7")]
    [InlineData("7", "", "7")]
    [InlineData("1:41\n>2", "forged", "")]
    public void A_received_line_comes_back_as_one_line(string ts, string text, string keptTime)
    {
        AfterRestart().AddReceive(text, ts);
        Assert.Equal([$"<{keptTime}:{text}"], Lines(AfterRestart()));
    }

    [Fact]
    public void A_sent_line_is_kept_once_the_server_has_taken_it_and_cannot_be_read_in_the_file()
    {
        var record = AfterRestart();
        record.AddReceive("same moment", "1");
        record.AddSend("taken", "1");
        record.AddSend("lost", "2");
        record.SendRsp("1");
        Assert.DoesNotContain(Convert.ToHexString("taken"u8), File.ReadAllText(record.fullPath));
        Assert.Equal(["<1:same moment", ">1:taken"], Lines(AfterRestart()));
    }

    [Fact]
    public void Fifty_lines_stay_in_memory_and_all_in_the_file()
    {
        var record = AfterRestart();
        for (var i = 1; i <= 52; i++) record.AddReceive("x", $"{i}");
        Assert.Equal((50, "3"), (record.recordList.Count, record.recordList[0].ts));
        Assert.Equal(52, AfterRestart().recordList.Count);
    }

    [Fact]
    public void Of_thousands_of_lines_the_newest_are_shown()
    {
        var record = AfterRestart();
        for (var line = 1; line <= 2; line++) record.AddReceive("x", $"{line}");
        File.WriteAllLines(record.fullPath, Enumerable.Repeat(File.ReadAllLines(record.fullPath), 5000).SelectMany(lines => lines));
        var shown = AfterRestart().recordList;
        Assert.InRange(shown.Count, 100, 1000);
        Assert.Equal("2", shown[^1].ts);
    }

    [Theory]
    [InlineData("no colon\n")]
    [InlineData("<2:XY\r\n")]
    public void A_broken_line_costs_only_itself(string broken)
    {
        var record = AfterRestart();
        record.AddReceive("before", "1");
        File.AppendAllText(record.fullPath, broken);
        record.AddReceive("after", "3");
        Assert.Equal(["<1:before", "<3:after"], Lines(AfterRestart()));
        Assert.Contains(log.All, line => line.Contains("invaild record format:"));
    }

    [Theory]
    [InlineData("../../User")]
    [InlineData("..")]
    [InlineData("a\\b:c%2F")]
    public void No_id_leads_out_of_the_folder(string id)
    {
        var session = new DataChatPersonSession(id);
        Assert.Equal(Path.GetFullPath($"{TavoSavingFile.savePath}/ChatPersonSession"), Path.GetDirectoryName(Path.GetFullPath(session.fullPath)));
        Assert.Equal([id], DataChatPersonSession.LoadAllSesssion());
    }

    [Theory]
    [InlineData("T:1700000000000", true, "^T:1700000000000$")]
    [InlineData("T", false, @"^F:\d*$")]
    public void A_session_file_without_a_time_is_made_anew(string text, bool hasNew, string afterwards)
    {
        var path = new DataChatPersonSession("ben").fullPath;
        File.WriteAllText(path, text);
        Assert.Equal(hasNew, new DataChatPersonSession("ben").hasNew);
        Assert.Matches(afterwards, File.ReadAllText(path));
    }
}
