using System.Runtime.CompilerServices;
using Lampwarden.Engine;
using Lampwarden.Game;

// The game has one main thread and much static state: tests run one after another.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

static class BeforeAllTests
{
    /// <summary>Data in tests may name the game's classes and the tests' own.</summary>
    [ModuleInitializer]
    internal static void Register()
    {
        GameKinds.Register();
        Registry.Add(typeof(BeforeAllTests).Assembly);
    }
}
