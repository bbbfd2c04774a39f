using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzMsgBoxDialog : TavoModalDialog
{
    public void Init(KzDialogStage stage, SceneObject uiShowPanel, bool setState) { }
}
