using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The version in the corner, with the day and hour of the resources.</summary>
[Needs(typeof(Text))]
public class KzVersionLabel : Component
{
    protected override void Frame() =>
        Get<Text>().Content = "v" + KzConst.version + (GameClient.urdataTime is { Length: >= 15 } time ? " " + time.Substring(4, 10) : "");
}
