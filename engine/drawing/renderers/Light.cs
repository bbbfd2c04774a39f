namespace Lampwarden.Engine;

/// <summary>Says that something shines, and how. All light is painted into the pictures, so nothing is lit by it.</summary>
public sealed class Light : Component
{
    public Color Color { get; set; } = Color.White;
    public float Intensity { get; set; } = 1;
    public float Range { get; set; } = 10;
}
