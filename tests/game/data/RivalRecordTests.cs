using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class RivalRecordTests : Records
{
    readonly DataUser before = DataUser.instance;

    public RivalRecordTests() => DataUser.instance = new DataUser { id = "me" };

    public override void Dispose()
    {
        DataUser.instance = before;
        base.Dispose();
    }

    static string Entry(string id, string attacker, int result, int read = 0, int readOpp = 0) => $$"""
        {"id":"{{id}}","userId":"{{attacker}}","fleetId":1,"userIdOpp":"x","fleetIdOpp":2,"timeTS":"","fleetData":{"a":1},"fleetDataOpp":{"b":1},
         "pvpType":"CruiseMatch","result":{{result}},"readState":{{read}},"readStateOpp":{{readOpp}}}
        """;

    [Theory]
    [InlineData("me", 2, true, 1, "{\"b\":1}")]
    [InlineData("other", 2, false, 2, "{\"a\":1}")]
    [InlineData("other", 3, true, 2, "{\"a\":1}")]
    public void Each_side_reads_the_record_its_own_way(string attacker, int result, bool isWin, int myFleet, string opponent)
    {
        var record = new DataCruisePVPRecord(Json.Parse(Entry("r", attacker, result)));
        Assert.Equal((isWin, myFleet, opponent, KzCruisePVPType.CruiseMatch),
            (record.isWin, record.myFleetId, record.oppPVPFleetData.ToString(), record.pvpType));
    }

    [Fact]
    public void Records_are_sent_back_by_the_side_on_which_one_stood()
    {
        var records = new DataCruisePVPRecordList();
        Assert.False(records.AS_NewRead(new Json()));
        Assert.Equal("DataCruisePVPRecord.AS_NewRead: Exception to data control,Count <= 0", Complaint);

        records.FillDataFromRsp(
            Reply($"\"win\":5,\"cruisePVPRecords\":[{Entry("a", "me", 2, 8, 9)},{Entry("b", "other", 2, 8, 9)},{Entry("c", "other", 2, 0, 8)}]"));
        Assert.Equal((5, 0, true), (records.totalWin, records.totolLose, records.init));
        Assert.Equal("""["a","b"]""", Written(records.AS_DefenceNoticeAck, "recordIds"));
        Assert.Equal("""["c"]["a"]""", Written(records.AS_NewRead, "defenceRecordIds", "offenceRecordIds"));
        Assert.Equal("""["b"][]""", Written(body => records.AS_Delete(records[1], body), "defenceRecordIds", "offenceRecordIds"));
        Assert.Equal((8, -1), (records[1].readState_raw, records[1].readStateOpp_raw));
    }

    static string Written(Func<Json, bool> change, params string[] keys)
    {
        var body = new Json();
        Assert.True(change(body));
        return string.Concat(keys.Select(key => body[key]));
    }
}
