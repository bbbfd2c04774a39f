namespace Lampwarden.Game;

// The way into a battle, and the page at which it ends.
public partial class KzLobbyMain
{
    /// <summary>Where the lobby opens next. Without a page it is where the player was.</summary>
    public static string enterPage = "", enterSubLabel = "";
    public static object enterData;

    /// <summary>A page whose scene has probably stayed loaded.</summary>
    public static string preloadPageScene = "";

    public void EnterBattle(BattleEnterInfo enterInfo) => Enter(enterInfo, "KzBattle");
    public void EnterBattleSimple(BattleEnterInfo enterInfo) => Enter(enterInfo, "KzBattleSimple");
    public void EnterBattleMovie(BattleEnterInfo enterInfo) => Enter(enterInfo, "KzBattleMovie");

    static void Enter(BattleEnterInfo enterInfo, string scene)
    {
        KzSetting.missionId.value = enterInfo.id;
        KzSetting.gameMode.value = enterInfo.mode;
        KzSetting.diffcult.value = enterInfo.diffcult;
        ScreenLoading.LoadBattle(scene);
    }

    static void ShowEnterPage()
    {
        var page = enterPage;
        var subLabel = enterSubLabel;
        var data = enterData;
        var isPreloaded = preloadPageScene == enterPage;
        enterPage = "";
        enterSubLabel = "";
        enterData = null;
        preloadPageScene = "";
        if (string.IsNullOrEmpty(page)) pageManager.FirstShow("", "", null, false);
        else pageManager.FirstShow(page, subLabel, data, isPreloaded);
    }

    /// <summary>
    /// The page to which a battle leads back. Pirates and the endless dark lead to the page from which they were entered.
    /// </summary>
    public static void Utils_GetBattleReturnPage(KzGameMode mode, int missionId, int diffcult, bool openBattleInfoWindow,
        bool openBattlePirateInfoWindow, out bool isScenePage, out string sceneName, out string page, out string subLabel, out object data)
    {
        Utils_GetBattleGotoPage(mode, missionId, diffcult, openBattleInfoWindow, false, out isScenePage,
            out sceneName, out page, out subLabel, out data);
        if (mode is KzGameMode.Pirate or KzGameMode.Endless)
        {
            page = "";
            subLabel = "";
            data = null;
        }
    }

    /// <summary>The page on which a battle of this mode is begun.</summary>
    public static void Utils_GetBattleGotoPage(KzGameMode mode, int missionId, int diffcult, bool openBattleInfoWindow,
        bool openBattlePirateInfoWindow, out bool isScenePage, out string sceneName, out string page, out string subLabel, out object data)
    {
        var battle = new BattleEnterInfo { id = missionId, diffcult = diffcult, mode = mode };
        sceneName = "";
        subLabel = "";
        data = null;
        switch (mode)
        {
            case KzGameMode.Mission:
                page = sceneName = KzUtils.GetChapterName(missionId);
                subLabel = openBattleInfoWindow ? "BattleInfo" : "";
                data = battle;
                break;
            case KzGameMode.Pirate:
                page = "Base";
                sceneName = "KzBase";
                subLabel = "PVE";
                data = openBattlePirateInfoWindow ? "BattlePirateInfo" : null;
                break;
            case KzGameMode.Endless:
                page = "Endless";
                data = battle;
                break;
            default:
                page = mode switch { KzGameMode.Cruise => "Cruise", KzGameMode.SimpleMission => "Simple", _ => LobbyPageManager.homePage };
                break;
        }
        isScenePage = sceneName != "";
    }
}
