using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Waits for the player to have signed in.</summary>
public class UserSignInResult : Wait
{
    public bool isDone;
    public override bool IsOver => isDone;
}

/// <summary>Four ways into the game for players without an account on this machine.</summary>
public class KzFirstLoadingUserSignInPanel : Component
{
    const float slideTime = 0.25f, fadeOutTime = 0.2f, fadeInTime = 0.5f, dimmed = 0.3f;

    public TavoNetButton buttonGuestEnter;
    public Button buttonAccountSignIn, buttonSocialPlatformSignIn, buttonNewRegister;
    public Text textSocialPlatformSignIn;

    CanvasGroup cg;
    UserSignInResult result;

    protected override void Created()
    {
        cg = Get<CanvasGroup>();
        buttonGuestEnter.AddListener(_ => OnClickGuestEnter(), null, null);
        buttonNewRegister.Click += OnClickNewRegister;
        buttonAccountSignIn.Click += OnClickAccuntSignIn;
        buttonSocialPlatformSignIn.Click += OnClickSocialPlatformSignIn;
        Hide();
    }

    public UserSignInResult Show()
    {
        result = new UserSignInResult();
        _SetSocialPlatformButtonState();
        Object.IsOn = true;
        cg.Alpha = 1;
        cg.Interactable = false;
        Tween.Kill(this);
        Object.LocalPosition = Object.LocalPosition with { X = -Screen.Area.Size.X };
        Object.MoveLocalX(0, slideTime).OnRealTime().Tag(this).OnDone(() => cg.Interactable = true);
        return result;
    }

    public void Hide() => Object.IsOn = false;

    void End()
    {
        Hide();
        result.isDone = true;
    }

    void _SetSocialPlatformButtonState()
    {
        var isOffered = UserSocialPlatform.socialPlatformEnable;
        buttonSocialPlatformSignIn.Interactable = isOffered;
        textSocialPlatformSignIn.Content = isOffered
            ? TavoLocalization.FormatUIType("UserButton", "SocialPlatformSignIn", UserSocialPlatform.displayName)
            : TavoLocalization.GetUI("UserButton", "SocialPlatformSignIndDisable");
        textSocialPlatformSignIn.Color = textSocialPlatformSignIn.Color.WithAlpha(isOffered ? 1 : dimmed);
    }

    void OnClickGuestEnter()
    {
        KzFirstLoading.Tell("signin_click_guest");
        var request = UserServer.NewGuest();
        buttonGuestEnter.ClickRspMode_Request(request);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        request.AddRspSucc(_ => End()).AddRspFail(_ => KzUIUtils.PopText(buttonGuestEnter, TavoLocalization.GetUI("UserErrorMsg", "ServerError")));
    }

    void OnClickNewRegister()
    {
        KzFirstLoading.Tell("signin_click_register");
        GiveWayTo(() => KzMsgBoxUserRegister.ShowWindow(true));
    }

    void OnClickAccuntSignIn()
    {
        KzFirstLoading.Tell("signin_click_signin");
        GiveWayTo(KzMsgBoxUserSignIn.ShowWindow);
    }

    // Fades while the dialog is open, and comes back when the player has thought better of it.
    void GiveWayTo(Func<TavoModalDialog> show)
    {
        Tween.Kill(this);
        cg.Alpha = 1;
        cg.Interactable = false;
        cg.FadeTo(0, fadeOutTime).OnRealTime().Tag(this).OnDone(Hide);
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        show().SetExitCallback(dialog =>
        {
            if (dialog.exitCode == ModalDialogExitCode.Ok)
            {
                End();
                return;
            }
            Tween.Kill(this);
            Object.IsOn = true;
            cg.Alpha = 0;
            cg.Interactable = true;
            cg.FadeTo(1, fadeInTime).OnRealTime().Tag(this);
        });
    }

    void OnClickSocialPlatformSignIn()
    {
        KzFirstLoading.Tell("signin_click_social_signin");
        var block = FullScreenBlockController.instance.greyBlockMask;
        block.Show();
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        UserSocialPlatform.SignIn(() =>
        {
            End();
            block.Hide();
        }, code =>
        {
            KzUIUtils.PopText(buttonSocialPlatformSignIn, $"{UserSocialPlatform.displayName}: {RspCode.GetMsg(code)}");
            block.Hide();
        });
    }
}
