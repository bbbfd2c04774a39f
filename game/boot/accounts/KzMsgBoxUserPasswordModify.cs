using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxUserPasswordModify : AccountDialog
{
    public TavoNetButton buttonModify;
    public TextField inputPasswordOld, inputPassword, inputPasswordConfirm;

    protected override TextField[] inputs => [inputPasswordOld, inputPassword, inputPasswordConfirm];
    protected override TavoNetButton button => buttonModify;

    public static TavoModalDialog ShowWindow() => TavoModalDialogManager.ShowWindow("MessageBoxUserPasswordModify");

    protected override void OnClick()
    {
        if (IsNewPassword(inputPassword, inputPasswordConfirm))
            Send(UserServer.PasswordModify(Digest(inputPassword), Digest(inputPasswordOld)), Clear);
    }
}
