namespace Lampwarden.Server;

/// <summary>
/// What a player begins with. Tables change between versions and players stay: whenever one is read, what the tables
/// have gained is added. What they have lost is kept, too, in case it comes back.
/// </summary>
static class NewPlayer
{
    public static void BringInLine(Player player)
    {
    }
}
