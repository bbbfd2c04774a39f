using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Something that the player can do with what a panel shows. A screen makes its records once; click and check find the thing
/// itself through the button.
/// </summary>
public class OperButtonInfo
{
    /// <summary>Picks the icon, the title, and the name under which the lessons lock it.</summary>
    public string name = "Close";
    public Action<TavoButton> onClick;
    public Action<TavoButton, object> onClickAsyncResult;

    /// <summary>
    /// Tells whether the button works now, and leaves its reason in the button when it says no. Without a check the button always
    /// works.
    /// </summary>
    public Func<TavoButton, bool> onCheck;
    public KzAudio audioClick = KzAudio.UIButtonClick, audioError = KzAudio.UIError;

    protected static string LevelUpName(int levels) => levels <= 1 ? "LevelUp" : "LevelUp" + levels;
    protected static void GuardAgainstDoubleClick(TavoButton button) => ((TavoNetButton)button).ANRequestMode(Deals.DoubleClickGuard);
}

/// <summary>Opens a window with the rarer operations.</summary>
public class OperButtonInfoMore : OperButtonInfo
{
    public OperButtonInfoMore(Template template, SceneObject parentWindow, SceneObject srcObject, OperButtonInfo[] buttonInfos,
        object data1, object data2, object data3)
    {
        name = "More";
        onClick = _ => PopupOperButtonListWindow.ShowWindow().Init(template, parentWindow, srcObject, buttonInfos, data1, data2, data3);
    }
}
