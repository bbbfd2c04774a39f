using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Two pictures on one link that flow against each other. The second is a strip of its own, so no material is needed.</summary>
class CrossingFlow
{
    const float secondSpeed = -1.5f;

    readonly Mesh first, second = new();
    readonly MeshRenderer body, overlay;
    readonly float textureSpeed, textureLength;
    float m_coreV1, m_coreV2;

    /// <param name="body">The link's strip. The second picture is the renderer of its child "Flow".</param>
    public CrossingFlow(MeshRenderer body, Param looks)
    {
        textureSpeed = looks.GetFloat("textureSpeed", 1);
        textureLength = looks.GetFloat("textureLength", 100);
        this.body = body;
        first = body.Mesh;
        for (var i = 0; i < first.Points.Count; i++) second.AddPoint(Vector2.Zero, Vector2.Zero, first.Colors[i]);
        second.Triangles.AddRange(first.Triangles);

        var flow = body.Object.Find("Flow");
        if (flow == null) return;
        overlay = flow.Get<MeshRenderer>();
        overlay.Mesh = second;
        overlay.SortingLayer = body.SortingLayer;
        overlay.Order = body.Order + 1;
        overlay.On = false;
    }

    public void Show(float length)
    {
        m_coreV1 = Maths.Repeat(m_coreV1 + Clock.Delta * textureSpeed, 1);
        m_coreV2 = Maths.Repeat(m_coreV2 + Clock.Delta * textureSpeed * secondSpeed, 1);
        var repeats = length / textureLength;
        Beam.LayTexture(first.Uvs, m_coreV1, m_coreV1 + repeats);
        Beam.LayTexture(second.Uvs, m_coreV2, m_coreV2 + repeats, left: 1, right: 0);
        for (var i = 0; i < first.Points.Count; i++) second.Points[i] = first.Points[i];
        if (overlay != null)
        {
            overlay.Color = body.Color;
            overlay.On = true;
        }
    }

    public void Hide()
    {
        if (overlay != null) overlay.On = false;
    }
}

public class MedicLinkTexCross : MedicLink
{
    protected override bool flowsBothWays => true;
}

public class AppointLinkTexCross : AppointLink
{
    protected override bool flowsBothWays => true;
}
