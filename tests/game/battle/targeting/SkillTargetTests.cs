using System.Numerics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class SkillTargetTests : SkillRange
{
    const string anyLane = nameof(STFinder_DistanceInAllEnemyNoTB), ownLane = nameof(STFinder_DistanceInChannelEnemy);

    /// <summary>A finder of its own beside a skill that never casts.</summary>
    static (ISkillTargetFinder, Skill) Looking(SimpleUnit unit, string kind, float reach = 1000)
    {
        var skill = Teach(unit, nameof(SkillFussy), target: $"type='SingleEnemy' castDistance='{reach}'");
        ISkillTargetFinder finder = kind == anyLane ? new STFinder_DistanceInAllEnemyNoTB() : new STFinder_DistanceInChannelEnemy();
        finder.OnNew(skill);
        return (finder, skill);
    }

    [Theory]
    [InlineData(anyLane, "next lane")]
    [InlineData(ownLane, "near")]
    public void One_takes_the_oldest_enemy_in_reach_and_the_other_the_nearest_of_its_lane(string kind, string chosen)
    {
        var (finder, skill) = Looking(lane.Friend(), kind);
        var foes = new Dictionary<string, Unit>
        {
            ["out of reach"] = lane.Foe(y: 1400), ["dead"] = lane.Foe(y: 100), ["next lane"] = lane.Foe(x: 800, y: 0),
            ["far"] = lane.Foe(y: 950), ["near"] = lane.Foe(y: 900),
        };
        foes["dead"].curHp = 0;
        lane.Step(0.1f);
        Assert.Same(foes[chosen], finder.Find(null, skill).single);
    }

    [Theory]
    [InlineData(anyLane, true)]
    [InlineData(ownLane, false)]
    public void An_enemy_that_the_skill_refuses_is_passed_over_or_blocks_the_view(string kind, bool findsTheNext)
    {
        var (finder, skill) = Looking(lane.Friend(), kind);
        ((SkillFussy)skill).refused = lane.Foe(y: 300);
        var next = lane.Foe(y: 600);
        lane.Frame();
        Assert.Same(findsTheNext ? next : null, finder.Find(null, skill)?.single);
    }

    [Fact]
    public void A_target_is_kept_for_a_fifth_of_a_second_unless_it_leaves_the_reach()
    {
        var (finder, skill) = Looking(lane.Friend(), anyLane);
        var (older, younger) = (lane.Foe(y: 1400), lane.Foe(y: 500));
        var target = finder.Find(null, skill);
        older.ResetPosition(new Vector2(0, 800), 180);
        lane.Step(0.15f);
        Assert.Same(younger, finder.Find(target, skill).single);
        lane.Step(0.1f);
        Assert.Same(older, finder.Find(target, skill).single);
        Assert.True(finder.Check(target, skill));

        older.ResetPosition(new Vector2(0, 1000), 180);
        Assert.False(finder.Check(target, skill));
        Assert.Same(younger, finder.Find(target, skill).single);
    }
}

/// <summary>Does nothing, and will not aim at one ship.</summary>
sealed class SkillFussy : Skill
{
    public Unit refused;

    protected override void OnNew() { }
    public override bool CheckTarget(SkillTarget target) => target.single != refused;
}
