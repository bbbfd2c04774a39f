using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Before a practice battle, which costs nothing.</summary>
public class KzMsgBoxBattleTutorialInfo : ModalDialogMoveShow
{
    public const string subWindowName = "BattleTutorialInfo";

    public Text textTitle, textHelp;
    public TavoNetButton buttonBattle;

    int tutorialId;

    public static KzMsgBoxBattleTutorialInfo ShowSubWindow(BattleEnterInfo enterInfo)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonEnter);
        return LobbyPageManager.CurPage.OpenSubWindow("MessageBoxBattleTutorialInfo", subWindowName, enterInfo,
                KzAccountStatePanel.State.BattleInfo, [SPageLabelButtonInfo.ToPage("Fleet"), SPageLabelButtonInfo.Close()])
            .Get<KzMsgBoxBattleTutorialInfo>().Init(enterInfo.id);
    }

    protected override void Created() => buttonBattle.AddListener(OnClickBattle, null, null);

    public KzMsgBoxBattleTutorialInfo Init(int tutorialId)
    {
        this.tutorialId = tutorialId;
        if (!LobbyLessons.HasSeen(TutorialStateName.Tutorial2))
            TavoUIGuide.Show(LobbyLessons.hasFlagshipInFleet ? "BattleInfoSecond" : "BattleInfoFirstFleetEditor", null);
        textTitle.Content = TavoLocalization.GetUI("Practice", "Title" + tutorialId);
        textHelp.Content = TavoLocalization.GetUI("Practice", "Help" + tutorialId);
        buttonBattle.textTips.Content = MissionTexts.FuelCost(ConfigMisc._.BattleCruiseFuelCost);
        return this;
    }

    void OnClickBattle(TavoButton button) => KzLobbyMain.instance.EnterBattleMovie(new BattleEnterInfo { mode = KzGameMode.Movie, id = tutorialId });
}
