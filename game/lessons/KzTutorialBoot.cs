using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The way into a new player's first battle. The lobby only borrows <see cref="SetUp"/>; in a scene of its own this tells
/// the opening story while the battle loads, and then gives way to it.
/// </summary>
public class KzTutorialBoot : Component
{
    public const string battleScene = "KzBattle";

    public static void SetUp()
    {
        GlobalPlayer.InitDefault();
        KzSetting.missionId.value = 1;
        KzSetting.gameMode.value = KzGameMode.Tutorial;
        KzSetting.diffcult.value = 0;
        KzSetting.SetHardMode(false);    // the machine may have it from another player
        KzOption.battleShowHpBar.value = true;
        KzOption.battleShowPopMode.value = 0;
        KzAudioPlayer.StopBGM();
    }

    protected override void Start() => Run(Boot());

    static IEnumerator Boot()
    {
        SetUp();
        var load = Scene.Load(battleScene);
        load.AllowActivation = false;
        while (!load.IsOver && load.Progress < SceneLoad.ReadyToWake) yield return null;
        TavoModalDialogManager.ShowWindow("MessageBoxStory").SetExitCallback(_ => load.AllowActivation = true).Get<KzMsgBoxStory>().Init("S0");
    }
}
