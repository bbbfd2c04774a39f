using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Lets the player pick one part to pay with, or several to be rid of. It ends with Yes when that is done.</summary>
public class PartWarehouseSelectMsgBox : TavoModalDialog
{
    public const string windowName = "MessageBoxPartWarehouseSelect";
    const float slideTime = 0.25f, dimAlpha = 0.7f;

    public SceneObject mainPanel;
    public Image imageBackground;
    public PartWarehouseView partView;

    public PartSelectList selectList => partView.selectList;

    /// <summary>
    /// The filter for parts that can be given away many at once. Starred and locked parts are given away only one by one.
    /// </summary>
    public static PartFilter Spare() => new PartFilter().SetOnlyNoInstall(true).SetUserFlagLock(false).SetStar(0, 0);

    /// <param name="firstShowType">Ignored: the list begins with all that may be picked.</param>
    public void ShowSelect(PartFilter filter, PartRType firstShowType) =>
        partView.Show(filter, PartRType._Error, PartGridButtonClickMode.Select, PartWarehouseView.SelectAdditionMsg.None,
            null, ShowInfo, 0, _ => Exit(ModalDialogExitCode.Yes));

    public void ShowMultiSelect_Sell(int maxCount) =>
        ShowMultiSelect(Spare().SetOperEnable("Sell"), PartWarehouseView.SelectAdditionMsg.SellPrice, maxCount, "PartSellConfirm");
    public void ShowMultiSelect_Resolve(int maxCount) =>
        ShowMultiSelect(Spare().SetOperEnable("Resolve"), PartWarehouseView.SelectAdditionMsg.None, maxCount, "PartResolveConfirm");

    /// <param name="verb">The caption of the button: what becomes of the parts, since most are gone without a question.</param>
    void ShowMultiSelect(PartFilter filter, PartWarehouseView.SelectAdditionMsg addition, int maxCount, string verb)
    {
        partView.buttonYes.Object.GetBelow<Text>(inactiveToo: true).Content = TavoLocalization.GetUI("Button", verb);
        partView.Show(filter, PartRType._Error, PartGridButtonClickMode.MultiSelect, addition, null, ShowInfo, maxCount, null);
    }

    static void ShowInfo(PartGridButton cell) => PartInfoViewPopupWindow.Show(cell.partData, Feedback.PointBeside(cell, 1.1f), true)
        .Show(cell.partData, null, null, PartInfoShowFlag.SellPrice, "");

    public override void Show()
    {
        base.Show();
        imageBackground.Alpha = 0;
        mainPanel.LocalPosition = mainPanel.LocalPosition with { X = -Screen.Width };
        Slide(0, dimAlpha);
    }

    public override void Hide()
    {
        shown = false;
        Slide(Screen.Width, 0).OnDone(base.Hide);
    }

    Tween Slide(float x, float dim)
    {
        Tween.Kill(this);
        mainPanel.GetOrAdd<CanvasGroup>().CatchesHits = shown;    // what was picked stays as it is
        imageBackground.FadeTo(dim, slideTime).OnRealTime().Tag(this);
        return mainPanel.MoveLocalX(x, slideTime).OnRealTime().Tag(this);
    }
}
