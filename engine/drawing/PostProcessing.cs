namespace Lampwarden.Engine;

/// <summary>Where a camera's picture would be worked over. It can be switched, and draws nothing.</summary>
[Needs(typeof(Camera))]
public sealed class PostProcessing : Component
{
    /// <summary>The name of the set of effects that is wanted.</summary>
    public string Profile { get; set; } = "";
}
