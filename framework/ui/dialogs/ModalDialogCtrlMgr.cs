using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Wakes the scene's dialogs, which may sleep while the scene is worked on. No screen uses it at present.</summary>
[Order(-200)]
public class ModalDialogCtrlMgr : Component
{
    public SceneObject modalDialogCtrl;

    protected override void Created() => modalDialogCtrl.IsOn = true;
}

/// <summary>Says whether the story may speak about the object that carries it.</summary>
public abstract class DialogShowContiditon : Component
{
    public abstract bool IsShow();
}
