using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PathAgentTests
{
    [Theory]
    [InlineData(-80, true)]
    [InlineData(0, false)]    // within the wall
    public void An_agent_goes_round_a_wall_and_stops_at_its_goal(float goalX, bool arrives)
    {
        var wall = new SceneObject("Wall").Add<BoxCollider>();
        var agent = Resources.Load<Template>("Prefab/UnitMisc/PathAgent").Copy(new Vector3(80, 0, 0)).Get<RVO2DPathAI>();
        var goal = new Vector2(goalX, 0);
        agent.SetTarget(goal);
        for (var frame = 0; frame < 900; frame++)
        {
            GameLoop.Step(1 / 60f);
            Assert.False(wall.Contains(agent.Object.Position2));
        }
        Assert.True(Vector2.Distance(arrives ? goal : new Vector2(80, 0), agent.Object.Position2) < 2);
        Assert.Equal(!arrives, agent.inMovig);
    }

    [Fact]
    public void The_placer_sends_a_column_on_its_way()
    {
        var placer = new SceneObject("Crowd").Add<RVO2DAgentPlacer>();
        (placer.agents, placer.prefab) = (3, Resources.Load<Template>("Prefab/UnitMisc/PathAgent"));
        for (var frame = 0; frame < 120; frame++) GameLoop.Step(1 / 60f);
        Assert.Equal(3, placer.Object.OfChildren<RVO2DPathAI>().Count(agent => agent.Object.Position2.X < 40));
    }
}
