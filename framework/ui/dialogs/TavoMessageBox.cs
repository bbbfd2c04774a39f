using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Tells players something, or asks them: <c>TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowMsg("PartSellConfirm").ShowYes("Sell")</c>.
/// Templates need not have all of its texts.
/// </summary>
public class TavoMessageBox : TavoModalDialog
{
    const string captions = "Button";

    public Text textLabel, textMessage, textYes, textNo, textOK;

    /// <summary>Empty, with the usual captions.</summary>
    public TavoMessageBox Init() => ShowLabelWithText("").ShowMsgWithText("").ShowOK("").ShowYes("").ShowNo("");

    // ---- by key, in the category of the scene ----

    public TavoMessageBox ShowLabel(string labelKey) => ShowLabelWithText(OfScene(labelKey));
    public TavoMessageBox ShowMsg(string msgKey) => ShowMsgWithText(OfScene(msgKey));
    public TavoMessageBox ShowMsg(string msgKey, params object[] args) =>
        ShowMsgWithText(string.IsNullOrEmpty(msgKey) ? "" : TavoLocalization.FormatUI(msgKey, args));

    static string OfScene(string key) => string.IsNullOrEmpty(key) ? "" : TavoLocalization.GetUI(key);

    // ---- captions by key; without one the usual ----

    public TavoMessageBox ShowYes(string yesKey) => ShowYesWithText(Caption(yesKey, "Yes"));
    public TavoMessageBox ShowNo(string noKey) => ShowNoWithText(Caption(noKey, "No"));
    public TavoMessageBox ShowOK(string okKey) => ShowOKWithText(Caption(okKey, "OK"));

    static string Caption(string key, string usual) => TavoLocalization.GetUI(captions, string.IsNullOrEmpty(key) ? usual : key);

    // ---- as it stands ----

    public TavoMessageBox ShowLabelWithText(string msg) => Write(textLabel, msg);
    public TavoMessageBox ShowMsgWithText(string msg) => Write(textMessage, msg);
    public TavoMessageBox ShowYesWithText(string msg) => Write(textYes, msg);
    public TavoMessageBox ShowNoWithText(string msg) => Write(textNo, msg);
    public TavoMessageBox ShowOKWithText(string msg) => Write(textOK, msg);

    TavoMessageBox Write(Text control, string msg)
    {
        if (control != null) control.Content = msg;
        return this;
    }
}
