using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The curtain between the lobby and a battle. The battle is loaded on top of the lobby, which sleeps until it is unloaded again.
/// </summary>
public class ScreenLoading : Component
{
    const float slideTime = 0.1f, darkAtFirst = 0.6f;

    public static ScreenLoading instance;

    public Image imageProgressBar, imageBG;
    public Text textProgress;
    public SceneObject panelLoading;

    /// <summary>The scene of the present battle; empty while there is none.</summary>
    [NotAuthored] public string curBattleSceneName = "";

    Wait m_Async;
    float _simProgress, panelY;

    protected override void Created()
    {
        instance = this;
        panelY = panelLoading.Rect.AnchoredPosition.Y;
        Object.IsOn = false;
    }

    public static void LoadBattle(string battleSceneName)
    {
        instance.Show();
        instance.curBattleSceneName = battleSceneName;
        instance.Run(instance.LoadSceneAdd(battleSceneName));
    }

    public static void UnloadBattle()
    {
        instance.Show();
        instance.Run(instance.UnloadScene(instance.curBattleSceneName));
        instance.curBattleSceneName = "";
    }

    public static void GotoFirstLoading()
    {
        if (instance == null)    // there is no lobby yet
        {
            Scene.Load(KzFirstLoading.sceneName);
            return;
        }
        instance.Show();
        instance.Run(instance.LoadScene(KzFirstLoading.sceneName));
    }

    /// <summary>A new player's first battle begins without the curtain: there has just been one.</summary>
    public static IEnumerator BootTutorial()
    {
        KzTutorialBoot.SetUp();
        instance.curBattleSceneName = KzTutorialBoot.battleScene;
        yield return LoadOverLobby(KzTutorialBoot.battleScene);
    }

    // ---- the curtain ----

    public void Show()
    {
        Object.IsOn = true;
        Tween.Kill(this);
        m_Async = null;
        _simProgress = 0;
        ShowProgress(0);
        panelLoading.Rect.AnchoredPosition = panelLoading.Rect.AnchoredPosition with { Y = 0 };
        panelLoading.Rect.MoveY(panelY, slideTime).OnRealTime().Tag(this);
        imageBG.Alpha = 0;
        Simulate(0, 0.36f, delay: 0.1f, time: 0.2f);
        Simulate(0.36f, 1, delay: 0.3f, time: 5);
    }

    void Simulate(float from, float to, float delay, float time) =>
        Tween.Number(from, to, time, value => _simProgress = value).Delay(delay).Ease(Ease.Linear).OnRealTime().Tag(this);

    protected override void Frame()
    {
        var real = m_Async is SceneLoad load ? load.Progress : 0;
        var progress = MathF.Max(real >= SceneLoad.ReadyToWake ? 1 : real, _simProgress);
        ShowProgress(progress);
        var dark = Maths.Lerp(darkAtFirst, 1, progress);
        imageBG.Alpha = imageBG.Alpha < darkAtFirst ? Maths.MoveTowards(imageBG.Alpha, dark, darkAtFirst / slideTime * Clock.RealDelta) : dark;
    }

    void ShowProgress(float progress)
    {
        textProgress.Content = $"{progress * 100:0}%";
        imageProgressBar.FillAmount = progress;
    }

    static IEnumerator Announce()
    {
        yield return Wait.RealSeconds(0.05f);
        KzAudioPlayer.PlayOneShot(KzAudio.UILoading);
        yield return Wait.RealSeconds(0.15f);
    }

    // ---- behind it ----

    IEnumerator LoadSceneAdd(string sceneName)
    {
        yield return Announce();
        imageBG.Alpha = 1;
        yield return LoadOverLobby(sceneName);
        yield return null;
        Object.IsOn = false;
    }

    // The lobby falls asleep first: what the battle makes and opens as it wakes belongs to the battle.
    static IEnumerator LoadOverLobby(string sceneName)
    {
        var load = Scene.Load(sceneName, additive: true);
        instance.m_Async = load;
        load.AllowActivation = false;
        yield return Wait.Until(() => load.IsOver || load.Progress >= SceneLoad.ReadyToWake);
        if (load.IsOver) yield break;    // there is no such scene
        Scene.Active = Scene.Named(sceneName);
        load.AllowActivation = true;
        PutLobbyToSleep();
        yield return load;
    }

    static void PutLobbyToSleep()
    {
        if (LobbyPageManager.CurPage != null)
        {
            LobbyPageManager.instance.NoteCurrentWindow();
            LobbyPageManager.CurPage.Hide();
        }
        TavoModalDialogManager.ExitAllWindow();
        KzLobbyMain.pageMDManager.ExitAll(false);
        KzUIUtils.ClosePopup();
        TavoUIGuide.Close();
        KzLobbyUI.instance.Object.IsOn = KzLobbyMain.instance.Object.IsOn = false;
    }

    IEnumerator UnloadScene(string sceneName)
    {
        yield return Announce();
        yield return m_Async = Scene.Unload(sceneName);
        Scene.Active = Object.Scene;
        KzLobbyMain.instance.Object.IsOn = KzLobbyUI.instance.Object.IsOn = true;
        KzLobbyMain.instance.SceneGoBack();
        yield return null;
        Object.IsOn = false;
    }

    IEnumerator LoadScene(string sceneName)
    {
        yield return Announce();
        m_Async = Scene.Load(sceneName);
    }
}
