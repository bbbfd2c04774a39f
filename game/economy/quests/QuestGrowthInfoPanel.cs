using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The quests that teach how ships are built, one at a time. The player can leaf back through those already done.</summary>
public class QuestGrowthInfoPanel : QuestPanel
{
    public SceneObject mainPanel;
    public CanvasGroup cgQuest;
    public Text textGrowthLabel, textQuestStoryDesc;
    public Image imageSpeaker;
    public Button buttonHelp, buttonNext, buttonPrev;
    public RewardGridListPanel_State panelRewardGridList;

    bool isClaiming;

    /// <summary>The number of the quest that is seen, from 1.</summary>
    public int curShowId { get; private set; }

    protected override Color finishColor => Palette.Green;

    int presentId => quest.info.paramInt;
    bool showsPresent => curShowId == presentId && !quest.claimed;
    InfoQuest shown => InfoMajorQuestList.GetGrowth(curShowId);

    protected override void Created()
    {
        base.Created();
        buttonHelp.Click += OnClickHelp;
        buttonNext.Click += () => Leaf(1);
        buttonPrev.Click += () => Leaf(-1);
    }

    protected override void Enabled()
    {
        quest = null;
        isClaiming = false;
    }

    public void Show(DataQuestBase quest)
    {
        this.quest = quest;
        curShowId = quest.info.paramInt;
        cgQuest.Alpha = 1;
        Draw();
    }

    protected override void Frame()
    {
        mainPanel.IsOn = GameClient.isLoginOK;
        if (!GameClient.isLoginOK || isClaiming) return;
        if (quest != KzWorldData.normalQuests.majorGrowth) Show(KzWorldData.normalQuests.majorGrowth);
        ShowState();
    }

    void Draw()
    {
        textDesc.Content = $"{TavoLocalization.GetUI("GrowthQuest", "QuestLabel")}\n{shown.GetDesc("Growth")}";
        textGrowthLabel.Content = TavoLocalization.FormatUIType("GrowthQuest", "GrowthQuestLabelTextFormat",
            curShowId, InfoMajorQuestList.GetGrowthCount());
        textQuestStoryDesc.Content = TavoLocalization.GetScene("GrowthQuestStory", "i" + curShowId);
        imageSpeaker.Sprite = KzUIUtils.LoadSprite("GUI/Avatar", shown.speaker);
        panelRewardGridList.Show(RewardsOf(shown), showsPresent);
        buttonNext.Interactable = curShowId < presentId;
        buttonPrev.Interactable = curShowId > 1;
        buttonClaim.UpdateState();
        ShowState();
    }

    void ShowState()
    {
        ShowProgress(showsPresent ? quest.progress : shown.count, shown.count);
        buttonHelp.Object.IsOn = showsPresent && !quest.isComplete;
        buttonClaim.Object.IsOn = showsPresent && quest.isComplete;
    }

    void Leaf(int step)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        curShowId = Math.Clamp(curShowId + step, 1, presentId);
        Draw();
    }

    void OnClickHelp()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        Cells.Explain(buttonHelp, TavoLocalization.GetScene("GrowthQuestHelp", "i" + presentId));
        TavoLuaManager.instance.Call("GrowthQuestHelpGuide.Guide", presentId);
    }

    // ---- claiming ----

    protected override void OnClaim()
    {
        isClaiming = true;
        cgQuest.Alpha = 0;
    }

    protected override void OnClaimed()
    {
        var leaves = KzWorldData.normalQuests.IsGrowthQuestOver() || ChestLessons.Teach();
        if (leaves)
        {
            TavoModalDialogManager.ExitWindow(ModalDialogExitCode.Close);
            return;
        }
        isClaiming = false;
        Show(KzWorldData.normalQuests.majorGrowth);
        cgQuest.Alpha = 0;
        cgQuest.FadeTo(1, 0.1f).OnRealTime();
    }
}
