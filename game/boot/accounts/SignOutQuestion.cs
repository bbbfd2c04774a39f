using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Guests who sign out lose everything, so they are asked first.</summary>
public static class SignOutQuestion
{
    public static void Ask(Action signOut)
    {
        if (!DataUser.instance.isGuest)
        {
            signOut();
            return;
        }
        var deed = TavoLocalization.GetUI("UserButton", "SignOut");
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabelWithText(deed)
            .ShowMsgWithText(TavoLocalization.GetUI("User", "GuestSignOutMsg")).ShowYesWithText(deed).ShowNo("Cancel")
            .SetExitCallback(ModalDialogExitCode.Yes, _ => signOut());
    }
}
