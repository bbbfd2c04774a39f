using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class TradeRecordTests : Records
{
    static string Entry(int id, string name, int count = 0) => $$"""{"id":{{id}},"n":"{{name}}","d":"","c":{{count}}}""";

    [Fact]
    public void New_records_fill_the_gaps()
    {
        var records = KzWorldData.shopRecords;
        FillPages(records, $"\"shopRecords\":[{Entry(0, "A")},{Entry(3, "A")}]", $"\"shopRecords\":[{Entry(1, "B")}]");
        Assert.Equal([0, 1, -1, 3], records.shopListServer.Select(record => record?.id ?? -1));
        Assert.Same(records.shopListServer[0], records.Get("A", true));
        var made = records.Get("New", true);
        Assert.Equal((2, """{"id":2,"n":"New","d":"","c":0,"new":true}"""), (made.id, made.Save().ToString()));
        Assert.Equal((false, "{\"id\":2}"), (made.dirty, made.Save().ToString()));
    }

    [Fact]
    public void A_changed_record_tells_the_old_values()
    {
        var forge = KzWorldData.forgeRecords;
        FillPages(forge, $"\"forgeRecords\":[{Entry(1, "A", 3)}]");
        var (record, body) = (forge.Get("A"), new Json());
        record.count = 4;
        record.count = 3;
        forge.DP_Save(record, body);
        Assert.False(body.Has("forgeRecords"));
        record.count = 4;
        record.data = "today";
        forge.DP_Save([record, forge.Get("B")], body);
        Assert.Equal("""[{"id":1,"d":"today","oldData":"","c":4,"oldCount":3},{"id":0,"n":"B","d":"","c":0,"new":true}]""",
            body["forgeRecords"].ToString());
    }

    sealed class Sent() : DataTradeRecordList<DataForgeRecord>("any")
    {
        public readonly List<string> batches = [];
        protected override void Push(List<DataForgeRecord> batch) => batches.Add($"{batch[0].id}-{batch[^1].id}");
    }

    [Fact]
    public void Many_records_go_in_several_requests()
    {
        var sent = new Sent();
        for (var i = 0; i < 65; i++) sent.Get("record" + i);
        sent.LazyPush();
        Assert.Equal(["0-29", "30-59", "60-64"], sent.batches);
    }

    [Fact]
    public void What_concerns_this_machine_stays_on_it()
    {
        using var folder = new TempFolder();
        var before = DataFolder.Path;
        DataFolder.Path = folder.Path;
        try
        {
            TavoSavingFile.SetSaveSlot("p1");
            var records = KzWorldData.shopRecords;
            var seen = records.Get("Main.Seen", false);
            (seen.data, seen.count) = ("once", 2);
            seen.DTRL_Record(true);
            Assert.Null(seen.Save());
            Assert.Throws<ArgumentException>(() => records.LocalSave(new DataShopRecord { name = "../../elsewhere" }));

            var file = Directory.GetFiles(TavoSavingFile.savePath, "Main.Seen.*", SearchOption.AllDirectories).Single();
            File.Copy(file, file.Replace("Main.Seen", "Main.Seen (a player's copy)"));
            File.WriteAllText(file.Replace("Main.Seen", "Broken"), "no record");

            KzWorldData.Init();
            KzWorldData.shopRecords.LoadLocal();
            var again = KzWorldData.shopRecords.Get("Main.Seen", false);
            Assert.Equal((-1, "once", 2, false), (again.id, again.data, again.count, again.dirty));
        }
        finally
        {
            TavoSavingFile.SetSaveSlot("");
            DataFolder.Path = before;
        }
    }

    [Fact]
    public void Slots_remember_the_check_text()
    {
        var slots = KzWorldData.saveSlots;
        slots.FillDataFromRsp(Reply("""
            "dataSlots":[{"slotId":3,"data":{"a":1},"check":"c3"}]
            """));
        var body = new Json();
        slots.AS_Set(slots.Get(3), new Json(), "new", body);
        Assert.Equal("""{"slotId":3,"oldCheck":"c3","data":{},"check":"new"}""", body["dataSlotSet"].ToString());
        slots.AS_Set(slots.Get(2), new Json(), "x", body);
        Assert.Equal("", body["dataSlotSet"]["oldCheck"].Text);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("soon", true)]
    [InlineData("1888-08-08", true)]
    [InlineData("-1", true)]
    [InlineData("0", false)]
    [InlineData("1", false)]
    [InlineData("30", true)]
    public void A_day_is_over_when_past_beyond_tomorrow_or_unreadable(string day, bool isOver)
    {
        if (int.TryParse(day, out var daysAhead)) day = TavoDateTime.DateTimeToDateString(TavoNetworkTime.time.AddDays(daysAhead));
        Assert.Equal(isOver, OfferRecords.IsStale(day));
    }
}
