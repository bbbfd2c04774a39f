using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>The game's list of operations on something; it knows what they are.</summary>
public interface IOperButtonList
{
    void Show(Template prefabOperButton, SceneObject parentWindow, SceneObject srcObject, object[] buttonInfos,
        object data1, object data2, object data3);
}

/// <summary>A window with further operations on what players have before them.</summary>
public class PopupOperButtonListWindow : TavoModalDialog
{
    const string dialogName = "PopupOperButtonListWindow";

    public IOperButtonList operButtonList;

    public static PopupOperButtonListWindow ShowWindow()
    {
        if (TavoModalDialogManager.IsWindowInShown(dialogName)) HideWindow();
        var dialog = TavoModalDialogManager.ShowWindow(dialogName);
        return dialog != null ? dialog.Get<PopupOperButtonListWindow>() : null;
    }

    public static void HideWindow() => TavoModalDialogManager.ExitWindow(dialogName, ModalDialogExitCode.Close);

    public void Init(Template prefabButton, SceneObject parentWindow, SceneObject srcObject, object[] buttonInfos,
        object data1, object data2, object data3) =>
        operButtonList.Show(prefabButton, parentWindow, srcObject, buttonInfos, data1, data2, data3);
}
