using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Where a skill will strike: a dial that spins, and a slower one inside it.</summary>
public class Kz2SkillCastIndicator : Component
{
    float t1, t2;

    protected override void Frame()
    {
        t1 = (t1 + 180 * Clock.Delta) % 360;
        t2 = (t2 + 45 * Clock.Delta) % 360;
        Object.Angle = t1;
        Object.Child(0).Angle = t2;
    }
}

/// <summary>
/// The light behind a ship on show. After a random wait it begins to drift between sizes. Nothing uses it at present.
/// </summary>
public class KzUnitBGLight : Component
{
    const float growth = 0.1f;

    bool begin;
    float destScale, waitLeft;

    protected override void Enabled() => waitLeft = Dice.Looks.Range(0.2f, 2.2f);

    protected override void Frame()
    {
        if (waitLeft > 0)
        {
            waitLeft -= Clock.Delta;
            if (waitLeft <= 0) Begin();
        }
        if (!begin) return;
        var scale = Object.LocalScale.X;
        if (MathF.Abs(destScale - scale) < 0.01f) ChooseScale();
        Object.LocalScale = new Vector2(Maths.MoveTowards(scale, destScale, growth * Clock.Delta));
    }

    void Begin()
    {
        begin = true;
        ChooseScale();
        if (Get<Animator>() is not { } animator) return;
        animator.SetBool("Begin", true);
        animator.Speed = Dice.Looks.Range(0.3f, 0.5f);
    }

    void ChooseScale() => destScale = Dice.Looks.Range(0.7f, 1.3f);
}

/// <summary>Stands upright on the screen, however the camera or its parent turns. Nothing uses it at present.</summary>
public class CameraBillboard : Component
{
    /// <summary>The camera that the object faces; without one it is the main camera.</summary>
    public Camera targetCamera;

    protected override void Late()
    {
        var camera = targetCamera != null ? targetCamera : Camera.Main;
        if (camera != null) Object.Angle = camera.Object.Angle;
    }
}

/// <summary>Stands upright on the screen and goes along with another object. Nothing uses it at present.</summary>
public class CameraBillboardFollow : CameraBillboard
{
    public SceneObject target;
    public Vector3 offset;

    protected override void Late()
    {
        base.Late();
        if (target != null) Object.Position = target.Position + offset;
    }
}
