using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxQuest : TavoModalDialog
{
    public void Show(KzGameMode gameMode, int missionId, int diffcult) { }
}
