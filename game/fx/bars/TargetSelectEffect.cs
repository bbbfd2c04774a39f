using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Brackets that close in on a target once a second: five frames, one inside the other, light up in turn.</summary>
[Needs(typeof(MeshRenderer))]
public class TargetSelectEffect : Component
{
    public const int frameCount = 5;
    public const float cornerSize = 48, animTime = 1;
    const int pointsPerFrame = 32;

    MeshRenderer brackets;
    float m_AnimTimer;

    public bool shown => Object.IsOn;
    public Color color { get => brackets.Color; set => brackets.Color = value; }

    public static TargetSelectEffect Create(float width, float height, SceneObject target)
    {
        var marker = new SceneObject(nameof(TargetSelectEffect), target) { LocalPosition = new Vector3(0, 0, 1) }.Add<TargetSelectEffect>();
        marker.Init(width, height, Color.White);
        return marker;
    }

    public static TargetSelectEffect CreateSelectEffect(Unit unit) => Create(2.5f * unit.boundRadius, 2.5f * unit.boundRadius, unit.Object);

    public static TargetSelectEffect FindOrCreateSelectEffect(Unit unit) =>
        (unit.Object.Find(nameof(TargetSelectEffect))?.Get<TargetSelectEffect>()).Lives(out var known) ? known : CreateSelectEffect(unit);

    /// <summary>Builds the brackets around a target of this size. They stay hidden until <see cref="Show"/>.</summary>
    public void Init(float width, float height, Color color)
    {
        brackets = Get<MeshRenderer>();
        brackets.Texture = Resources.Load<Texture>("Misc/Image/TargetSelect");
        brackets.Mesh = new Mesh();
        brackets.Color = color.WithAlpha(0.5f);
        brackets.SortingLayer = SortingLayer.UIInGame;
        for (var frame = 0; frame < frameCount; frame++)
        {
            var (g, h) = (width / 2 + cornerSize * frame, height / 2 + cornerSize * frame);
            AddBar(new(-g, h), new(g, h), Vector2.UnitY);
            AddBar(new(g, h), new(g, -h), Vector2.UnitX);
            AddBar(new(-g, -h), new(g, -h), -Vector2.UnitY);
            AddBar(new(-g, h), new(-g, -h), -Vector2.UnitX);
        }
        Hide();
    }

    // Draws one side of a bracket as three quads: the picture's outer quarters keep their size, its middle is stretched.
    void AddBar(Vector2 from, Vector2 to, Vector2 outwards)
    {
        var mesh = brackets.Mesh;
        var first = mesh.Points.Count;
        var corner = Vector2.Normalize(to - from) * cornerSize;
        (Vector2 Point, float U)[] cuts = [(from, 0), (from + corner, 0.25f), (to - corner, 0.75f), (to, 1)];
        foreach (var (point, u) in cuts) mesh.AddPoint(point + outwards * cornerSize, new Vector2(u, 0), Color.White);
        foreach (var (point, u) in cuts) mesh.AddPoint(point, new Vector2(u, 1), Color.White);
        for (var quad = first; quad < first + 3; quad++) mesh.AddQuad(quad, quad + 1, quad + 5, quad + 4);
    }

    public void Show()
    {
        if (shown) return;
        Object.IsOn = true;
        m_AnimTimer = animTime;
    }

    public void Hide()
    {
        m_AnimTimer = 0;
        for (var frame = 0; frame < frameCount; frame++) SetAlpha(frame, 0);
        Object.IsOn = false;
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        Object.Angle = 0;
        if (m_AnimTimer <= 0)
        {
            m_AnimTimer = animTime;
            return;
        }
        m_AnimTimer = MathF.Max(0, m_AnimTimer - Clock.Delta);
        var turn = (1 - m_AnimTimer / animTime) * frameCount;
        for (var frame = 0; frame < frameCount; frame++)
        {
            // Each is lit for its turn, and fades during the next.
            var turnsSinceLit = turn - (frameCount - 1 - frame);
            SetAlpha(frame, turnsSinceLit < 0 ? 0 : Maths.Clamp01(2 - turnsSinceLit));
        }
    }

    void SetAlpha(int frame, float alpha)
    {
        for (var i = 0; i < pointsPerFrame; i++) brackets.Mesh.Colors[frame * pointsPerFrame + i] = Color.White.WithAlpha(alpha);
    }
}
