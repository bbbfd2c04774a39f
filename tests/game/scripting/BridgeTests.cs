using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class BridgeTests
{
    const string main = """
        heard = ''
        local function Hear(word) return function() heard = heard .. word .. ' ' end end
        Lamp = { New = function(class) return setmetatable({}, { __index = class }) end,
          Awake = function(self, object) heard = heard .. 'awake-' .. object.Name .. ' ' end,
          Start = Hear('start'), Update = Hear('update'), OnEnable = Hear('on'), OnDisable = Hear('off'), OnDestroy = Hear('end'),
          OnMessage = function(self, message) heard = heard .. message.name .. '-' .. message.body .. ' ' end }
        Other = { New = function() return {} end }
        Panel = { Start = Hear('start'), OnDestroy = Hear('end'), New = function() return { is = 'panel' } end,
          Awake = function(panel)
            panel:Find('Title'):Get('Text').Content = 'Wick'
            panel:Find('OK'):Get('Button').Click = Hear('click')
            AppFacade.instance.controller:RegisterViewCommand(panel:Get('TavoLuaModuleUIView'), { 'Friend.Refresh' })
          end,
          OnMessage = function(message) heard = heard .. message.name .. ' ' end }
        """;

    [Fact]
    public void An_object_lives_by_a_script_class()
    {
        using var scripts = new ScriptFolder(main);
        var thing = new SceneObject("Wick");
        var bridge = thing.Add<TavoLuaClassBridge>();
        var made = bridge.LuaAwake("Lamp");
        Assert.Same(made, bridge.LuaAwake("Other"));
        GameLoop.Step(0.01f);
        thing.IsOn = false;
        thing.Destroy();
        GameLoop.Step(0.01f);
        Assert.Equal("awake-Wick start update off end ", scripts.Value<string>("heard"));
    }

    [Fact]
    public void A_missing_class_is_told_and_leaves_the_object_alone()
    {
        using var scripts = new ScriptFolder("Half = {}");
        using var log = new LogWatch();
        var thing = new SceneObject("Wick");
        var bridge = thing.Add<TavoLuaClassBridge>();
        Assert.Null(bridge.LuaAwake("Half"));
        Assert.Contains("TavoLuaClassBridge: New function no found, class=Half", log.Lines.Single());
        GameLoop.Step(0.01f);
        thing.Destroy();
    }

    [Fact]
    public void Panels_of_scripts_show_texts_and_hear_clicks_and_messages()
    {
        using var scripts = new ScriptFolder(main);
        using var content = new ContentFolder(onTop: true);
        content.Write("GUI/Prefab/Panel.xml",
            "<Object name='whatever' at='5 5'><Object name='Title'><Text/></Object><Object name='OK'><Button/></Object></Object>");
        AppFacade.Init();
        var root = new SceneObject("Root");
        var views = TavoLuaUIViewManager.Create(root);
        Assert.Null(views.CreatePanel("Nowhere", "Panel"));
        Assert.Equal("panel", views.CreatePanel("Root", "Panel").GetText("is"));
        var panel = root.Find("Panel");
        Assert.Equal(default, panel.LocalPosition);
        Assert.Equal("Wick", panel.Find("Title").Get<Text>().Content);
        panel.Find("OK").Get<Button>().Click();

        AppFacade.instance.SendMessageCommand("Friend.Refresh", 3);
        root.Destroy();
        AppFacade.instance.SendMessageCommand("Friend.Refresh", 3);
        Assert.Equal("click Friend.Refresh end ", scripts.Value<string>("heard"));
    }
}
