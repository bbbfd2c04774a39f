using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Framework.TavoDir2D;

namespace Lampwarden.Tests.Framework;

public class DirectionTests
{
    static readonly Vector2 up = Vector2.UnitY, right = Vector2.UnitX;

    static void Near(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 1e-5f, $"{actual} is not {expected}");

    [Fact]
    public void Up_is_zero_and_left_is_ninety()
    {
        Near(up, AngleToDir(0));
        Near(-right, AngleToDir(90));
        Assert.Equal(90, DirToAngle(-right), 0.001);
        Assert.Equal(-90, Angle(up, right), 0.001);
        Assert.True(AtLeftOrRight(up, right));
        Near(up, Rotate(right, 90));
        Near(up, Rotate90(right, 1));
        Near(-up, Rotate90(right, 0));
        Assert.Equal(10, CalAngle(AngleToDir(355), 5), 0.001);
        Assert.True(IsSameDir(up, up * 3) && !IsSameDir(up, 360) && IsAlmostSameDir(up, AngleToDir(4)));
        Assert.False(DistanceLessThan(Vector2.Zero, new Vector2(3, 4), 5));
        Assert.Equal(0, TavoMath.DirToAngle(new Vector3(1, 0, 7)));
    }

    [Fact]
    public void A_turret_turns_by_its_speed_and_tells_its_arrival_a_call_later()
    {
        GameLoop.Step(0.1f);
        var angle = 350f;
        Assert.False(RotateToDir(AngleToDir(5), ref angle, 100));
        Assert.Equal(360, angle, 0.001);
        Assert.False(RotateToDir(AngleToDir(5), ref angle, 100));
        Assert.True(RotateToDir(AngleToDir(5), ref angle, 100));

        var turret = new SceneObject("turret") { Angle = 20 };
        var left = true;
        Assert.False(RotateToDir2(AngleToDir(5), turret, 100, ref left));
        Assert.Equal((10f, false), (MathF.Round(turret.Angle, 3), left));
        Assert.True(RotateToDir(5, turret, 100));
        turret.Destroy();
    }

    [Fact]
    public void Lines_meet_circles_and_each_other()
    {
        Assert.True(TavoMath2D.RayIntersectionCircle(Vector2.Zero, right, new(5, 1), 1));
        Assert.True(TavoMath2D.RayIntersectionCircle(Vector2.Zero, right, new(-5, 0), 1));
        Assert.False(TavoMath2D.RayIntersectionCircle(Vector2.Zero, right, new(5, 1.1f), 1));
        Assert.False(TavoMath2D.RayIntersectionCircle(Vector2.Zero, Vector2.Zero, new(5, 1), 9));

        Vector2 point = default;
        Assert.Equal(1, TavoMath2D.LineIntersection(Vector2.Zero, new(2, 2), new(0, 2), new(2, 0), ref point));
        Near(Vector2.One, point);
        Assert.Equal(-1, TavoMath2D.LineIntersection(Vector2.Zero, Vector2.One, new(3, 0), new(2, 1), ref point));
        Near(new(1.5f, 1.5f), point);
        Assert.Equal(0, TavoMath2D.LineIntersection(Vector2.Zero, Vector2.One, new(3, 0), new(4, 1), ref point));
        Assert.Equal(3, TavoMath2D.DistancePointToLine(Vector2.Zero, right, new(7, -3)));

        Assert.Empty(TavoMath2D.TangentLineToCircleThroughPoint(Vector2.Zero, 2, Vector2.One));
        Assert.All(TavoMath2D.TangentLineToCircleThroughPoint(Vector2.Zero, 1, new(3, 0)), ray =>
            Assert.Equal(1, TavoMath2D.DistancePointToLine(ray.Origin, ray.Origin + ray.Direction, new(3, 0)), 0.0001));
    }
}
