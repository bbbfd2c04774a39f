using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Lets you try everything that opens over a screen.</summary>
public class DialogGallery : Component
{
    static string Text(string key) => TavoLocalization.GetUI("Gallery", key);

    static Vector2 Beside(float up) => TavoPopupWindowHelper.GetCurrentSelectedPoint(new Vector2(0, up), 0);

    public void Tell() => TavoModalDialogManager.ShowWindow_MessageBoxOK().ShowLabelWithText(Text("NoticeTitle")).ShowMsgWithText(Text("Notice"));

    public void Ask() => TavoModalDialogManager.ShowWindow_MessageBoxYesNo()
        .ShowLabelWithText(Text("QuestionTitle")).ShowMsgWithText(Text("Question")).ShowYesWithText(Text("Sell")).ShowNo("Cancel")
        .SetExitCallback(ModalDialogExitCode.Yes, _ => TavoMsgScrollManager.ShowMsg(Text("Sold")));

    public void TellAtLength() => TavoModalDialogManager.ShowWindow_MessageBoxOK().ShowLabelWithText(Text("LongTitle")).ShowMsgWithText(Text("Long"));

    public void Hint() => TavoPopupTextWindow.ShowMsg(Text("Hint"), Beside(1.25f), 3);
    public void Explain() => TavoPopupFixWidthWindow.ShowMsg(Text("Explanation"), Beside(1.25f));
    public void ExplainWithLinks() => TavoPopupHyperFixWidthLongWindow.ShowMsg(Text("Links"), Beside(1.25f));

    public void OpenMenu() => TavoPopupMenu.ShowPopupMenu(Beside(-1.1f), menu =>
    {
        foreach (var name in new[] { "Chat", "SendFuel", "Remove" })
            menu.AddButton(name, "", null).InitNormal(Text(name), button =>
            {
                TavoPopupMenu.HideAllPopup();
                TavoMsgScrollManager.ShowMsg(Text(button.itemName));
            });
    });

    public void Announce() => TavoMsgScrollManager.ShowMsg(Text("Announcement"));

    public void Teach()
    {
        TavoUIGuide.Init();
        TavoUIGuide.Show("Gallery", null);
    }

    public void ChangeLanguage() => TavoLocalization.Switch(TavoLocalization.languageName == "English" ? "ChineseSimplified" : "English");
}
