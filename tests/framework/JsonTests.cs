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
