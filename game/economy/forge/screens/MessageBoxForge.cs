using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One offer of the forge in full. Here the player picks the parts that it costs.</summary>
public class MessageBoxForge : WorkDialog
{
    public RewardGridListPanel rewardGridListPanel;
    public TavoNetButton buttonCreate;
    public SceneObject rewardShowPos;
    public Text textTitle, textState;

    Forge forge;
    Action onCreated;

    protected override TavoNetButton buttonStart => buttonCreate;

    /// <param name="onCreated">Called each time something has been made; may be null.</param>
    public static MessageBoxForge ShowWindow(Forge forge, Action onCreated) => Open<MessageBoxForge>().Init(forge, onCreated);
    public static void HideWindow() => TavoModalDialogManager.ExitWindow(nameof(MessageBoxForge), ModalDialogExitCode.No);

    MessageBoxForge Init(Forge forge, Action onCreated)
    {
        KzUIUtils.HideRewardListPopupText();
        this.forge = forge;
        this.onCreated = onCreated;
        SetExitCallback(_ => forge.ClearPicks());
        rewardGridListPanel.Show(forge.rewards);
        if (forge.rewards?.FirstOrDefault() is { } first)
        {
            textTitle.Content = ForgeTexts.Title(first);
            textTitle.Color = first.qualityColor;
        }
        ShowCosts(forge.consumes);
        return this;
    }

    protected override void SetState()
    {
        base.SetState();
        rewardGridListPanel.Refresh(stateOnly: true);
        textState.Content = forge.GetStateDesc();
    }

    protected override bool Check(out string errorMsg) => forge.CreateCheck(out errorMsg);

    protected override void Begin()
    {
        KzUIUtils.HideRewardListPopupText();
        var made = forge.rewards;
        var request = forge.Create();
        Work(request, made[0].image, forge.infoForge.createWaitTime, KzAudio.UIGetItem, isMade =>
        {
            if (isMade) KzUIUtils.ShowRewardListPopupText(made, rewardShowPos);
            if (isMade && !forge.canCreateRepeat) Exit(ModalDialogExitCode.Ok);
            else SetState();
            if (isMade) onCreated?.Invoke();
        });
    }
}
