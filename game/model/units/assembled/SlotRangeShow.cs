using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The fan that shows in the unit editor how far the weapon of a slot may turn.</summary>
[Needs(typeof(MeshRenderer))]
public class SlotRangeShow : Component
{
    const float degreesPerTriangle = 1.5f, fadeSeconds = 0.25f;

    public float length = 100;

    /// <summary>The fan's colours with a part in the slot, and without.</summary>
    public Color[] colors = [Color.White, Color.White];

    MeshRenderer fan;
    Slot slot;
    bool isStarted, isFullyShown;

    Color slotColor => colors[slot.partPlugin != null ? 0 : 1];

    public void Init(Slot slot)
    {
        this.slot = slot;
        fan = Get<MeshRenderer>();
        fan.SortingLayer = SortingLayer.UnderUnit;
        fan.Order = 1;
        fan.On = false;
        fan.Mesh = new Mesh();

        var count = (int)(slot.range / degreesPerTriangle);
        fan.Mesh.AddPoint(Vector2.Zero, Vector2.Zero, Color.White);
        for (var i = 0; i <= count; i++)
        {
            var angle = slot.rotate - slot.range / 2 + slot.range / Math.Max(count, 1) * i;
            fan.Mesh.AddPoint(Maths.Direction(angle) * length, Vector2.Zero, Color.White);
        }
        for (var i = 0; i < count; i++) fan.Mesh.Triangles.AddRange([0, i + 2, i + 1]);
    }

    public void Show()
    {
        if (isStarted) return;
        Tween.Kill(fan);
        isStarted = fan.On = true;
        fan.Color = slotColor.WithAlpha(0);
        FadeTo(slotColor).OnDone(() => isFullyShown = true);
    }

    public void Hide(bool fade)
    {
        Tween.Kill(fan);
        isStarted = isFullyShown = false;
        if (fade && fan.On) FadeTo(fan.Color.WithAlpha(0)).OnDone(() => fan.On = false);
        else fan.On = false;
    }

    Tween FadeTo(Color color) => Tween.To(fan, () => fan.Color, now => fan.Color = now, color, fadeSeconds).OnRealTime();

    protected override void Frame()
    {
        if (isFullyShown) fan.Color = slotColor;
    }
}
