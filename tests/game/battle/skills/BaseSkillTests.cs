/*
 * Fires base skills on a test lane instead of in a battle, and checks where their shots start and
 * point, or whom they burn. OnBase teaches a skill to the base of one side, Cast aims and triggers
 * it, and lane.Step runs the time. The bomb and missile kinds shoot T_Tracer, and their shots are
 * read back from the shared list Tracer.Shots. The laser is given no bullet, so its test looks at
 * the hit points of ships.
 */
using System.Numerics;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class BaseSkillTests : SkillRange
{
    static List<Tracer.Shot> Shots => Tracer.Shots;

    // Puts a skill on a base. A battle updates it itself; here the base's own list does.
    static BaseSkill OnBase(int side, string kind, string attr, string info = "bullet='T_Tracer'", float duration = 3)
    {
        var skill = (BaseSkill)Teach((SimpleUnit)KzBattle.GetBase(side), kind, Triggered(duration), info, attr);
        skill.playerId = side;
        return skill;
    }

    [Fact]
    public void It_waits_to_be_cast_and_tells_its_listeners_once()
    {
        var (skill, told) = (OnBase(0, nameof(SkillBaseBigBomb), ""), 0);
        skill.name = "BaseBigBomb";
        skill.onCastNotify += _ => told++;
        lane.Step(1);
        // The tuple is evaluated from left to right: the first Cast succeeds, the second is
        // refused because the skill is already casting, and only then is the counter read.
        Assert.Equal((true, false, 1), (skill.Cast(), skill.Cast(), told));
        Assert.Equal(new Vector2(-800, -2450), Shots.Single().From);
    }

    static void Cast(BaseSkill skill, int way = 0, Vector2 point = default)
    {
        (skill.name, skill.castChannel, skill.castPosition) = ("BaseLaser", way, point);    // a name that has a text
        Assert.True(skill.Cast());
    }

    /// <summary>
    /// Launch points lie 120 apart from 500 to 1100, which takes six shots; the seventh turns back
    /// to 980. A count of zero must simply fire nothing.
    /// </summary>
    [Theory]
    [InlineData(0, new float[0])]
    [InlineData(1, new float[] { 500 })]
    [InlineData(7, new float[] { 500, 620, 740, 860, 980, 1100, 980 })]
    public void The_array_combs_its_lane(int count, float[] xs)
    {
        Cast(OnBase(1, nameof(SkillBaseAOEMissleArray), $"attackCount='{count}'"), way: 2);
        lane.Step(3.1f);
        Near(xs, Shots.Select(shot => shot.From.X));
        // An angle of 180 and one of -180 are the same direction, hence the absolute value.
        Assert.All(Shots, shot => Assert.Equal((2400, 180), (shot.From.Y, Math.Abs(shot.Angle))));
    }

    /// <summary>
    /// Four shots make a fan with 40 degrees between neighbours. Side 1 fires the same fan turned
    /// by 180, so 20 becomes 200, which reads as -160, and 60 becomes -120.
    /// </summary>
    [Theory]
    [InlineData(0, new float[] { -60, -20, 20, 60 })]
    [InlineData(1, new float[] { -160, -120, 120, 160 })]
    public void The_fans_open_towards_the_enemy(int side, float[] angles)
    {
        Cast(OnBase(side, nameof(SkillBaseAOEMissleCircle), "attackCount='4' circleCount='2'"));
        // One second in, only the first of the two fans is out; by 3.5 seconds, past the duration
        // of 3, both are, which makes 2 x 4 = 8 shots.
        lane.Step(1);
        Near(angles, Shots.Select(shot => shot.Angle).Order());
        lane.Step(2.5f);
        Assert.Equal(8, Shots.Count);
    }

    [Fact]
    public void The_rain_falls_into_its_circle()
    {
        var center = new Vector2(300, 700);
        Cast(OnBase(0, nameof(SkillBaseAOEMissleGroup), "attackCount='20'", "bullet='T_Tracer' castRadius='250'"), point: center);
        lane.Step(3.1f);
        // Counting distinct points proves two things at once: all 20 lie within the radius and no
        // two are the same.
        Assert.Equal(20, Shots.Select(shot => shot.Attack.positionDest).Distinct().Count(point => Vector2.Distance(point, center) <= 250));
        Assert.All(Shots, shot => Assert.Equal(shot.Attack.positionDest.X, shot.From.X));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_laser_burns_the_whole_length_of_its_lane_and_no_other(int side)
    {
        SimpleUnit Enemy(float x, float y) => side == 0 ? lane.Foe(100000, x: x, y: y) : lane.Friend(100000, x: x, y: y);
        // Two ships stand near opposite ends of the lane at x -800 and the third in the middle
        // lane, which must stay unhurt.
        SimpleUnit[] ships = [Enemy(-800, -1500), Enemy(-800, 1500), Enemy(0, 0)];
        Cast(OnBase(side, nameof(SkillBaseLaser), "attack='10' attackCount='20'", info: "", duration: 12));
        lane.Step(13);
        Assert.Equal([true, true, false], ships.Select(ship => ship.curHp < ship.hp));
    }
}
