using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>While a lesson runs, controls that it does not speak of may be locked. They ask here, by their names.</summary>
public static class GlobalTutorial
{
    public static bool disableAllWindows;

    /// <summary>Controls that are allowed, and controls that are locked. What is allowed is never locked.</summary>
    public static readonly HashSet<string> enableWindowNames = [], disableWindowNames = [];

    public static bool IsWindowDisable(string windowsName)
    {
        if (KzWorldData.userState.tutorialMainFinish || enableWindowNames.Contains(windowsName)) return false;
        return disableAllWindows || disableWindowNames.Contains(windowsName);
    }

    /// <summary>The same at a click: a locked control says so.</summary>
    public static bool TestWindowDisable(string windowsName, UiRect control)
    {
        if (!IsWindowDisable(windowsName)) return false;
        var side = TavoPopupWindowHelper.IsUpperOrLower(control.Object) ? -Vector2.UnitY : Vector2.UnitY;
        KzUIUtils.PopText(control.Object, TavoLocalization.GetScene("Msg", "TutorialDisable"), side);
        KzAudioPlayer.PlayOneShot(KzAudio.UIError);
        return true;
    }

    public static void Reset()
    {
        disableAllWindows = false;
        enableWindowNames.Clear();
        disableWindowNames.Clear();
    }
}
