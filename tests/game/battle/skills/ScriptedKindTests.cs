/*
 * Runs skills and buffs written in Lua through the same lane as the compiled ones. Scripts writes
 * the files and then starts the TavoLuaManager, which has to happen before a skill is taught. The
 * name "Lua_Ward" leads to the table Ward for a skill and to BuffWard for a buff. One test follows
 * a working pair through damage, death and expiry, the other checks that broken scripts leave the
 * skill cycle and the damage as they were.
 */
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ScriptedKindTests(SkillRange.Gear gear) : SkillRange
{
    void Scripts(params (string Name, string Text)[] files)
    {
        TavoURConfig.devMode = true;
        // Class gives a table whose New returns an empty object that looks its methods up in that
        // table; the scripts below rely on it.
        gear.Content.Write("Lua/Main/Main.lua",
            "function Class() local c = {} c.__index = c function c:New() return setmetatable({}, c) end return c end");
        foreach (var (name, text) in files) gear.Content.Write($"Lua/{name}.lua", text);
        new SceneObject("scripts").Add<TavoLuaManager>().Init();
    }

    [Fact]
    public void A_scripted_skill_hands_out_a_scripted_buff()
    {
        Scripts(("Skill/Ward", """
            Ward = Class()
            function Ward:OnNew(skill) self.share = skill.attr:Get("share", 0) end
            function Ward:OnStartCast(skill) Buff.CreateAndAdd(skill.unit, skill, "Lua_Ward") end
            function Ward:OnCasting(skill) return skill.unit.curHp > 900 end
            """), ("Buff/BuffWard", """
            BuffWard = Class()
            function BuffWard:OnInit(buff) buff.duration = 2 buff.damageByEffect = true end
            function BuffWard:OnDamageBy(buff, attacker, target, from, info, isCrit, damage, modified) return modified * buff.srcSkillLua.share end
            function BuffWard:OnAttackBy(buff, attacker, target, from, info) return info.attack == 13 end
            function BuffWard:OnCalcAttackInfo(buff, plain, buffed) buffed.attack = plain.attack + 5 end
            function BuffWard:OnDyingCheck(buff) buff.unitOn.curHp = 1 return true end
            """));
        var (ship, foe) = (lane.Friend(1000), lane.Foe());
        var skill = Teach(ship, "Lua_Ward", Triggered(9), attr: "share='0.5'");
        lane.Step(0.5f);
        // The buff refuses an attack of exactly 13, so it does 0. The 100 is multiplied by the
        // share of 0.5 that the skill read from its attributes, which leaves 950 hit points, above
        // the 900 that OnCasting asks for.
        Assert.Equal((0, 50, SkillState.Casting), (Strike(foe, ship, 13), Strike(foe, ship, 100), skill.GetSkillState()));
        Assert.Equal(ship.weapon.attackInfo.attack + 5, ship.weapon.attackInfoBuffed.attack);

        // Even halved to 2500 this would kill, but OnDyingCheck sets the ship to 1 hit point and
        // keeps it alive. That is below 900, so the cast ends too.
        Strike(foe, ship, 5000);
        lane.Step(0.1f);
        Assert.Equal((1, SkillState.Cooldown), (ship.curHp, skill.GetSkillState()));
        // By now the buff has outlived its duration of 2, so nothing stops the next blow from
        // killing the ship.
        lane.Step(2);
        Strike(foe, ship, 10);
        lane.Frame();
        Assert.True(ship.isDie);
    }

    [Fact]
    public void A_script_that_fails_or_gives_no_object_does_no_harm()
    {
        Scripts(("Skill/Sick", "Sick = Class() function Sick:OnUpdate() error('sick') end"), ("Buff/BuffHollow", "BuffHollow = {}"));
        var ship = lane.Friend(1000);
        var skill = Teach(ship, "Lua_Sick", Triggered(0.2f));
        // BuffHollow has no New, so no script object comes of it, yet the buff itself is created.
        // Setting damageByEffect by hand draws it into the damage calculation, where the 10 must
        // come through unchanged.
        Buff.CreateAndAdd(ship, null, "Lua_Hollow").damageByEffect = true;
        ship.buffList.Refresh();
        lane.Step(1);
        Assert.Equal((SkillState.Cooldown, 10), (skill.GetSkillState(), Strike(lane.Foe(), ship, 10)));
        // OnUpdate fails again and again during the second, but is logged just once.
        Assert.Collection(log.Lines, line => Assert.Contains("BuffHollow", line), line => Assert.Contains("sick", line));
        log.Lines.Clear();
    }
}
