using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Desktop;

/// <summary>The program, from its first to its last line.</summary>
public static class Play
{
    const string FirstScene = "KzFirstLoading";

    /// <summary>Scripted play without pictures runs the game's frames in here, in place of a window.</summary>
    internal static Action? RunWithoutWindow;

    const string NoFont = """
        Lampwarden finds no font on
        this machine that it could
        write with.

        Please install one, such as
        Noto Sans, and start again.
        """;

    /// <returns>0 after a game, 1 without a screen or a font, 2 when it was told something it does not understand.</returns>
    public static int Run(string[] words)
    {
        if (words.Contains("--help"))
        {
            Window.Tell("Lampwarden", Options.Help, Console.Out);
            return 0;
        }
        GameKinds.Register();
        Options options;
        Home home;
        try
        {
            options = Options.Read(words);
            if (options.Data != null) DataFolder.Path = CommandLine.Folder(options.Data);
            ProxyForOthers.Use();
            home = new Home(options.Server);
        }
        catch (FormatException mistake)
        {
            Window.Tell("Lampwarden", $"{mistake.Message}\n\n{Options.Help}", Console.Error);
            return 2;
        }
        using (home) return Run(options);
    }

    static int Run(Options options)
    {
        if (RunWithoutWindow == null && !Window.Open("Lampwarden", options.Size)) return 1;
        if (RunWithoutWindow == null && Resources.Load<Texture>("GUI/Title/Icon") is { } icon) Window.ShowIcon(icon);
        if (RunWithoutWindow == null && !Font.CanWrite)
        {
            Console.Error.WriteLine(NoFont);
            Window.ShowOnly("Lampwarden", NoFont);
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
