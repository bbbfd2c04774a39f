using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

// What is fetched and loaded on the way into the lobby.
public partial class KzFirstLoading
{
    // ---- before the sign-in ----

    IEnumerator _URUpdate(string url, int downloadConcurrency)
    {
        if (urInit || TavoURConfig.devMode) yield break;
        TavoLog.Debug2("#URUpdate# Start : " + url);
        stateDesc = "";
        var updater = AppFacade.instance.AddManager<TavoURFileUpdater>("URFileUpdater");
        var wait = updater.InitAsync(url, downloadConcurrency < 1 ? ServerINI.instance.GetInt("URDownload.Concurrency", 1) : downloadConcurrency,
            OnDownloadConfirm);
        wait.stateChangeNotify = step => Tell("ur_" + step.ToString().ToLowerInvariant());
        while (!wait.isDone && !wait.isError)
        {
            ShowUpdate(wait);
            yield return null;
        }
        textDoNotQuitTips.Object.IsOn = false;
        progress = -1;
        if (wait.isError)
        {
            Fail("URUpdate");
            TavoLog.Error("The resources could not be updated: " + wait.messsage);
            yield break;
        }
        stateDesc = "";
        GameClient.urListMD5 = TavoSecurity.MD5File(TavoURConfig.updatableResourceIndexPath, false);
        GameClient.urdataTime = updater.urdataTime;
        urInit = true;
        Tell("ur_complete");
        Done("URUpdate", ",urListMD5=" + GameClient.urListMD5);
    }

    void ShowUpdate(TavoURFileUpdateWait wait)
    {
        var isDownload = wait.state == TavoURFileUpdateWait.State.Download;
        textDoNotQuitTips.Object.IsOn = isDownload;
        if (TavoURConfig.hideURDataProcessInfo && !isDownload)
        {
            progress = -1;
            stateDesc = "";
            return;
        }
        stateDesc = Text("InitState", "URUpdate_" + wait.state);
        switch (wait.state)
        {
            case TavoURFileUpdateWait.State.Extract:
                progress = wait.progress;
                break;
            case TavoURFileUpdateWait.State.Compare:
                progress = wait.progress * 0.1f;
                stateDesc += Dots(wait.current / 6);
                break;
            case TavoURFileUpdateWait.State.Download:
                progress = wait.progress;
                stateDesc += " " + wait.textProgress;
                break;
            default:
                progress = 1;
                stateDesc += Dots(wait.current / 6);
                break;
        }
    }

    /// <summary>Asks before anything is fetched, so that the player knows how much it is.</summary>
    static IEnumerator OnDownloadConfirm(long totalSize, TavoURFileUpdater updater)
    {
        Tell("wait_for_download");
        var isConfirmed = false;
        var box = TavoModalDialogManager.ShowWindow("MessageBoxOKDownload").Get<TavoMessageBox>();
        box.ShowMsgWithText(string.Format(TavoLocalization.GetUI("InitUI", "DownloadConfirmText"), SizeText(totalSize)))
            .ShowLabelWithText(TavoLocalization.GetUI("InitUI", "DownloadConfirmTitle"))
            .ShowOKWithText(TavoLocalization.GetUI("InitUI", "DownloadConfirmButton"))
            .SetExitCallback(ModalDialogExitCode.Ok, _ => isConfirmed = true);
        yield return Wait.Until(() => isConfirmed);
        Tell("start_download");
        updater.SetDownloadConfirmResult(true);
    }

    public static string SizeText(long size) => size > 1024 * 1024 ? $"{size / 1024f / 1024:f1} MB" : $"{size / 1024f:f1} KB";

    IEnumerator _LoadAB()
    {
        stateDesc = Text("InitState", "LoadAssetBundle");
        if (!TavoURConfig.devMode && !AppFacade.instance.HasManager(AppFacade.ManagerName.AssetBundle))
        {
            var wait = AppFacade.instance.AddManager<TavoAssetBundleManager>(AppFacade.ManagerName.AssetBundle).InitAsync();
            yield return Wait.Until(() => wait.isDone || wait.isError);
            if (wait.isError)
            {
                // So that "Try again" fetches what is broken and opens it anew.
                AppFacade.instance.RemoveManager(AppFacade.ManagerName.AssetBundle);
                urInit = false;
                Fail("LoadAssetBundle");
                TavoLog.Error("FirstLoad.TavoAssetBundleManager error: " + wait.messsage);
                yield break;
            }
            Done("ResLoad-LoadAssetBundle");
        }
        if (AppFacade.instance.HasManager(AppFacade.ManagerName.Resource)) yield break;
        if (TavoURConfig.devMode) AppFacade.instance.AddManager<TavoResourceManager_Resources>(AppFacade.ManagerName.Resource);
        else AppFacade.instance.AddManager<TavoResourceManager_Updatable>(AppFacade.ManagerName.Resource);
    }

