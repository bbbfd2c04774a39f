using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the settings of the updatable resources lie.</summary>
public static class GameMainCfg
{
    public const string cfgFile = "Data/Config/Main";
    public static string urConfig { get; private set; }

    public static void Load()
    {
        var settings = new TavoINIFile();
        settings.LoadResource(cfgFile);
        urConfig = "Data/Config/" + settings.Get("URConfig", "URConfig");
    }
}

/// <summary>What the servers want scripts to know.</summary>
public static class GlobalVariable
{
    static Json variable = new();

    internal static void Load(Json reply)
    {
        if (reply.Find("variable") is { } sent) variable = Json.Parse(sent.ToString());
    }

    public static string JsonStr() => variable.ToString();
}

/// <summary>Called before the first battle; there is nothing to set up at present.</summary>
public static class GlobalPlayer
{
    public static void InitDefault() { }
}
