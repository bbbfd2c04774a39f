using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxPause : TavoModalDialog
{
    public void Show(KzGameMode gameMode, int missionId, int diffcult) { }
}
