using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the mail page shows.</summary>
public class MailMainPanel : Component
{
    public MailListPanel commonList;

    public void Show()
    {
        commonList.scrollRect.Position = Vector2.One;
        commonList.Show();
    }
}

/// <summary>The mailbox, fetched at every showing.</summary>
public class MailListPanel : Component
{
    const int rowsOneByOne = 6;

    public Template mailGridTemplate;
    public SceneObject nodeList, goWaiting, goTitleInfo, goEmpty;
    public Text textNewMailCount;
    public TavoNetButton buttonDeleteAll, buttonClaimAll;
    public ScrollView scrollRect;

    readonly List<MailGridPanel> rows = [];

    static DataMailList mails => KzWorldData.mails;

    protected override void Created()
    {
        buttonDeleteAll.AddListener(OnClickDeleteAll, OnCheckDeleteAll, KzUIUtils.ButtonClickError);
        buttonClaimAll.AddListener(OnClickClaimAll, OnCheckClaimAll, KzUIUtils.ButtonClickError);
    }

    public void Show()
    {
        StopAll();
        ListRows.DestroyAll(nodeList);
        rows.Clear();
        Run(Fetch());
    }

    IEnumerator Fetch()
    {
        goEmpty.IsOn = false;
        ShowWaiting(true);
        var request = mails.DTRL_MailGet();
        yield return Answers.Await(request);
        foreach (var mail in mails.list.ToArray())
        {
            var row = mailGridTemplate.Copy<MailGridPanel>(nodeList);
            rows.Add(row);
            ListRows.Grow(row.Object);
            row.Show(mail, this);
            if (rows.Count <= rowsOneByOne) yield return Wait.RealSeconds(0.1f);
        }
        ShowWaiting(false);
        ShowCount(mails.list.Count(mail => !mail.open));
    }

    void ShowWaiting(bool isWaiting)
    {
        goWaiting.IsOn = isWaiting;
        goTitleInfo.IsOn = buttonDeleteAll.Object.IsOn = buttonClaimAll.Object.IsOn = !isWaiting;
    }

    void ShowCount(int count)
    {
        textNewMailCount.Content = TavoLocalization.FormatUIType("Mail", "NewMailCountTextFormat", count);
        goEmpty.IsOn = mails.list.Count == 0;
        buttonDeleteAll.UpdateState();
        buttonClaimAll.UpdateState();
    }

    /// <param name="target">The mail that has just changed, if it was one. With nothing left to do it goes to the foot.</param>
    public void LocalRefresh(DataMail target)
    {
        foreach (var row in rows.ToArray())
        {
            if (row.dataMail.id == "")
            {
                rows.Remove(row);
                ListRows.Destroy(row.Object);
                continue;
            }
            row.Refresh();
            if (row.dataMail == target && target.open && target.isDone) row.Object.MakeLast();
        }
        KzWorldData.heart.newMailCount = mails.list.Count(mail => mail.isActive);
        ShowCount(KzWorldData.heart.newMailCount);
    }

    // ---- all at once ----

    static bool OnCheckDeleteAll(TavoButton button) => mails.HasCanDelete() || button.Refuse("NoSpecifiedMail");

    void OnClickDeleteAll(TavoButton button)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIDriverUninstall);
        DataAPI.Mail_DeleteAll();
        LocalRefresh(null);
    }

    static bool OnCheckClaimAll(TavoButton button)
    {
        if (!mails.HasCanClaim()) return button.Refuse("NoSpecifiedMail");
        var parts = mails.unclaimedPartCount;
        return parts == 0 || !KzWorldData.parts.IsFull(parts) || button.Refuse("PartCapacityLimit");
    }

    void OnClickClaimAll(TavoButton button)
    {
        if (!OnCheckClaimAll(button)) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIGetItem);
        var rewards = mails.AllUnclaimed();
        DataAPI.Mail_ClaimAll();
        LocalRefresh(null);
        KzUIUtils.ShowRewardListPopupText(rewards, button.Object);
    }
}
