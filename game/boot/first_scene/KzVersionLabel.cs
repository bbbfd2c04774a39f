using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The version in the corner. If the resources have a stamp (yyyyMMddHHmmssf), its month, day and time follow.</summary>
[Needs(typeof(Text))]
public class KzVersionLabel : Component
{
    protected override void Frame() =>
        Get<Text>().Content = "v" + KzConst.version + (GameClient.urdataTime is { Length: >= 15 } time ? " " + time.Substring(4, 10) : "");
}
