using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>One mail. It can be deleted only when what came with it has been taken.</summary>
[Needs(typeof(CanvasGroup))]
public class KzMsgBoxMailInfo : TavoModalDialog
{
    public Text textTitle, textSendTime, textSender, textDeleteDay;
    public TextKeyboardEffect textText;
    public SceneObject attachmentLabel, attachmentLabelClaimed;
    public RewardGridListPanel_State attachmensList;
    public TavoNetButton buttonClaim, buttonDelete;

    DataMail dataMail;
    MailListPanel listPanel;

    protected override void Created()
    {
        buttonClaim.AddListener(OnClickClaim, OnCheckClaim, KzUIUtils.ButtonClickError);
        buttonDelete.AddListener(OnClickDelete, null, null);
    }

    public override void Show()
    {
        base.Show();
        Get<CanvasGroup>().Alpha = 0;
        Fade(1, 0.2f);
    }

    public override void Hide()
    {
        TavoNetworkTime.SyncAtOnce();    // the heartbeat counts what is still unread
        shown = false;
        Fade(0, 0.1f).OnDone(() => Object.IsOn = false);
    }

    Tween Fade(float alpha, float time)
    {
        Tween.Kill(this);
        return Get<CanvasGroup>().FadeTo(alpha, time).OnRealTime().Tag(this);
    }

    public void Init(DataMail dataMail, MailListPanel listPanel)
    {
        this.dataMail = dataMail;
        this.listPanel = listPanel;
        textTitle.Content = TavoLocalization.RichTextTransHyper(dataMail.title);
        textText.Type(TavoLocalization.RichTextTransHyper(dataMail.text), -1);
        textSendTime.Content = $"{TavoLocalization.GetUI("Mail", "SendDate")} {dataMail.sendTime:yyyy-MM-dd}";
        textSender.Content = $"{TavoLocalization.GetUI("Mail", "Sender")} {dataMail.sender}";
        textDeleteDay.Content = dataMail.hasUnreadable ? TavoLocalization.GetUI("Mail", "Unreadable") : dataMail.deleteDayText;
        ShowState();
    }

    void ShowState()
    {
        attachmensList.Show(dataMail.attachments, !dataMail.claim);
        attachmentLabel.IsOn = !dataMail.isDone;
        attachmentLabelClaimed.IsOn = dataMail.hasAttachments && dataMail.claim;
        buttonClaim.Object.IsOn = dataMail.canClaim;
        buttonDelete.Object.IsOn = dataMail.isDone;
        buttonClaim.UpdateState();
    }

    static bool OnCheckClaim(TavoButton button) => !KzWorldData.parts.isFull || button.Refuse("PartCapacityLimit");

    void OnClickClaim(TavoButton button)
    {
        if (KzWorldData.parts.isFull) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        DataAPI.Mail_Claim(dataMail);
        listPanel.LocalRefresh(dataMail);
        ShowState();
    }

    void OnClickDelete(TavoButton button)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIDriverUninstall);
        DataAPI.Mail_Delete(dataMail);
        listPanel.LocalRefresh(dataMail);
        Exit(ModalDialogExitCode.Close);
    }
}
