using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A dialog in which players write something about their account and send it. It closes when the server has agreed.</summary>
public abstract class AccountDialog : ModalDialogMoveShow
{
    protected const int shortestPassword = 6;
    const float dimmed = 0.4f;

    /// <summary>The fields to write in. They are cleared when the dialog opens, and the first gets the caret.</summary>
    protected abstract TextField[] inputs { get; }

    /// <summary>The button that sends, once everything is filled in.</summary>
    protected abstract TavoNetButton button { get; }
    protected abstract void OnClick();
    protected virtual bool isComplete => Array.TrueForAll(inputs, input => input.Content != "");

    protected override void Created() => button.AddListener(_ => OnClick(), null, null);

    protected override void Frame()
    {
        button.Get<Button>().Interactable = isComplete && !button.inWaiting;
        button.Get<CanvasGroup>().Alpha = isComplete ? 1 : dimmed;
    }

    public override void Show()
    {
        base.Show();
        Clear();
    }

    protected void Clear()
    {
        foreach (var input in inputs) input.Content = "";
        inputs[0].Focus();
    }

    protected void Send(ITavoRequest request, Action onFail)
    {
        button.ClickRspMode_Request(request);
        FullScreenBlockController.ShowInputBlockRspWaitingScreen(request);
        request.AddRspSucc(_ => Exit(ModalDialogExitCode.Ok)).AddRspFail(r =>
        {
            KzUIUtils.PopText(button, RspCode.GetMsg(r.rspCode));
            onFail();
        });
    }

    /// <summary>Says above the control what is wrong, and goes back to where it can be mended.</summary>
    protected static void Refuse(Component control, TextField input, string message)
    {
        KzUIUtils.PopText(control, message);
        input.Focus();
    }

    protected static void RefuseInput(TextField input, string errorKey) => Refuse(input, input, TavoLocalization.GetUI("UserErrorMsg", errorKey));

    /// <summary>The digest of a password, which never leaves the machine as it was typed.</summary>
    protected static string Digest(TextField password) => TavoSecurity.MD5Password(password.Content);

    protected static bool IsNewPassword(TextField password, TextField confirm)
    {
        if (password.Content.Length < shortestPassword) RefuseInput(password, "PasswordIsShort");
        else if (password.Content != confirm.Content) RefuseInput(password, "PasswordConfirmDismatch");
        else return true;
        return false;
    }
}
