using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The missions that bring an item's blueprints, each with a button that leads there. Hidden where none does.</summary>
public class Kz2GenericInfo_Produce : Component, IShowSource
{
    public Text textTitle;

    /// <summary>Each has the texts "Mission" and "Go".</summary>
    public Button[] buttons = [];

    public void MC_Show(Kz2GenericSource source)
    {
        var drops = InfoMissionDrop.GetMission(source.name).Distinct().ToList();
        var isDropped = drops.Count > 0;
        var missions = isDropped ? drops : InfoMajorQuestList.GetFirstVictories(source.name);
        Object.IsOn = missions.Count > 0;
        textTitle.Content = TavoLocalization.GetUI("BlueprintDrop");
        for (var i = 0; i < buttons.Length; i++)
        {
            buttons[i].Object.IsOn = i < missions.Count;
            if (i < missions.Count) ShowMission(buttons[i], missions[i], isDropped);
        }
    }

    static void ShowMission(Button button, int mission, bool isDropped)
    {
        var state = !IsOpen(mission) ? Palette.Red.Write(TavoLocalization.GetUI("MissionLocked"))
            : isDropped ? BattlesToday(mission) : TavoLocalization.GetUI("FirstVictory");
        button.Object.Find("Mission").Get<Text>().Content = $"{KzUtils.GetMissionIdStr(mission)} ({state})";
        button.Object.Find("Go").Get<Text>().Content = TavoLocalization.GetUI("ButtonClickMission");
        button.Click = () => GoTo(mission, button);
    }

    static bool IsOpen(int mission) => KzWorldData.missionPass.IsOpen(mission, 0);

    static string BattlesToday(int mission)
    {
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
