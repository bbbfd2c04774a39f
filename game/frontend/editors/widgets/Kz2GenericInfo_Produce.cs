using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The missions that drop an item's blueprints, each with a button that leads there.</summary>
public class Kz2GenericInfo_Produce : Component, IShowSource
{
    public Text textTitle;

    /// <summary>Each has the texts "Mission" and "Go".</summary>
    public Button[] buttons = [];

    public void MC_Show(Kz2GenericSource source)
    {
        var missions = InfoMissionDrop.GetMission(source.name).Distinct().ToList();
        textTitle.Content = TavoLocalization.GetUI("BlueprintDrop");
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Object.IsOn = i < Math.Max(1, missions.Count);
            if (i < missions.Count) ShowMission(buttons[i], missions[i]);
            else ShowRow(buttons[i], TavoLocalization.GetUI("None"), "", () => Feedback.Play(KzAudio.UIError));
        }
    }

    void ShowMission(Button button, int mission) =>
        ShowRow(button, $"{KzUtils.GetMissionIdStr(mission)} ({StateOf(mission)})", TavoLocalization.GetUI("ButtonClickMission"),
            () => GoTo(mission, button));

    static void ShowRow(Button button, string mission, string go, Action onClick)
    {
        button.Object.Find("Mission").Get<Text>().Content = mission;
        button.Object.Find("Go").Get<Text>().Content = go;
        button.Click = onClick;
    }

    static bool IsOpen(int mission) => KzWorldData.missionPass.IsOpen(mission, 0);

    static string StateOf(int mission)
    {
        if (!IsOpen(mission)) return Palette.Red.Write(TavoLocalization.GetUI("MissionLocked"));
        int most = ConfigMisc._.MissionBattleCount;
        var fought = Math.Min(most, KzWorldData.missionCounters.Get(KzUtils.GetBigMissionId(KzGameMode.Mission, 0, mission)));
        var count = $"{TavoLocalization.GetUI("BattleInfoLimitShort")} {fought}/{most}";
        return fought < most ? count : Palette.Red.Write(count);
    }

    static void GoTo(int mission, Button button)
    {
        if (!IsOpen(mission))
        {
            Feedback.Refuse(button, KzUIUtils.Msg("MissionIsLocked"));
            return;
        }
        TavoModalDialogManager.ExitAllWindow(ModalDialogExitCode.Redirect);
        KzLobbyMain.Utils_GetBattleReturnPage(KzGameMode.Mission, mission, 0, true, true, out _, out _, out var page, out var subLabel, out var data);
        Feedback.Play(KzAudio.UIButtonClickHouse);
        LobbyPageManager.instance.Show(page, subLabel, data);
    }
}
