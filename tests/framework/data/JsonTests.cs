using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class JsonTests
{
    [Theory]
    [InlineData("""{"b":1,"a":{"x":[1,2.5,"ü<>",true,null]},"b":2}""")]    // order kept, also a name that stands twice
    [InlineData("[]")]
    [InlineData("9007199254740993")]
    public void A_text_comes_back_as_it_was(string text) => Assert.Equal(text, Json.Parse(text).ToString());

    [Theory]
    [InlineData("")]
    [InlineData("<html>")]
    [InlineData("""{"a":1""")]
    [InlineData(null)]
    public void What_is_no_json_reads_as_an_object_without_members(string text) => Assert.Equal("{}", Json.Parse(text).ToString());

    [Theory]
    [InlineData("""{"id":5,"token":"a1","name":"Ben"}""", """{"id":5,"token":"***","name":"Ben"}""")]
    [InlineData("""{"passwordOld" : "a\"b","email":""}""", """{"passwordOld":"***","email":"***"}""")]
    [InlineData("""{"socialPlatformId":"12345""", "{\"socialPlatformId\":\"***\"")]    // a line of the log may end anywhere
    [InlineData("""{"tokens":"3"}""", """{"tokens":"3"}""")]
    [InlineData(null, "")]
    public void What_is_nobodys_business_is_masked_in_the_log(string line, string shown) => Assert.Equal(shown, Secrets.Mask(line));

    [Fact]
    public void Writing_replaces_and_adding_does_not()
    {
        var body = new Json { { "id", 1 }, { "id", 2 } };
        body["id"] = 3;
        body["name"] = "x";
        body.ArrayOf("costs").Add(new Json { { "amount", 5 } });
        body.ArrayOf("costs").Add(7);
        Assert.Equal("""{"id":3,"id":2,"name":"x","costs":[{"amount":5},7]}""", body.ToString());
    }

    [Fact]
    public void Strict_reading_raises_for_what_is_missing_or_of_another_kind()
    {
        var reply = Json.Parse("""{"whole":16777217,"cut":-2.9,"huge":3000000000,"text":"5"}""");
        Assert.Equal(16777217, reply["whole"].Int);
        Assert.Equal(-2, reply["cut"].Int);
        Assert.Throws<OverflowException>(() => reply["huge"].Int);
        Assert.Throws<InvalidDataException>(() => reply["text"].Int);
        Assert.Throws<InvalidDataException>(() => reply["whole"].Text);
        Assert.Contains("gone", Assert.Throws<KeyNotFoundException>(() => reply["gone"]).Message);
    }

    class Fleet
    {
        public List<string> units = [];
        public string name = "none";
        public int level = 1;
    }

    [Fact]
    public void Plain_classes_map_by_their_public_fields()
    {
        var fleet = Json.Parse("""{"level":4,"units":["Human_Flash"],"odd":1}""").To<Fleet>();
        Assert.Equal("""{"units":["Human_Flash"],"name":"none","level":4}""", Json.Of(fleet).ToString());
    }
}

public class JsonReaderTests
{
    [Flags] enum Place { None = 0, Bow = 1, Stern = 4 }

    static readonly Json reply = Json.Parse("""
        {"cut":-2.9,"exact":16777217,"huge":1e12,"five":"5","one":1,"list":"x,y,,z","empty":"","blank":"  ",
         "zero":"0","zeroNumber":0,"places":" Bow|Stern ","odd":"Mast"}
        """);

    public static TheoryData<object, object> Readings => new()
    {
        { -2, TavoJSONObjectReader.ReadInt(reply, "cut", 9) },
        { 16777217, TavoJSONObjectReader.ReadInt(reply, "exact", 9) },
        { int.MaxValue, TavoJSONObjectReader.ReadInt(reply, "huge", 9) },
        { 0, TavoJSONObjectReader.ReadInt(reply, "five", 9) },
        { 8, TavoJSONObjectReader.ReadInt(reply, "gone", 8) },
        { 9, TavoJSONObjectReader.ReadInt(null, "cut", 9) },
        { false, TavoJSONObjectReader.ReadBool(reply, "one", true) },
        { null, TavoJSONObjectReader.ReadStr(reply, "one", "default") },
        { "default", TavoJSONObjectReader.ReadStr(reply, "gone", "default") },
        { 4, TavoJSONObjectReader.ReadStrList(reply, "list", ',', null).Count },
        { 1, TavoJSONObjectReader.ReadStrList(reply, "empty", ',', ["default"]).Count },
        { DateTime.UnixEpoch.ToLocalTime(), TavoJSONObjectReader.ReadDateTimeTS(reply, "zero") },
        { TavoDateTime.NO_INIT_DATETIME, TavoJSONObjectReader.ReadDateTimeTS(reply, "zeroNumber") },
        { Place.Bow | Place.Stern, TavoJSONObjectReader.ReadEnumCombin(reply, "places", Place.None) },
        { Place.Bow, TavoJSONObjectReader.ReadEnumCombin(reply, "blank", Place.Bow) },
    };

    [Theory]
    [MemberData(nameof(Readings))]
    public void Members_of_another_kind_do_not_give_the_default(object expected, object actual) => Assert.Equal(expected, actual);

    [Fact]
    public void A_name_that_an_enumeration_lacks_is_an_error() =>
        Assert.ThrowsAny<Exception>(() => TavoJSONObjectReader.ReadEnum(reply, "odd", Place.None));
}
