using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A guest who signs out loses everything, so he is asked first.</summary>
public static class SignOutQuestion
{
    public static void Ask(Action signOut)
    {
        if (!DataUser.instance.isGuest)
        {
            signOut();
            return;
        }
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabelWithText(TavoLocalization.GetUI("UserButton", "SignOut"))
            .ShowMsgWithText(TavoLocalization.GetUI("User", "GuestSignOutMsg")).ShowYes("OK").ShowNo("Cancel")
            .SetExitCallback(ModalDialogExitCode.Yes, _ => signOut());
    }
}
