using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A planet that opens the book at its page.</summary>
public class PlantManager : MapMarker
{
    public string plantName = "";

    protected override void OnTap(Vector2 point)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        if (plantName != null) BookMainPanel.ShowWindow(Common.Book, "Story", plantName);
    }
}

/// <summary>Lets a planet spin, and circle another at the distance at which it was put.</summary>
public class PlantMotion : Component
{
    /// <summary>The degrees that it turns in RotationTime seconds. A flat picture shows only those about z.</summary>
    public Vector3 RotationAxis;
    public float RotationTime = 10;

    public SceneObject RevolutionTarget;

    /// <summary>Degrees a second.</summary>
    public float RevolutionSpeed = 50;

    /// <summary>How far the middle of the orbit lies from the target, and how much the orbit is stretched.</summary>
    public float XDeviation, YDeviation, ZDeviation, XRotateSpeed = 1.2f, YRotateSpeed = 1, ZRotateSpeed;
    public bool isRandomAngle = true;

    float _radius, _Angle;

    protected override void Created()
    {
        if (RevolutionTarget != null) _radius = Vector3.Distance(RevolutionTarget.LocalPosition, Object.LocalPosition);
        if (isRandomAngle) _Angle = Dice.Looks.Range(0, 360);
    }

    protected override void Frame()
    {
        if (RotationTime > 0) Object.LocalAngle += RotationAxis.Z / RotationTime * Clock.Delta;
        if (RevolutionTarget == null) return;
        _Angle = Maths.Repeat(_Angle + RevolutionSpeed * Clock.Delta, 360);
        var (sin, cos) = MathF.SinCos(_Angle * Maths.ToRadians);
        var onOrbit = _radius * new Vector3(cos * XRotateSpeed, sin * YRotateSpeed, sin * ZRotateSpeed);
        Object.LocalPosition = RevolutionTarget.LocalPosition + new Vector3(XDeviation, YDeviation, ZDeviation) + onOrbit;
    }
}
