using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The row of one offer of the forge. It does the work at once, or opens the dialog in which the costs are picked.</summary>
public class ForgeItemPanel : Component
{
    public Text textDesc, textState, textBalance, textAccountAmount;
    public Image imageCreateProgess;
    public SceneObject panelNormal, panelCreating;
    public TavoButton buttonOpen;
    public TavoNetButton buttonCreate;
    public RewardGridListPanel panelRewardGridList;
    public ConsumeGridListLimitCountPanel panelConsumeGridList;

    /// <summary>True while the row belongs to another batch size than the chosen one.</summary>
    [NotAuthored] public bool hideUI;

    readonly ForgeWork work = new();
    readonly TavoRepeatExecutor reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    List<ForgeItemPanel> itemList = [];
    AmountChangeList acList;
    RewardList shownRewards;

    public Forge forge { get; private set; }
    public bool inCreating => work.isRunning;

    bool opensDialog => forge.needPick || forge.infoForge.openAlways;

    protected override void Created()
    {
        buttonCreate.AddListener(OnClickCreate, OnCheckCreate, KzUIUtils.ButtonClickError);
        buttonOpen.AddListener(_ => OnClickOpen(), null, null);
        Object.GetOrAdd<Button>().Click += () =>
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
            OnClickOpen();
        };
    }

    public virtual ForgeItemPanel New(Forge forge)
    {
        this.forge = forge;
        buttonOpen.Object.IsOn = opensDialog;
        ShowCreating(false);
        acList = forge.consumes.ToAmountList(RewardClazz.Account);
        return this;
    }

    /// <param name="itemList">The rows of its page; what is made in one changes what the others can afford.</param>
    public virtual ForgeItemPanel Init(List<ForgeItemPanel> itemList)
    {
        this.itemList = itemList;
        panelConsumeGridList.Show(forge.consumes.Cull(RewardClazz.Account), null);
        Refresh();
        return this;
    }

    public virtual void Refresh()
    {
        SetState();
        OnUpdate();
    }

    /// <summary>The screen calls it now and then, even while the row is hidden.</summary>
    public void OnUpdate()
    {
        if (GameClient.isLoginOK && !inCreating) Object.IsOn = !hideUI && forge.IsShow();
    }

    protected override void Frame()
    {
        if (GameClient.isLoginOK && !inCreating) reUpdate.Update(0.1f, SetState);
    }

    void SetState()
    {
        var first = forge.rewards?.FirstOrDefault();
        if (shownRewards != forge.rewards)
        {
            shownRewards = forge.rewards;
            panelRewardGridList.Show(shownRewards);
            if (first != null)
            {
                textDesc.Content = ForgeTexts.Title(first);
                textDesc.Color = first.qualityColor;
            }
        }
        textBalance.Content = first?.balanceTextStr ?? "";
        textAccountAmount.Content = acList.ToString();
        textState.Content = forge.GetStateDesc();
        buttonCreate.UpdateState();
        panelConsumeGridList.Refresh(stateOnly: true);
        panelRewardGridList.Refresh(stateOnly: true);
    }

    // ---- making it ----

    bool OnCheckCreate(TavoButton button) => forge.CreateCheck(out button.errorMsg);

    void OnClickCreate(TavoButton button)
    {
        if (inCreating || forge.needPick || !OnCheckCreate(button)) return;
        KzUIUtils.HideRewardListPopupText();
        var made = forge.rewards;
        var time = forge.infoForge.createWaitTime;
        var request = forge.Create();
        ShowCreating(true);
        imageCreateProgess.FillAmount = 0;
        imageCreateProgess.FillTo(1, time).OnRealTime().Tag(this);
        work.Begin(this, request, time, isMade =>
        {
            ShowCreating(false);
            RefreshPage();
            if (!isMade) return;
            KzUIUtils.ShowRewardListPopupText(made);
            KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        });
    }

    void ShowCreating(bool isCreating)
    {
        Tween.Kill(this);
        panelNormal.IsOn = !isCreating;
        panelCreating.IsOn = isCreating;
        buttonCreate.Object.IsOn = !isCreating && !opensDialog;
    }

    protected override void Enabled()
    {
        if (forge != null) ShowCreating(false);
    }

    protected override void Disabled() => work.Stop();

    void OnClickOpen()
    {
        if (!inCreating) MessageBoxForge.ShowWindow(forge, RefreshPage);
    }

    void RefreshPage() => itemList.ForEach(row => row.Refresh());
}

/// <summary>For an offer whose reward changes with the day. Every row follows its offer's rewards, so there is nothing to add.</summary>
public class ForgeItemRandomPanel : ForgeItemPanel;

static class ForgeTexts
{
    /// <summary>Of a part that is still to be drawn only the quality is known, and the colour alone would not name it.</summary>
    public static string Title(IReward reward) => reward switch
    {
        RewardPart { name: "", randomType: PartRType._Error } => KzUtils.PartQualityText(reward.quality, isShort: true),
        RewardPart { name: "" } =>
            TavoLocalization.FormatUIType("Forge", "DrawnPart", TavoLocalization.Get("Quality", "i" + reward.quality), reward.desc),
        _ => reward.desc,
    };
}
