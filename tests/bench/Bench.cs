namespace Lampwarden.Bench;

/// <summary>Times, ratios and garbage, and the goals that they must meet.</summary>
static class Bench
{
    static int Main()
    {
        Hooks.Run();
        Ships.Run();
        Contacts.Run();
        Pictures.Run();
        Copies.Run();
        return Goals.IsAnyMissed ? 1 : 0;
    }
}
