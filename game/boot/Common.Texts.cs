using Lampwarden.Framework;

namespace Lampwarden.Game;

public static partial class Common
{
    /// <summary>The texts of the player's language. The first loading screen comes here, and so does a scene that is started by itself.</summary>
    public static void InitTexts()
    {
        TavoLocalization.InitEnv(KzOption.languageChoice, ["Story", "Shop", "Book"], "Data/Lang", "List", "BadWord");
        TavoLocalization.LoadFromResources();
    }
}
