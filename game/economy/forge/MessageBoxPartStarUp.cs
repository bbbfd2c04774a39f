using Lampwarden.Framework;

namespace Lampwarden.Game;

public class MessageBoxPartStarUp : TavoModalDialog
{
    // PENDING(economy)
    public static MessageBoxPartStarUp ShowWindow(Part part) => null;
}
