using System.Net;

namespace Lampwarden.Tests.Server;

public class ResourceTests
{
    [Fact]
    public async Task Only_what_belongs_to_a_resource_set_is_served()
    {
        await using var server = await TestServer.Start();
        var set = Directory.CreateDirectory(server.Folder + "/urdata/linux/gui").Parent.FullName;
        File.WriteAllText(set + "/index.list", "!!1");
        File.WriteAllText(set + "/gui/menu.abe.za", "packed");
        using var http = new HttpClient { BaseAddress = new Uri(server.Live.Address) };
        Assert.Equal("!!1", await http.GetStringAsync("/urdata/linux/index.list?v=7"));
        Assert.Equal("packed", await http.GetStringAsync("/urdata/linux/gui/menu.abe.za"));
        foreach (var foul in new[]
            { "linux/gui/none", "linux/..%2F..%2Flock", $"linux/{server.Folder}/players.db", "..%2F/lock", "%5C../lock", "amiga/index.list" })
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync("/urdata/" + foul)).StatusCode);
    }
}
