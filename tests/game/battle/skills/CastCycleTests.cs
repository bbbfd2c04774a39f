/*
 * Follows a skill through its states of casting, cooldown and ready, and through what disturbs
 * them: cancelling, death, a lost target, a rival in its group, a stronger copy or an exception.
 * The tests teach a SkillDiary, which writes a word into Told at each hook, so the order of events
 * can be compared as one string. Diary attaches it with given settings, and lane.Step or
 * lane.Until moves the time. The last tests use real units and effect tables to check that beams
 * and effects come and go with their skills.
 */
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class CastCycleTests : SkillRange
{
    const string finder = "type='SingleEnemy' finder='STFinder_DistanceInAllEnemyNoTB' castDistance='500'";

    static SkillDiary Diary(SimpleUnit unit, string generic, string target = "") =>
        (SkillDiary)Teach(unit, nameof(SkillDiary), generic, target: target);

    [Fact]
    public void A_triggered_skill_casts_rests_and_casts_again_in_the_frame_that_its_cooldown_ends()
    {
        var skill = Diary(lane.Friend(), Triggered(duration: 1, cooldown: 4));
        lane.Step(2);
        Assert.Equal(("start end", SkillState.Cooldown, 4), (skill.Told, skill.GetSkillState(), skill.GetTotalTime()));
        // After 2 seconds the cast has used 1 and the cooldown 1 of its 4, so 3 / 4 is left.
        Assert.Equal(0.75f, skill.GetLeftRatio(), 0.02f);
        Assert.False(skill.Cast());
        lane.Until(() => skill.Told.Contains("ready"));
        // Until stops in the frame that brings "ready", and "start" is already there, so no frame
        // is lost between the two.
        Assert.Equal("start end ready start", skill.Told);
    }

    /// <summary>
    /// An active skill waits for Cast and can be cancelled without further settings; a triggered
    /// one starts by itself and needs cancelable for that.
    /// </summary>
    [Theory]
    [InlineData("mode='Active' cooldown='4'", false, true)]
    [InlineData("mode='TriggerCast' duration='9' cooldown='4' cancelable='true'", true, true)]
    [InlineData("mode='TriggerCast' duration='9' cooldown='4'", true, false)]
    public void A_cancelled_cast_is_followed_by_the_whole_cooldown(string generic, bool castsItself, bool cancels)
    {
        var skill = Diary(lane.Friend(), generic);
        lane.Frame();
        Assert.Equal(!castsItself, skill.Cast());
        // Five seconds is longer than the cooldown of 4, so a cooldown counted from the start of
        // the cast would be over by now. The full 4 below shows that it is counted from the
        // cancel.
        lane.Step(5);
        Assert.Equal(cancels, skill.Cancel());
        Assert.Equal(cancels ? SkillState.Cooldown : SkillState.Casting, skill.GetSkillState());
        if (cancels) Assert.Equal(4, skill.GetLeftTime());
    }

    /// <summary>
    /// A duration and cooldown of 50 cannot run out within these two frames, so the "end" can only
    /// come from the death.
    /// </summary>
    [Theory]
    [InlineData("mode='TriggerCast' duration='50' cooldown='50'", "start end start")]    // no "ready" between the lives
    [InlineData("mode='Passive'", "start end start")]
    [InlineData("mode='Special'", "")]
    public void Death_ends_a_cast_and_the_next_life_begins_anew(string generic, string told)
    {
        var ship = lane.Friend();
        var skill = Diary(ship, generic);
        lane.Frame();
        Reborn(ship);
        lane.Frame();
        Assert.Equal(told, skill.Told);
        Assert.False(skill.Cast() || skill.Cancel());
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("allowNoTargetCast='true'", true)]
    public void Without_a_target_it_never_casts_by_itself(string allowance, bool mayBeCast)
    {
        var skill = Diary(lane.Friend(), Triggered(), $"{finder} {allowance}");
        // The foe stands beyond the castDistance of 500. The allowance lets a direct Cast through
        // without a target, but the skill still does not start on its own.
        lane.Foe(y: 900);
        lane.Step(1);
        Assert.Equal("", skill.Told);
        Assert.Equal(mayBeCast, skill.Cast());
    }

    [Fact]
    public void A_cast_that_watches_its_target_ends_with_it()
    {
        var skill = Diary(lane.Friend(), Triggered(duration: 9) + " checkTargetOnCasting='true'", finder);
        var foe = lane.Foe();
        lane.Step(1);
        Assert.Equal("start", skill.Told);
        // The duration is 9, so an end within the next half second can only be due to the dead
        // target.
        foe.curHp = 0;
        lane.Step(0.5f);
        Assert.Equal("start end", skill.Told);
    }

    [Fact]
    public void Skills_of_one_group_take_turns()
    {
        var ship = lane.Friend();
        // ToArray matters: without it each later Select would run the query again and teach the
        // ship three more skills.
        var skills = new[] { "a", "a", "b" }.Select(group => Diary(ship, $"{Triggered(duration: 1)} exclusive='{group}'")).ToArray();
        lane.Step(0.5f);
        Assert.Equal(["start", "", "start"], skills.Select(skill => skill.Told));
        lane.Step(1);
        Assert.Equal(["start end", "start", "start end"], skills.Select(skill => skill.Told));
    }

    /// <summary>
    /// Learning levels 2, 3 and 1 leaves only 3: it replaces the 2, and the 1 is turned away. With
    /// allowMulti even equal levels stay side by side.
    /// </summary>
    [Theory]
    [InlineData("", new[] { 2, 3, 1 }, new[] { 3 })]
    [InlineData("allowMulti='true'", new[] { 2, 2 }, new[] { 2, 2 })]
    public void Of_one_name_the_strongest_stays(string generic, int[] learned, int[] kept)
    {
        var ship = lane.Friend();
        Define("T", nameof(SkillDiary), generic);
        var first = (SkillDiary)learned.Select(level => Learn(ship, "T", level)).ToArray()[0];
        Assert.Equal(kept, ship.skillList.skills.Select(skill => skill.level));
        ship.buffList.Refresh();
        // A skill that was pushed out must no longer hear of buff changes, while one still in the
        // list must.
        Assert.Equal(ship.skillList.skills.Contains(first), first.HasHeardBuffs);
    }

    [Theory]
    [InlineData("SkillNowhere", "no skill class is called SkillNowhere")]
    [InlineData("SkillGuardModule", "use SkillPartGuardModule")]
    public void What_cannot_be_made_is_logged_and_stood_in_for_on_request(string kind, string why)
    {
        var ship = lane.Friend();
        Define("T", kind);
        Assert.Null(Learn(ship, "T"));
        var standIn = SkillFactory.Create(new SkillInfo("T", ship.part, 0, 0, -1, ""), ship, ship.part, true);
        standIn.OnUpdate();
        Assert.Equal(("T", false, false), (standIn.name, standIn.Cast(), standIn.Cancel()));
        // Learn and Create each log the reason once, which makes two lines.
        Assert.Equal(2, log.Lines.RemoveAll(line => line.Contains("Create Skill fail : T:" + why)));
    }

    [Fact]
    public void A_failing_skill_costs_its_calls_and_one_line_for_each_hook()
    {
        var ship = lane.Friend();
        var (broken, sound) = (Diary(ship, Triggered(1, 4)), Diary(ship, Triggered(1, 4)));
        broken.Fails = true;
        // In 7 seconds the cast starts at 0, ends at 1, is ready and starts again at 5 and ends at
        // 6. Start and end therefore throw twice, yet the log holds one line for each, and the
        // timing matches that of the sound skill.
        lane.Step(7);
        Assert.Equal(sound.Told, broken.Told);
        log.Expect("Skill.OnStartCast Exception: start", "Skill.OnEndCast Exception: end", "Skill.OnReady Exception: ready");
    }

    [Fact]
    public void A_new_calculation_leaves_no_beams_of_the_old_skills()
    {
        var medic = lane.Friend("Human_Medic");
        medic.Recalc();
        lane.Frame();
        // Inactive links are counted too, so one left behind by a discarded skill would show up as
        // a fourth.
        Assert.Equal(3, medic.Object.AllBelow<MedicLink>(inactiveToo: true).Count);
    }

    [Fact]
    public void A_use_effect_calls_back_on_real_time()
    {
        Define("T", nameof(SkillDiary), more: """
            <UseEffect effect="Glow"/><EffectList><Effect name="Glow" effectType="Medic" playMode="OneOff" execTimePoint="0.5"/></EffectList>
            """);
        var (skill, hasCome) = (Learn(lane.Friend(), "T"), false);
        // Game time stands still here, so the callback at execTimePoint 0.5 can only come if
        // effects run on real time.
        Lampwarden.Engine.Clock.Scale = 0;
        skill.UseAnimAndEffect(() => hasCome = true);
        Assert.Equal(0.5f, lane.Until(() => hasCome), 0.04f);
        Assert.NotNull(skill.UseEffect("Glow"));
        Assert.Null(skill.UseEffect("Nothing"));
    }

    [Fact]
    public void A_cast_shows_the_effect_of_its_table()
    {
        var ship = lane.Friend("Human_Tank");
        lane.Step(0.1f);
        Assert.Empty(ship.Object.AllBelow<PS2EffectOneOff>());
        // The tank's own skill stays silent at full health and casts once it is down to a quarter.
        ship.curHp = ship.hp / 4;
        lane.Step(0.1f);
        Assert.Single(ship.Object.AllBelow<PS2EffectOneOff>());
    }
}

/// <summary>
/// A skill that records its hooks in Told and, with Fails set, throws from each hook that notes a
/// word. It lets a test compare the order of events and see how the caller copes with exceptions.
/// </summary>
sealed class SkillDiary : Skill
{
    public string Told = "";
    public bool Fails, HasHeardBuffs;

    void Note(string word)
    {
        // The word is written before the throw, so a failing skill still leaves a full record;
        // Trim drops the space in front of the first word.
        Told = $"{Told} {word}".Trim();
        if (Fails) throw new InvalidOperationException(word);
    }

    protected override void OnNew() { }
    protected override void OnReady() => Note("ready");
    protected override void OnBuffChange() => HasHeardBuffs = true;

    protected override void OnStartCast()
    {
        // The base runs first, so its own work is done even when Note throws.
        base.OnStartCast();
        Note("start");
    }

    protected override void OnEndCast()
    {
        base.OnEndCast();
        Note("end");
    }
}
