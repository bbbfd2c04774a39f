using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ServerListTests
{
    /// <param name="servers">Each as id:state:recommended.</param>
    static EntryInfoRequest Read(string servers)
    {
        var reply = Json.Parse(
            """
            {"publicService":{"cfg":{"urDownloadConcurrency":3},
            "url":{"urdata":"https://${host}/urdata/","cfg":"https://${host}/cfg/","announcement":"https://${host}/news/",
            "user":"https://${host}/user/"},
            "host":{"urdata":"files.example","cfg":"files.example","announcement":"news.example","user":"people.example"},
            "serverUrl":{"main":"wss://${host}/main/","lite":"https://${host}/lite/"}},"servers":[]}
            """);
        foreach (var server in servers.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(s => s.Split(':')))
            reply["servers"].Add(
                Json.Parse(
                    $$$"""
                    {"id":"{{{server[0]}}}","name":{"Default":"Haven"},"state":{{{server[1]}}},"recommond":{{{server[2]}}},
                     "host":{"main":"s{{{server[0]}}}.example"}}
                    """));
        var request = new EntryInfoRequest();
        request.data.Load(reply);
        return request;
    }

    [Theory]
    [InlineData("1:0:1 2:0:3 3:0:3", "2")]    // the first of the most recommended
    [InlineData("1:0:0 2:102:9", "1")]        // one that stands still is no place to begin
    [InlineData("1:102:1 2:1:-1 3:0:-1", "2")]
    [InlineData("1:102:1", "1")]
    [InlineData("", "")]
    public void New_players_begin_where_it_is_recommended(string servers, string id) => Assert.Equal(id, Read(servers).GetFirstRecommandServerId());

    [Fact]
    public void The_list_tells_all_addresses()
    {
        var (info, server) = (Read("7:0:1").data, Read("7:0:1").FindOrRecommended("gone"));
        Assert.Equal(("https://files.example/urdata/", "https://news.example/news/", "https://people.example/user/", 3),
            (info.urdataURL, info.announcementURL, info.userURL, info.urDownloadConcurrency));
        Assert.Equal(("Haven", "wss://s7.example/main/", "https://s7.example/lite/"), (server.name, server.mainURL, server.liteURL));
    }
}
