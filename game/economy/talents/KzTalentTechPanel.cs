using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzTalentTechPanel : TavoModalDialog
{
    // PENDING(economy)
    public static void ShowSubWindowSwitchMask(Action<KzTalentTechPanel> onShow, Action onClose) { }
}
