using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A list of battles against other players, whose rows come one after another.</summary>
public abstract class CruiseRecordDialog : ModalDialogMoveShow
{
    const float scrollTime = 0.1f;

    public Template rowTemplate;
    public SceneObject nodeList;
    public ScrollView scrollRect;

    // Every row holds the models of another player's ships.
    protected override void Disabled() => ClearRows();

    /// <summary>Takes all rows away, even those that are still to come.</summary>
    protected void ClearRows()
    {
        StopAll();
        foreach (var row in nodeList.Children) row.Destroy();
    }

    protected T AddRow<T>(float growTime) where T : KzCruisePVPRecordItemPanel
    {
        var row = rowTemplate.Copy<T>(nodeList);
        row.Object.LocalScale = Vector2.Zero;
        row.Object.ScaleTo(1, growTime).OnRealTime();
        return row;
    }

    protected void ScrollToEnd() =>
        Tween.Number(scrollRect.Position.Y, 0, scrollTime, y => scrollRect.Position = new Vector2(0, y)).OnRealTime().Tag(scrollRect);
}
