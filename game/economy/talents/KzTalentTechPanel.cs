using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The tree of talents, over the fleet's page. What is learned here reaches server and ships when it closes.</summary>
public class KzTalentTechPanel : ModalDialogMoveShow
{
    public const string subWindowName = "TalentTech";
    const string dialogName = "MessageBoxTalentTechTree";
    const float wipeTime = 0.25f;

    public Text textTechPoint, textTechPointLeft, textResetCost;
    public TavoNetButton buttonReset;
    public SceneObject techNode;

    /// <summary>What is wiped at a reset.</summary>
    public CanvasGroup mainMask;

    // Behind the wipe the old levels stay until nothing is seen of them.
    bool isWiping;
    float maskFoot;

    static AmountChange resetCost => ConfigPrice._.TalentTechResetCost;

    // ---- opening and closing ----

    public static KzTalentTechPanel ShowSubWindow() =>
        LobbyPageManager.CurPage.OpenSubWindow(dialogName, subWindowName, null, KzAccountStatePanel.State.Nothing).Get<KzTalentTechPanel>().Init();

    /// <summary>Both actions are called while the page's mask hides everything.</summary>
    public static void ShowSubWindowSwitchMask(Action<KzTalentTechPanel> onShow, Action onClose) =>
        LobbyPageManager.CurPage.OpenSubWindowBehindMask(dialogName, subWindowName, null, KzAccountStatePanel.State.Nothing,
            dialog => onShow(dialog.Get<KzTalentTechPanel>().Init()), onClose);

    protected override void Created()
    {
        buttonReset.AddListener(OnClickReset, OnCheckReset, KzUIUtils.ButtonClickError);
        maskFoot = mainMask.Object.Rect.OffsetMin.Y;
    }

    public KzTalentTechPanel Init()
    {
        Set();
        return this;
    }

    public override void Hide()
    {
        KzPopupTechInfoWindow.HideTech();
        KzWorldData.talentTech.LazyPush();
        KzWorldData.player.CalcGlobal();
        KzWorldData.player.CalcSourceList();
        base.Hide();
    }

    protected override void Frame()
    {
        if (GameClient.isLoginOK && !isWiping) Set();
    }

    public void Set()
    {
        foreach (var talent in techNode.OfChildren<KzTalentTechItemButton>())
            if (talent.Object.IsOn) talent.Set();
        textTechPoint.Content = $"{KzWorldData.playerBase.totalTalentTechPoint}";
        textTechPointLeft.Content = $"{KzWorldData.talentTech.techPointLeft}";
        textResetCost.Content = resetCost.ToString();
        buttonReset.UpdateState();
    }

    // ---- beginning anew ----

    public bool OnCheckReset(TavoButton button) =>
        KzWorldData.talentTech.GetTechPointUsed() == 0 ? button.Refuse("NoTalentLearned") : resetCost.CheckBalance(out button.errorMsg);

    public void OnClickReset(TavoButton button)
    {
        if (!OnCheckReset(button)) return;
        if (KzProgressSetting.instance.TalentTechResetMsgShown)
        {
            TechReset();
            return;
        }
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabel("TalentTechTitle").ShowMsg("TalentTechResetMsg")
            .ShowYes("TalentTechReset").ShowNo("Cancel").SetExitCallback(ModalDialogExitCode.Yes, _ => TechReset());
        KzProgressSetting.instance.TalentTechResetMsgShown = true;
        KzProgressSetting.Save();
    }

    public void TechReset()
    {
        var request = DataAPI.TalentTech_Reset(resetCost);
        if (!Answers.WasSent(request)) return;
        request.AddRspFail(_ => Answers.TellFailure(request));

        Tween.Complete(mainMask);
        isWiping = true;
        mainMask.CatchesHits = false;
        var height = mainMask.Object.Rect.Height;
        new TweenSequence()
            .Then(Tween.Number(0, 1, wipeTime, Wipe)).Call(() => isWiping = false)
            .Then(Tween.Number(1, 0, wipeTime, Wipe)).Call(() => mainMask.CatchesHits = true)
            .OnRealTime().Tag(mainMask);

        void Wipe(float share)
        {
            var rect = mainMask.Object.Rect;
            rect.OffsetMin = rect.OffsetMin with { Y = maskFoot + height * share };
            mainMask.Alpha = 1 - share;
        }
    }
}
