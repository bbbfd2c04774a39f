using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Desktop;

/// <summary>The program, from its first to its last line.</summary>
public static class Play
{
    const string FirstScene = "KzFirstLoading";

    /// <summary>Scripted play without pictures runs the game's frames in here, in place of a window.</summary>
    internal static Action? RunWithoutWindow;

    /// <returns>0 after a game, 1 without a screen, 2 when it was told something it does not understand.</returns>
    public static int Run(string[] words)
    {
        if (Options.Read(words) is not { } options)
        {
            Console.Error.WriteLine(Options.Help);
            return 2;
        }
        Registry.Add(typeof(TavoBehaviour).Assembly);
        Registry.Add(typeof(PartQuality).Assembly);
        if (options.Data != null) DataFolder.Path = options.Data;
        ProxyForOthers.Use();
        using var home = new Home(options.Server);
        if (RunWithoutWindow == null && !Window.Open("Lampwarden", options.Size))
        {
            Console.Error.WriteLine("Lampwarden found no screen to open its window on.");
            return 1;
        }
        Precompiler.Begin();
        Resources.WatchFiles();
        if (options.Scene != null) Common.InitForScene();
        Scene.Load(options.Scene ?? FirstScene);
        (RunWithoutWindow ?? Window.Run)();
        return 0;
    }
}
