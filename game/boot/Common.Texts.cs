using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class Common
{
    /// <summary>What the first loading screen does for all others, for a scene that is started by itself: options, texts, icons.</summary>
    public static void InitForScene()
    {
        KzOption.Load();
        InitTexts();
        ConfigInlineIcon.Init();
        TavoLocalization.SetInlineIconConfig(ConfigInlineIcon._);
        InlineManager.Init();
    }

    /// <summary>Loads the texts of the language that the options name.</summary>
    public static void InitTexts()
    {
        TavoLocalization.InitEnv(KzOption.languageChoice, ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
        TavoLocalization.LoadFromResources();
    }
}
