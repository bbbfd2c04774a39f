using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ScriptHostTests
{
    [Fact]
    public void A_file_runs_once_unless_it_failed()
    {
        using var scripts = new ScriptFolder("count = 0", ("Skill/_ice/Frost", "count = count + 1"));
        scripts.Host.DoFile("Skill/Frost");
        scripts.Host.DoFile("Skill/Frost");
        Assert.Equal(1, scripts.Value<int>("count"));

        Assert.Throws<LuaError>(() => scripts.Host.DoFile("Late"));
        scripts.Write("Late", "count = count + 10");
        scripts.Host.DoFile("Late");
        Assert.Equal(11, scripts.Value<int>("count"));
    }

    [Fact]
    public void Functions_are_found_in_modules_and_missing_ones_are_skipped()
    {
        using var scripts = new ScriptFolder("""
            Items = { Use = function(n) used = n end }
            Ship = {
                New = function(class) return setmetatable({ name = 'Wick' }, { __index = class }) end,
                Hail = function(self, who) return self.name .. ' hails ' .. who end,
            }
            Empty = {}
            """);
        scripts.Host.Call("Items.Use", 7);
        scripts.Host.Call("Items.Sell");
        scripts.Host.Call("Nobody.Here");
        Assert.Equal((7, 0, null), (scripts.Value<int>("used"), scripts.Host.Invoke<int>("Missing"), scripts.Host.GetFunction("Items.Sell")));

        var ship = scripts.Host.CreateLuaObject("Ship");
        Assert.Equal("Wick hails Tallow", ship.GetFunction("Hail").Invoke<string>(ship, "Tallow"));
        Assert.Null(scripts.Host.CreateLuaObject("Empty"));
        using var log = new LogWatch();
        Assert.Null(scripts.Host.CreateLuaObject("Shipp"));
        log.Expect("The scripts have no table \"Shipp\".");
    }

    [Theory]
    [InlineData("io")]
    [InlineData("os.execute")]
    [InlineData("os.remove")]
    [InlineData("load")]
    [InlineData("loadstring")]
    [InlineData("dofile")]
    [InlineData("debug")]
    [InlineData("string.dump")]
    [InlineData("TavoResourceManager.instance.LoadText")]
    [InlineData("TavoFile")]
    [InlineData("TavoSecurity")]
    public void Scripts_reach_nothing_outside_the_game(string name)
    {
        using var scripts = new ScriptFolder();
        Assert.True(scripts.Value<bool>($"not pcall(function() if {name} == nil then error() end end)"));
    }

    [Fact]
    public void An_object_of_no_known_class_can_only_be_handed_on()
    {
        using var scripts = new ScriptFolder("mark = KzWorldData.user");
        KzWorldData.user.nickName = "Wick";
        Assert.True(scripts.Value<bool>("mark == KzWorldData.user and not pcall(function() return mark.nickName end)"));
        Assert.DoesNotContain("Wick", scripts.Value<string>("tostring(mark)"));
    }

    [Theory]
    [InlineData("Add('Camera')")]
    [InlineData("add('Camera')")]
    [InlineData("getType()")]
    public void Another_spelling_passes_no_guard(string call)
    {
        using var scripts = new ScriptFolder();
        Assert.True(scripts.Value<bool>($"not pcall(function() SceneObject('x'):{call} end)"));
    }

    [Fact]
    public void No_object_leads_to_its_type()
    {
        using var scripts = new ScriptFolder();
        Assert.Equal("x", scripts.Value<string>("SceneObject('x').Name"));
        Assert.True(scripts.Value<bool>("not pcall(function() return SceneObject('x').GetType end)"));
    }

    [Theory]
    [InlineData("../secret")]
    [InlineData("/etc/hostname")]
    [InlineData("Main/../../secret")]
    public void Names_do_not_lead_out_of_the_scripts(string name)
    {
        using var scripts = new ScriptFolder();
        scripts.Write("../secret", "stolen = true");
        Assert.False(scripts.Host.loader.HasFile(name));
        Assert.Throws<LuaError>(() => scripts.Host.DoFile(name));
    }

    [Fact]
    public void Compiled_code_is_refused()
    {
        using var scripts = new ScriptFolder("", ("Text", "MoonSharp_dump_b64::HU1PT04jDRp/UAEBBAAV"), ("Bytes", "\u001BLua"));
        foreach (var file in new[] { "Text", "Bytes" })
            Assert.EndsWith("is no readable script.", Assert.Throws<LuaError>(() => scripts.Host.DoFile(file)).Message);
    }

    [Fact]
    public void A_handler_hears_of_an_error_and_only_known_components_can_be_added()
    {
        using var scripts = new ScriptFolder();
        Assert.Equal("heard", scripts.Value<string>("select(2, xpcall(error, function() return 'heard' end, 'torn'))"));
        Assert.Contains("no component", scripts.Value<string>("select(2, pcall(function() SceneObject('x'):Add('Camera') end))"));
        Assert.True(scripts.Value<bool>("SceneObject('x'):Add('TavoModalDialog') ~= nil"));
    }

    [Fact]
    public void A_listener_that_fails_starves_no_other_and_nothing_goes_on_after_closing()
    {
        using var log = new LogWatch();
        using var scripts = new ScriptFolder("""
            UpdateEvent:Add(function() error('torn') end)
            UpdateEvent:Add(function() heard = true end)
            WrapLuaCoroutine(function() WaitForSeconds(0.5) SceneObject('Ghost') end)
            """);
        GameLoop.Step(0.1f);
        Assert.True(scripts.Value<bool>("heard"));
        scripts.Host.Close();
        for (var i = 0; i < 10; i++) GameLoop.Step(0.1f);
        Assert.Null(Scene.Find("Ghost"));
    }

    [Theory]
    [InlineData("InfoFaction.factions[1].MainColor = 'FF0000FF'")]
    [InlineData("InfoFaction.factions:Clear()")]
    [InlineData("InfoSkill.Get('BaseLaser').attrBase:Clear()")]
    [InlineData("KzUnitConfigDefine.Get('Human_Fighter').buildPoint = 0")]
    [InlineData("Common.qualityColors:Clear()")]
    [InlineData("Common.factions = nil")]
    public void Scripts_read_tables_and_change_nothing(string change)
    {
        Tables.Load();
        using var scripts = new ScriptFolder();
        Assert.True(scripts.Value<bool>($"not pcall(function() {change} end)"));
        Assert.Equal(InfoSkill.Get("BaseLaser").attrBase.GetInt("attack", 0),
            scripts.Value<int>("InfoSkill.Get('BaseLaser').attrBase:GetInt('attack', 0)"));
    }

    [Fact]
    public void Scripts_read_and_write_json()
    {
        using var scripts = new ScriptFolder();
        const string text = """[[1,-2.5],{"a":null,"b":"é\n","c":[true]}]""";
        Assert.Equal(text, scripts.Value<string>($"require('cjson').encode(require('cjson').decode([==[{text}]==]))"));
        Assert.True(scripts.Value<bool>("require('cjson.safe').decode('{') == nil"));
        Assert.True(scripts.Value<bool>("not pcall(function() local t = {} t.t = t require('cjson').encode(t) end)"));
    }

    [Fact]
    public void Scripts_that_fail_leave_the_others_alone()
    {
        using var scripts = new ScriptFolder("""
            function Wrong() local a = nil return a.b end
            function Caught() return pcall(function() Vector3().Nonsense() end) end
            """);
        Assert.StartsWith("Lua/Main/Main.lua:1  attempt to index", Assert.Throws<LuaError>(() => scripts.Host.Call("Wrong")).Message);
        Assert.False(scripts.Host.Invoke<bool>("Caught"));
        Assert.Equal(4, scripts.Value<int>("2 + 2"));
    }

    [Fact]
    public void The_game_and_its_scripts_hand_each_other_objects_and_functions()
    {
        using var scripts = new ScriptFolder("""
            function Build(parent)
              local ship = SceneObject('Skiff', parent)
              ship.LocalPosition = Vector3(3, 4, 0)
              return ship
            end
            function Fill(list) list:Add(5) list:Add(7) return list.Count end
            """);
        var parent = new SceneObject("yard");
        var ship = scripts.Host.GetFunction("Build").Invoke<SceneObject>(parent);
        Assert.Equal((parent, 4f), (ship.Parent, ship.LocalPosition.Y));

        var list = new List<int>();
        Assert.Equal(2, scripts.Host.GetFunction("Fill").Invoke<int>(list));
        Assert.Equal([5, 7], list);

        // Classes within others are found in them.
        Assert.Equal(1, scripts.Value<int>("KzMissionList.Mission().level"));
        Assert.True(scripts.Value<bool>("KzMissionList.Quest().time == 300 and KzUnitAI.Cmd ~= nil and AttackUtils.AttackRangeFilter ~= nil"));

        // A condition that the game asks is a function of the script.
        Assert.True(scripts.Value<bool>("Wait.Until(function() return 1 < 2 end).IsOver"));
        parent.Destroy();
    }

    [Theory]
    [InlineData("quest.quest1 == MissionQuestType.DestroyBase and quest.quest1 ~= MissionQuestType.WinInTime")]
    [InlineData("quest.loseQuest2 == 1")]     // scripts know the class of this one by no name
    [InlineData("InfoBullet.types.Count > 0 and InfoBullet.Get(InfoBullet.types[0]) ~= nil")]
    public void Scripts_compare_and_count_what_the_game_gives_them(string check)
    {
        Tables.Load();
        using var scripts = new ScriptFolder("quest = KzMissionList.Quest()");
        Assert.True(scripts.Value<bool>(check));
    }

    [Fact]
    public void What_is_destroyed_is_nothing_to_scripts()
    {
        using var scripts = new ScriptFolder("function IsGone(thing, list) return thing == nil and list[0] == nil and list[1].Name == 'here' end");
        var (gone, here) = (new SceneObject("gone"), new SceneObject("here"));
        gone.Destroy();
        Assert.True(scripts.Host.GetFunction("IsGone").Invoke<bool>(gone, new List<SceneObject> { gone, here }));
        here.Destroy();
    }

    [Fact]
    public void Scripts_wait_and_have_their_share_of_every_frame()
    {
        using var scripts = new ScriptFolder("""
            frames = 0
            UpdateEvent:Add(function() frames = frames + 1 end)
            done = 'no'
            WrapLuaCoroutine(function(word) WaitForSeconds(0.5) done = word end, 'yes')
            local late = WrapLuaCoroutine(function() WaitForSeconds(0.2) done = 'late' end)
            StopCoroutine(late)
            """);
        for (var i = 0; i < 4; i++) GameLoop.Step(0.1f);
        Assert.Equal(("no", 4), (scripts.Value<string>("done"), scripts.Value<int>("frames")));
        for (var i = 0; i < 3; i++) GameLoop.Step(0.1f);
        Assert.Equal("yes", scripts.Value<string>("done"));
    }
}
