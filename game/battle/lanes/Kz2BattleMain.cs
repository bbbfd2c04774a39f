using Lampwarden.Engine;

namespace Lampwarden.Game;

[Order(-100)]
public partial class Kz2BattleMain : Component
{
    public const int chlCount = 3;

    public static Kz2BattleMain instance;

    public Camera battleCamera;
    public Kz2ChannelCapture[] channelCaptures;
    public Kz2ChannelIndictor[] channelIndictor;
    public readonly Color player0Color = new(0, 1, 1), enemy1Color = new(1, 0, 0);
    public readonly BaseHull[] baseHulls = new BaseHull[2];
    public Kz2PlayerBuilding player0Building = new(), enemy1Building = new();
    public bool eventTurretShieldLock_ME, eventTurretShieldLock, eventPlayerTurretShieldLock, eventTurretFirstShieldLock = true;
    public string meQuestInfo = "", questInfo = "";
    public bool initBattleOK { get; private set; }

    // PENDING(lane)
    public Unit CreateUnit(int playerId, DataGenericUnit info, int channel, float offsetY, bool center, float offsetX, bool mustCreate) => null;
    public Unit CreateUnitME(int playerId, DataGenericUnit info, int way, float xoffset, float yOffset, bool mustCreate) => null;
    public Unit CreatePrefabUnit(int playerId, DataGenericUnit info, int way, float xoffset, float yOffset) => null;
    public new void Quit() { }
    public void TutorialQuit() { }
    public void BattlePause() { }
    public void BattleTutorialPause() { }
    public void BattleTutorialPauseReturn() { }
    public void GameWin() { }
    public void GameWinAtOnce() { }
    public void GameLose() { }
}
