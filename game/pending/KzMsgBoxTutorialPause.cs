using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxTutorialPause : TavoModalDialog
{
    public static int quitState;
}
