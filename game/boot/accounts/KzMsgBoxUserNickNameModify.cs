using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxUserNickNameModify : AccountDialog
{
    /// <summary>Why the dialog has opened: by itself, since the player has no name yet, or because it was asked for.</summary>
    public enum MsgType { NoNameAutoTips, UIEnter }

    public TavoNetButton buttonModify;
    public TextField inputNickName;
    public Text textMsg;

    string oldName;

    protected override TextField[] inputs => [inputNickName];
    protected override TavoNetButton button => buttonModify;
    protected override bool isComplete => base.isComplete && inputNickName.Content != oldName;

    public static TavoModalDialog ShowWindow(MsgType msgType)
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxUserNickNameModify");
        dialog.Get<KzMsgBoxUserNickNameModify>().Init(msgType);
        return dialog;
    }

    void Init(MsgType msgType)
    {
        textMsg.Content = TavoLocalization.GetUI("User", "NickNameModifyMsg_" + msgType);
        inputNickName.Content = oldName = KzWorldData.user.nickName;
        inputNickName.Focus();
    }

    protected override void OnClick()
    {
        var name = inputNickName.Content.Trim();
        if (KzUtils.NameInputCheck(name, out var msg, out var needsCleaning))
        {
            Send(UserAPI.NickNameModify(name), inputNickName.Focus);
            return;
        }
        if (needsCleaning) inputNickName.Content = "";
        Refuse(inputNickName, inputNickName, msg);
    }
}
