namespace Lampwarden.Engine;

/// <summary>A texture that a camera draws into. Free it when nobody looks: each takes as much memory as its pixels.</summary>
public sealed class RenderTexture(string name, int width, int height) : Texture(name, width, height)
{
    internal uint FrameId { get; set; }
}
