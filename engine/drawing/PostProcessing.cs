namespace Lampwarden.Engine;

/// <summary>Where a camera's picture would be worked over. It can be switched, and draws nothing.</summary>
[Needs(typeof(Camera))]
public sealed class PostProcessing : Component;
