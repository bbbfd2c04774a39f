using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using Lampwarden.Tests.Framework;

namespace Lampwarden.Tests.Game;

public class ChannelConfigTests
{
    static TavoChlCfg Read(string inside)
    {
        var cfg = new TavoChlCfg();
        cfg.Init(XmlNode.Parse($"<TavoChannelConfig><ChannelName>Harbour</ChannelName>{inside}</TavoChannelConfig>", "channel.xml"));
        return cfg;
    }

    [Fact]
    public void Bridges_without_a_class_are_left_out()
    {
        var cfg = Read("""
            <Ads><Param name="key">a</Param></Ads>
            <Ads><BridgeClassName>Lantern</BridgeClassName><Param name="key">b</Param></Ads>
            """);
        Assert.Equal(["Lantern"], cfg.adsClassNameList);
        Assert.Equal("b", cfg.GetAdsParams("Lantern")["key"]);
        Assert.Null(cfg.GetAdsParams("Other"));
    }

    [Theory]
    [InlineData("<Ads><BridgeClassName>A</BridgeClassName><Param name='k'/><Param name='k'/></Ads>")]
    [InlineData("<AppConfig><Param name='k'>1</Param><Param name='k'>2</Param></AppConfig>")]
    public void The_same_parameter_twice_is_an_error(string inside) => Assert.Throws<InvalidDataException>(() => Read(inside));

    [Fact]
    public void Later_settings_win_and_texts_come_without_quotes()
    {
        var cfg = Read("<AppConfig><Param name='x'>0</Param><Param name='flags'>10</Param></AppConfig>");
        cfg.ReadIni("x=1\r\n#y=2\r\n\r\nno sign\r\nz = a=b\r\n");
        cfg.LoadAppConfigJson(Json.Parse("""{"text":"v","number":3,"flag":true,"thing":{"a":1},"on":"yes"}"""));
        Assert.Equal("x=1 flags=10 z=a text=v number=3 flag=true on=yes", string.Join(' ', cfg.appConfig.Select(s => $"{s.Key}={s.Value}")));
        Assert.Equal([true, false, true, true], cfg.GetAppConfigBoolFlag("flags", "0111"));
        Assert.Equal((true, true, false),
            (cfg.GetAppConfigBool("flag", false), cfg.GetAppConfigBool("on", false), cfg.GetAppConfigBool("text", true)));
        Assert.Equal((3, 7), (cfg.GetAppConfigInt("number", 7), cfg.GetAppConfigInt("text", 7)));
    }

    [Theory]
    [InlineData("", "App/Default/Harbour.ini")]
    [InlineData("<AppConfig><Version/></AppConfig>", "App/Harbour.ini")]
    public void Settings_are_fetched_until_they_have_come_once(string inside, string path)
    {
        using var log = new LogWatch();
        using var folder = new TempFolder();
        using var web = new FileServer(folder.Path);
        var host = new SceneObject("Host").Add<CanvasGroup>();
        var cfg = Read("<AppName>App</AppName>" + inside);
        var ends = "";
        void Fetch()
        {
            var download = host.Run(cfg.LoadAppConfigFromNet(web.Address, () => ends += "ok ", () => ends += "failed "));
            LiveGame.Until(() => download.HasEnded, "it is fetched");
        }

        Fetch();
        var file = Path.Combine(folder.Path, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "x = 1\r\n");
        Fetch();
        Fetch();
        Assert.Equal(("failed ok ok ", "1"), (ends, cfg.GetAppConfig("x", "")));
        Assert.Equal([path, path], web.Asked);
    }
}
