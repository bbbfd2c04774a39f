using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The version in the corner, with the date and time of the resources if their stamp has at least 15 digits.</summary>
[Needs(typeof(Text))]
public class KzVersionLabel : Component
{
    protected override void Frame() =>
        Get<Text>().Content = "v" + KzConst.version + (GameClient.urdataTime is { Length: >= 15 } time ? " " + time.Substring(4, 10) : "");
}
