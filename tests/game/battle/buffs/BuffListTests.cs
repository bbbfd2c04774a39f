using Lampwarden.Bench;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class BuffListTests : SkillRange
{
    const string slow = "EngineTearer";

    // Takes ten percent of the speed a level, for two seconds.
    Skill Slower(int level, string generic = "")
    {
        if (!InfoSkill.Names.Contains(slow))
            Define(slow, nameof(SkillAttackDown), generic, attr: "speedDownPercent='10' effectTime='2'",
                more: "<AttrLevelUp speedDownPercent='10'/>");
        return Learn(lane.Foe(), slow, level);
    }

    [Theory]
    [InlineData(2, "", -16, 2)]                       // renewed
    [InlineData(3, "", -24, 2)]                       // replaced
    [InlineData(1, "", -16, 1)]                       // refused
    [InlineData(1, "allowMulti='true'", -24, 2)]      // side by side
    public void A_second_buff_of_one_name_goes_by_its_level(int level, string generic, int speedAdd, float secondsLeft)
    {
        var ship = lane.Friend();
        Buff.CreateAndAdd(ship, Slower(2, generic), slow);
        lane.Step(1);
        Buff.CreateAndAdd(ship, Slower(level), slow);
        Assert.Equal(speedAdd, ship.engine.moveSpeedBuffAdd);
        Assert.Equal(secondsLeft, lane.Until(() => ship.buffList.buffs.Count == 0), 0.04f);
        Assert.Equal(0, ship.engine.moveSpeedBuffAdd);
    }

    [Fact]
    public void On_a_ship_that_is_still_entering_it_waits()
    {
        var ship = lane.Friend();
        ship.state = UnitState.Borning;
        var buff = Buff.CreateAndAdd(ship, Slower(1), slow);
        lane.Step(3);
        Assert.Equal((0, 2), (ship.engine.moveSpeedBuffAdd, buff.leftTime));
        ship.Valid();
        Assert.Equal(-8, ship.engine.moveSpeedBuffAdd);
    }

    [Theory]
    [InlineData("Mark", false, "Mark Other")]
    [InlineData("Mark", true, "Other")]
    [InlineData("Mar", true, "Mark MarkTwo Other")]    // one must have exactly that name
    public void Buffs_are_cancelled_by_a_piece_of_their_name(string text, bool all, string left)
    {
        var ship = lane.Friend();
        foreach (var name in new[] { "Mark", "MarkTwo", "Other" }) Buff.CreateAndAdd(ship, null, "Stealth", name);
        ship.buffList.CancelBuffLike(text, all);
        Assert.Equal(left, string.Join(" ", ship.buffList.buffs.Select(buff => buff.buffName)));
    }

    [Fact]
    public void A_buff_that_its_maker_kept_is_not_handed_out_again_when_it_runs_out()
    {
        var (ship, skill) = (lane.Friend(), Slower(1));
        var kept = Buff.CreateAndAdd(ship, skill, slow);
        lane.Step(2.1f);
        var next = Buff.CreateAndAdd(ship, skill, slow);
        Assert.NotSame(kept, next);
        ship.buffList.CancelBuffWithType(slow);
        Assert.Same(next, BuffManager.Get(slow));
    }

    [Fact]
    public void The_pool_hands_out_the_oldest_and_forgets_the_stale()
    {
        Buff[] idle = [BuffManager.Get("Stealth"), BuffManager.Get("Stealth"), BuffManager.Get("Stealth")];
        foreach (var buff in idle) buff.Free(true);
        idle[0].freeTime = Clock.RealNow - ConfigSystem.recycleRemoveTime - 1;
        BuffManager.Clear();
        Assert.Same(idle[1], BuffManager.Get("Stealth"));
        Assert.IsType<BuffNone>(BuffManager.Get<BuffDodge>("Stealth"));
        Assert.IsType<BuffNone>(Buff.CreateAndAdd(lane.Friend(), null, "Nowhere"));
        Assert.Null(Buff.CreateAndAdd(lane.Friend(), null, ""));
        Assert.Equal(3, log.Lines.Count);
        log.Lines.Clear();
    }

    [Fact]
    public void A_failing_buff_costs_its_calls_and_one_line_for_each_hook()
    {
        var ship = lane.Friend(1000, curHp: 500);
        Bless(ship, "RestoreHp", "hpRecoverPercent='10'");
        Buff.CreateAndAdd<BuffBroken>(ship, null, "Broken");
        lane.Step(1);
        Assert.InRange(ship.curHp, 580, 600);
        Assert.Equal(50, Strike(lane.Foe(), ship, 50));
        log.Expect("Buff.OnUpdate Exception: broken", "Buff.OnDamageBy Exception: broken");
    }

    [Fact]
    public void Auras_and_debuffs_on_hundreds_of_ships_leave_no_garbage()
    {
        Define("Aura", nameof(SkillAuraBuff), info: "buff='AuraAttackSpeedUp'", attr: "attackUpPercent='10' speedUpPercent='10'");
        Define("Mend", nameof(SkillAlienArmor), attr: "hpRecoverPercent='1'");
        var ships = Enumerable.Range(0, 300).Select(i => lane.Friend(x: i % 3 * 800 - 800, y: i * 10 - 1500)).ToArray();
        foreach (var ship in ships) Learn(ship, "Mend");
        foreach (var ship in ships[..6]) Learn(ship, "Aura");
        lane.Step(3);

        // Of skills and buffs alone; every buff runs out and is given anew several times.
        var garbage = 0L;
        for (var frame = 0; frame < 120; frame++)
        {
            lane.Frame();
            garbage += Meter.Garbage(() =>
            {
                foreach (var ship in ships)
                {
                    ship.skillList.Update();
                    ship.buffList.Update();
                }
            });
        }
        Assert.InRange(garbage, 0, 2000);
    }
}

sealed class BuffBroken : Buff
{
    protected override void OnInit() => damageByEffect = true;
    protected override void OnUpdate() => throw new InvalidOperationException("broken");
    public override void OnDamageBy(Unit attacker, in Damage damage, ref int realDamageModify) => OnUpdate();
}
