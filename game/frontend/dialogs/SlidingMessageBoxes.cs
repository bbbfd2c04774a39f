using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A message box that comes from the left and leaves to the right. Its caller is told at once, while it still slides.</summary>
public class MessageBoxMoveShow : TavoMessageBox
{
    public SceneObject mainPanel;

    public override void Show()
    {
        base.Show();
        ModalDialogMoveShow.SlideIn(this, mainPanel);
    }

    public override void Hide() => ModalDialogMoveShow.SlideOut(this, mainPanel);
}

/// <summary>A sliding message box whose caller is told only when it has gone.</summary>
public class KzMsgBoxSliderInOut : MessageBoxMoveShow
{
    public override void Hide()
    {
        hideAnimDelay = 0.25f;
        base.Hide();
    }
}
