using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A mail's row: lit for as long as there is something to read or to take.</summary>
[Needs(typeof(Button))]
public class MailGridPanel : Component
{
    public Image imageActive, imageUnactive, imageLight, imageIcon, imageAttachchmentCliamState;
    public Color colorNoOpen, colorOpen;
    public Sprite spriteNoOpen, spriteOpen;
    public SceneObject stateNew, stateClaimed, stateNoClaim, goAttachment;
    public Text textTitle, textSendTime, textSender, textDeleteDay;

    [NotAuthored] public DataMail dataMail;
    MailListPanel listPanel;

    protected override void Created() => Get<Button>().Click += Open;

    public void Show(DataMail mail, MailListPanel listPanel)
    {
        dataMail = mail;
        this.listPanel = listPanel;
        textTitle.Content = TavoLocalization.RichTextTransHyper(mail.title);
        textSendTime.Content = $"{mail.sendTime:yyyy-MM-dd}";
        textSender.Content = $"{TavoLocalization.GetUI("Mail", "Sender")} {mail.sender}";
        textDeleteDay.Content = mail.deleteDayText;
        goAttachment.IsOn = mail.hasAttachments;
        Refresh();
    }

    public void Refresh()
    {
        var isActive = dataMail.isActive;
        imageActive.Object.IsOn = isActive;
        imageUnactive.Object.IsOn = !isActive;
        imageIcon.Sprite = isActive ? spriteNoOpen : spriteOpen;
        imageIcon.Alpha = isActive ? 1 : 0.5f;
        imageLight.Color = isActive ? colorNoOpen : colorOpen;
        stateNew.IsOn = !dataMail.open;
        stateClaimed.IsOn = dataMail.open && dataMail.hasAttachments && dataMail.claim;
        stateNoClaim.IsOn = dataMail.open && dataMail.hasAttachments && !dataMail.claim;
        imageAttachchmentCliamState.Alpha = dataMail.claim ? 0.25f : 1;
    }

    void Open()
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        KzLobbyMain.pageMDManager.Show("MessageBoxMailInfo").Get<KzMsgBoxMailInfo>().Init(dataMail, listPanel);
        if (dataMail.open) return;
        DataAPI.Mail_Open(dataMail);
        listPanel.LocalRefresh(dataMail);
    }
}
