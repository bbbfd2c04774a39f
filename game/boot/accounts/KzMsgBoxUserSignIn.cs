using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Signs in to an account that exists.</summary>
public class KzMsgBoxUserSignIn : AccountDialog
{
    public TavoNetButton buttonSignIn;
    public TextField inputPhoneNumberOrEMail, inputPassword;

    protected override TextField[] inputs => [inputPhoneNumberOrEMail, inputPassword];
    protected override TavoNetButton button => buttonSignIn;

    public static TavoModalDialog ShowWindow() => TavoModalDialogManager.ShowWindow("MessageBoxUserSignIn");

    protected override void OnClick()
    {
        var name = inputPhoneNumberOrEMail.Content.Trim();
        var email = AccountName.IsEmail(name) ? name : "";
        var phoneNumber = AccountName.IsPhoneNumber(name) ? name : "";
        if (email + phoneNumber == "")
        {
            Refuse(buttonSignIn, inputPhoneNumberOrEMail, TavoLocalization.GetUI("UserErrorMsg", "PhoneNumberOrEMailInputInvalid"));
            return;
        }
        Send(UserServer.SignIn(phoneNumber, email, Digest(inputPassword)), () =>
        {
            inputPassword.Content = "";
            inputPassword.Focus();
        });
    }
}
