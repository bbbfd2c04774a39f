using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The player's account: its names, what can be changed, and the way out.</summary>
public class KzMsgBoxUserInfo : ModalDialogMoveShow
{
    const int registerGuideMission = 10;

    /// <summary>Whether a guest has been invited to register since the program started; once is enough.</summary>
    public static bool registerTipsShown;

    public SceneObject panelAccount, panelAccountUnregister, panelSocialPlatform, panelSocialPlatformNoBind;
    public TavoButton buttonNickNameModify, buttonPasswordModify, buttonRegister, buttonBind, buttonSignOut;
    public Text textBindLabel, textBindDesc, textNoBindLabel, textNoBindDesc, textNickName, textPhoneNumber, textEmail, textNickNameModifyTips;

    static DataUser user => DataUser.instance;

    public static void ShowWindow() => TavoModalDialogManager.ShowWindow("MessageBoxUserInfo");

    protected override void Created()
    {
        Bind(buttonNickNameModify, () => GoTo(() => KzMsgBoxUserNickNameModify.ShowWindow(KzMsgBoxUserNickNameModify.MsgType.UIEnter)));
        Bind(buttonPasswordModify, () => GoTo(KzMsgBoxUserPasswordModify.ShowWindow));
        Bind(buttonRegister, () => GoTo(() => KzMsgBoxUserRegister.ShowWindow(false)));
        Bind(buttonBind, OnClickBind);
        Bind(buttonSignOut, () => SignOutQuestion.Ask(() => GameClient.SignOut(true)));
    }

    static void Bind(TavoButton button, Action onClick) => button.AddListener(_ => onClick(), null, null);

    // Opens another dialog, and comes back when that has closed.
    void GoTo(Func<TavoModalDialog> show)
    {
        Exit(ModalDialogExitCode.Close);
        show().SetExitCallback(_ => ShowWindow());
    }

    public override void Show()
    {
        base.Show();
        _Show();
    }

    void _Show()
    {
        panelAccount.IsOn = !user.useUserAgentLogin && user.isRegister;
        panelAccountUnregister.IsOn = !user.useUserAgentLogin && !user.isRegister;
        var names = KzWorldData.user.nickNameModifyCount;
        buttonNickNameModify.Object.IsOn = !user.isGuest && names > 0;
        textNickNameModifyTips.Content = buttonNickNameModify.Object.IsOn ? Text("NickNameModifyTipsTextFormat", names) : "";
        ShowSocialPlatform();
        textNickName.Content = KzWorldData.user.nickName;
        if (user.useUserAgentLogin) return;
        textPhoneNumber.Content = AccountName.HidePhoneNumber(user.phoneNumber);
        textEmail.Content = AccountName.HideEmail(user.email);
    }

    void ShowSocialPlatform()
    {
        panelSocialPlatform.IsOn = false;
        panelSocialPlatformNoBind.IsOn = UserSocialPlatform.socialPlatformEnable && !user.socialPlatformBind;
        if (!UserSocialPlatform.socialPlatformEnable) return;
        var platform = UserSocialPlatform.displayName;
        textBindLabel.Content = Text("BindLabel", platform);
        textNoBindLabel.Content = Text("NoBindLabel", platform);
        textNoBindDesc.Content = Text("NoBindDesc", platform);
        if (user.socialPlatformBind)
            UserSocialPlatform.BindQuery(
                name => ShowBound(Text("BindDesc_Current", platform, name)),
                () => ShowBound(Text("BindDesc_Other", platform)),
                code => ShowBound($"{Text("BindDesc_Fail", platform)}: {RspCode.GetMsg(code)}"));
    }

    void ShowBound(string text)
    {
        panelSocialPlatform.IsOn = true;
        textBindDesc.Content = text;
    }

    void OnClickBind()
    {
        var platform = UserSocialPlatform.displayName;
        FullScreenBlockController.instance.greyBlockMask.Show();
        UserSocialPlatform.Bind((_, _) =>
        {
            KzUIUtils.PopText(mainPanel, Text("BindSuccMsg", platform), Vector2.Zero);
            FullScreenBlockController.instance.greyBlockMask.Hide();
            _Show();
        }, code =>
        {
            KzUIUtils.PopText(buttonBind, $"{Text("BindFailMsg", platform)}: {RspCode.GetMsg(code)}");
            FullScreenBlockController.instance.greyBlockMask.Hide();
        });
    }

    static string Text(string key, params object[] values) => TavoLocalization.FormatUIType("User", key, values);

    /// <summary>After some missions, invites a guest to register; true when it did.</summary>
    public static bool CheckStateShow()
    {
        if (TavoModalDialogManager.inModel || registerTipsShown || !KzWorldData.missionPass.IsPass(registerGuideMission, -1) || !user.isGuest)
            return false;
        registerTipsShown = true;
        TavoModalDialogManager.ShowWindow("MessageBoxRegisterGuide").SetExitCallback(ModalDialogExitCode.Yes, _ => ShowWindow());
        return true;
    }
}
