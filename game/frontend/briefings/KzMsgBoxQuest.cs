using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The orders once more as a battle begins. It can be closed as soon as the battle is ready.</summary>
public class KzMsgBoxQuest : ModalDialogMoveShow
{
    const float entryDelay = 0.5f, entryTime = 0.125f, tipTime = 0.15f;

    public Text textTitle, textMiniHelp;
    public TextKeyboardEffect textHelp;
    public Text[] textQuest = [];
    public CanvasGroup panelMiniHelp;

    /// <summary>Closes the orders. A <see cref="KzButtonState"/> dims it while it waits for the battle.</summary>
    public Button buttonOK;

    public void Show(KzGameMode gameMode, int missionId, int diffcult)
    {
        var mission = KzMissionDefine.Get(gameMode, missionId, diffcult);
        textTitle.Content = MissionTexts.Title(gameMode, missionId, diffcult);
        textMiniHelp.Content = Tip(gameMode == KzGameMode.Mission ? missionId : 0);
        MissionTexts.ShowQuests(textQuest, mission.quest);
        textHelp.Type(MissionTexts.Help(gameMode, mission), delay: 0.1f);
    }

    // The tip of this mission of the story, or any tip when it has none of its own.
    static string Tip(int missionId)
    {
        var hasOwn = TavoLocalization.GetEmptyIfNull(TavoLocalization.Scene, "MissionHelpText", "i" + missionId) != "";
        var (section, number) = hasOwn ? ("MissionHelpText", missionId) : ("MiniHelpText", Dice.Looks.Range(0, (int)ConfigMisc._.MiniHelpTextCount));
        return $"<b>{TavoLocalization.GetScene(section, "Title")}</b>\n{TavoLocalization.GetScene(section, "i" + number)}";
    }

    public override void Show()
    {
        Object.IsOn = shown = true;
        buttonOK.Interactable = false;
        panelMiniHelp.Alpha = 0;
        Tween.Kill(this);
        mainPanel.LocalPosition = mainPanel.LocalPosition with { X = -Screen.Width };
        mainPanel.MoveLocalX(0, entryTime).Delay(entryDelay).Ease(Ease.Linear).OnRealTime().Tag(this)
            .OnDone(() => panelMiniHelp.FadeTo(1, tipTime).OnRealTime().Tag(this));
    }

    public override void Hide()
    {
        base.Hide();
        panelMiniHelp.FadeTo(0, tipTime).OnRealTime().Tag(this);
    }

    protected override void Frame()
    {
        if (!shown) return;
        if (KzBattleDataChecker.isError) Exit(ModalDialogExitCode.Cancel);
        else if (Kz2BattleMain.instance != null && Kz2BattleMain.instance.initBattleOK) buttonOK.Interactable = true;
    }
}
