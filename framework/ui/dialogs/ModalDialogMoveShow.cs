using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>A dialog that comes in from the left and leaves to the right.</summary>
public class ModalDialogMoveShow : TavoModalDialog
{
    const float slide = 1080, slideTime = 0.25f;

    public SceneObject mainPanel;

    public override void Show()
    {
        base.Show();
        Slide(-slide, 0);
    }

    public override void Hide()
    {
        shown = false;
        Slide(0, slide).OnDone(() => Object.IsOn = false);
    }

    Tween Slide(float from, float to)
    {
        Tween.Kill(this);
        mainPanel.LocalPosition = new Vector3(from, 0, 0);
        return mainPanel.MoveLocalX(to, slideTime).OnRealTime().Tag(this);
    }
}
