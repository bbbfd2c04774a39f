using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Makes a new account, or registers the guest who is signed in. A guest keeps everything.</summary>
public class KzMsgBoxUserRegister : AccountDialog
{
    public TavoNetButton buttonRegister;
    public TextField inputPhoneNumber, inputEmail, inputPassword, inputPasswordConfirm;

    bool newOrGuest;

    protected override TextField[] inputs => [inputPhoneNumber, inputEmail, inputPassword, inputPasswordConfirm];
    protected override TavoNetButton button => buttonRegister;

    /// <param name="newOrGuest">True makes a new account.</param>
    public static TavoModalDialog ShowWindow(bool newOrGuest)
    {
        var dialog = TavoModalDialogManager.ShowWindow("MessageBoxUserRegister");
        dialog.Get<KzMsgBoxUserRegister>().newOrGuest = newOrGuest;
        return dialog;
    }

    protected override void Created()
    {
        base.Created();
        inputEmail.EditingEnded += text => inputEmail.Content = text.ToLowerInvariant();
    }

    protected override void OnClick()
    {
        var phoneNumber = inputPhoneNumber.Content.Trim();
        var email = inputEmail.Content.Trim();
        if (!AccountName.IsEmail(email)) RefuseInput(inputEmail, "EMailInputInvalid");
        else if (!AccountName.IsPhoneNumber(phoneNumber)) RefuseInput(inputPhoneNumber, "PhoneNumberInvalid");
        else if (IsNewPassword(inputPassword, inputPasswordConfirm))
            Send(newOrGuest
                ? UserServer.NewRegister(phoneNumber, email, Digest(inputPassword))
                : UserServer.Register(phoneNumber, email, Digest(inputPassword)), () => { });
    }
}
