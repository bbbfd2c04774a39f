using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>An operation on the part that a <see cref="PartInfoPanel"/> shows.</summary>
public class PartInfoOperButton : OperButtonBase
{
    public PartInfoPanel panelPartInfo { get; private set; }

    protected override string iconFolder => "Part/";
    protected override string TitleOf(string operation) => TavoLocalization.GetUI("PartOperButton", operation);
    protected override IEnumerable<SceneObject> refreshed => [panelPartInfo.Object];

    public void Show(PartInfoPanel panel, OperButtonInfo buttonInfo)
    {
        panelPartInfo = panel;
        Show(buttonInfo);
    }
}

public class PartInfoOperButtonList : OperButtonRow
{
    /// <param name="buttonInfosMore">They wait behind a "More" button, which stands first.</param>
    public void Show(PartInfoPanel panel, OperButtonInfo[] buttonInfos, OperButtonInfo[] buttonInfosMore = null)
    {
        OperButtonInfo[] more = buttonInfosMore is { Length: > 0 } ? [new PartInfoOperButtonInfoMore(panel, buttonInfosMore)] : [];
        Fill<PartInfoOperButton>(prefabOperButton, [.. more, .. buttonInfos ?? []], (button, info) => button.Show(panel, info));
    }
}

/// <summary>Operations on a part in a popup of their own.</summary>
public class PopupPartOperButtonListWindow : TavoModalDialogPopup
{
    const string window = nameof(PopupPartOperButtonListWindow);

    public PartInfoOperButtonList operButtonList;

    public static PopupPartOperButtonListWindow ShowWindow(Vector2 screenPoint, bool upperOrDownInScreen)
    {
        HideWindow();
        var popup = TavoModalDialogManager.ShowWindow(window).Get<PopupPartOperButtonListWindow>();
        popup.Show(screenPoint, upperOrDownInScreen);
        return popup;
    }

    public static void HideWindow() => TavoModalDialogManager.ExitWindow(window, ModalDialogExitCode.Close);

    public void Init(PartInfoPanel panelPartInfo, OperButtonInfo[] buttonInfos) => operButtonList.Show(panelPartInfo, buttonInfos);
}
