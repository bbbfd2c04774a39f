using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public sealed class ResourcesTests : IDisposable
{
    readonly ContentFolder content = new();

    public void Dispose() => content.Dispose();

    sealed class Ship { public string Hull = ""; }

    sealed class ShipLoader : Loader<Ship>
    {
        public override string[] Extensions => [".ship"];
        public override Ship Read(ContentFile file) =>
            file.ReadText() is var text && text != "" ? new Ship { Hull = text } : throw new FormatException("no hull");
    }

    [Fact]
    public void Files_are_found_by_path_and_type_the_first_root_first()
    {
        content.Write("Data/Info/affix.csv", "a,b");
        content.Write("Data/Info/Ship.xml", "<Ship/>");
        content.Write("Data/Info/Ship.ship", "authored");
        content.WriteBuilt("Data/Info/Ship.ship", "painted");
        content.WriteBuilt("Data/Info/Alien.ship", "painted");
        content.WriteBuilt("Data/Info/deep/Rebel.ship", "painted");

        Assert.Equal("a,b", Resources.Load<string>("Data/Info/affix"));
        Assert.Equal("content/Data/Info/Ship.xml:1", Resources.Load<XmlNode>("Data/Info/Ship")!.Place);
        var ship = Resources.Load<Ship>("Data/Info/Ship");
        Assert.Equal("authored", ship!.Hull);
        Assert.Same(ship, Resources.Load<Ship>("Data/Info/Ship"));
        Assert.Equal(["Alien painted", "Ship authored"], Resources.LoadAll<Ship>("Data/Info").Select(s => $"{s.Name} {s.Content.Hull}"));

        // The cipher changes bytes in place.
        Resources.Load<byte[]>("Data/Info/affix")![0] = 0;
        Assert.Equal((byte)'a', Resources.Load<byte[]>("Data/Info/affix")![0]);

        Resources.ReleaseUnused();
        Assert.Same(ship, Resources.Load<Ship>("Data/Info/Ship"));
        Resources.Release(ship);
        Assert.NotSame(ship, Resources.Load<Ship>("Data/Info/Ship"));
    }

    [Fact]
    public void Missing_is_null_and_silent_broken_is_logged_once_with_its_file()
    {
        content.Write("Empty.ship", "");
        using var log = new LogWatch();
        Assert.Null(Resources.Load<Ship>("Nowhere"));
        Assert.Null(Resources.Load<XmlNode>("Empty"));
        Assert.Empty(Resources.LoadAll<Ship>("Nowhere"));
        log.Expect();
        Assert.Null(Resources.Load<Ship>("Empty"));
        Assert.Null(Resources.Load<Ship>("Empty"));
        log.Expect("content/Empty.ship  no hull");
    }

    [Fact]
    public void An_edited_file_is_noticed_while_the_game_runs()
    {
        content.Write("Edited.txt", "old");
        Resources.WatchFiles();
        var version = Resources.Version;
        File.WriteAllText(content.Folder + "/Edited.txt", "new");
        for (var i = 0; i < 10_000 && Resources.Version == version; i++)
        {
            Thread.Sleep(10);
            GameLoop.Step(0.01f);
        }
        Assert.NotEqual(version, Resources.Version);
    }
}