    // ---- while the login runs ----

    IEnumerator _ResLoad(float progressBase, float progressLength)
    {
        stateDesc = Text("InitState", "GameInit");
        progress = progressBase;
        if (resDataInit)
        {
            progress = progressBase + progressLength;
            yield break;
        }
        var step = progressLength * 0.5f;
        if (!LoadLanguageBundle())
        {
            Fail("GameInit");
            yield break;
        }
        yield return null;
        Done("ResLoad-ResManager and Localization");

        progress = progressBase += step;
        Common.InitConfig(this);
        while (Common.configLoadWait)
        {
            progress = progressBase + step * Common.process / GameTables.Count;
            yield return null;
        }
        if (!Common.configLoaded)
        {
            FailInit();
            yield break;
        }
        Done("ResLoad-InitConfig");

        TavoLocalization.SetInlineIconConfig(ConfigInlineIcon._);
        InlineManager.Init();
        AppFacade.instance.AddManager<TavoLuaUIViewManager>(AppFacade.ManagerName.UIView);
        var lua = AppFacade.instance.AddManager<TavoLuaManager>(AppFacade.ManagerName.Lua);
        lua.Init();
        if (lua.Invoke<string>("LuaCheck") != "LuaCheck=180")
        {
            FailInit();
            yield break;
        }
        progress = progressBase + step;
        resDataInit = true;
        Tell("res_load");
        Done("ResLoad-OtherOneTimeInit");
    }

    static void FailInit()
    {
        Fail("GameInit");
        TavoLog.Error("FirstLoad.Common.InitBasicConfig error");
    }

    // Loads the language's texts from a bundle of their own when the resources were updated; plain content holds all texts already.
    static bool LoadLanguageBundle()
    {
        if (TavoURConfig.devMode) return KzDialog.Load(null);
        if (TavoLocalization.LoadFromURAssetBundle() is not { } bundle)
        {
            TavoLog.Error("FirstLoad.TavoLocalization.LoadFromURAssetBundle error");
            return false;
        }
        var hasStory = KzDialog.Load(bundle);
        TavoResourceManager.instance.UnloadAssetBundleManual(bundle);
        return hasStory;
    }

    IEnumerator _ResLoad2(float progressBase, float progressLength)
    {
        stateDesc = Text("InitState", "GameResLoad");
        progress = progressBase;
        Common.InitScene(GameState.Loading, "");
        QualityEffectManager.ResObjectLoad();
        var share = progressLength / 2;
        yield return FollowLoading(ShopMain.ResObjectLoad(), progressBase, share);
        yield return FollowLoading(ForgeMain.ResObjectLoad(), progressBase + share, share);
        if (!ShopMain.InitIAPAndAds())
        {
            Fail("GameInit");
            TavoLog.Error("FirstLoad.ShopMain.InitIAPAndAds error");
            yield break;
        }
        Tell("res_load2");
        Done("ResLoad2-InitScene");
        progress = progressBase + progressLength;
        yield return null;
    }

    IEnumerator FollowLoading(LoadWait wait, float progressBase, float progressLength)
    {
        while (!wait.isDone)
        {
            progress = progressBase + progressLength * wait.progress;
            yield return null;
        }
    }

    /// <summary>Loads the lobby, which sleeps until the login is done.</summary>
    IEnumerator _LoadScene(float progressBase, float progressLength)
    {
        stateDesc = Text("InitState", "GameSceneLoad");
        sceneLoadAsync = Scene.Load(lobbyScene);
        sceneLoadAsync.AllowActivation = false;
        while (sceneLoadAsync.Progress < SceneLoad.ReadyToWake)
        {
            progress = progressBase + sceneLoadAsync.Progress / SceneLoad.ReadyToWake * progressLength;
            yield return null;
        }
        if (sceneLoadAsync.IsOver)    // although it is held back: there was nothing to load
        {
            Fail("GameInit");
            yield break;
        }
        progress = progressBase + progressLength;
        Tell("scene_loaded");
        Done("LoadScene");
        yield return null;
    }
}
