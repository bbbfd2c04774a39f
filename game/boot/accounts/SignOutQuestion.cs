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
        var deed = TavoLocalization.GetUI("UserButton", "SignOut");
        TavoModalDialogManager.ShowWindow_MessageBoxYesNo().ShowLabelWithText(deed)
            .ShowMsgWithText(TavoLocalization.GetUI("User", "GuestSignOutMsg")).ShowYesWithText(deed).ShowNo("Cancel")
            .SetExitCallback(ModalDialogExitCode.Yes, _ => signOut());
    }
}
