using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// A long list as pages of cells that slide past each other. Two panels take turns, so that the new page is filled while
/// the old one is still seen. Whoever derives says how one item is drawn.
/// </summary>
public abstract class TavoPageGridView : Component
{
    const float moveTime = 0.25f;

    /// <summary>The template of a cell.</summary>
    public Template itemButtonType;
    public SceneObject[] viewContent = [];
    public Button buttonNextPage, buttonPrevPage;
    public Text textPageState;
    public int itemCountPerPage = 1;
    public bool moveAnim = true;

    /// <summary>A single page leaves out empty rows, but shows at least this many rows. 0 keeps whole pages.</summary>
    public int leastRows;

    int curContentIndex, curPage, dstPage, pageCount, totalCount;
    float posPrev, posCenter, posNext;
    bool _init, inMove;

    SceneObject current => viewContent[curContentIndex];
    SceneObject other => viewContent[1 - curContentIndex];

    // ---- for those who derive ----

    protected abstract void OnItemShow(int index, SceneObject item);
    protected virtual void OnGridFrameEnable(SceneObject item) => item.IsOn = true;
    protected virtual void OnGridFrameDisable(SceneObject item) => item.IsOn = false;

    protected virtual int fewestRows => leastRows;

    /// <summary>Called once for every new cell.</summary>
    protected virtual void OnGridFrameInit(SceneObject item) { }

    protected override void Created()
    {
        posCenter = viewContent[0].LocalPosition.X;
        var width = viewContent[0].Rect.Width;
        (posPrev, posNext) = (posCenter - width, posCenter + width);
        buttonNextPage.Click += () => Turn(1);
        buttonPrevPage.Click += () => Turn(-1);
    }

    /// <summary>Shows a list of this many items from its first page on.</summary>
    protected void ShowView(int totalCount)
    {
        curPage = 0;
        curContentIndex = 0;
        ReloadView(totalCount);
    }

    /// <summary>The list has changed; the page stays, if there still is one.</summary>
    protected void ReloadView(int totalCount)
    {
        MakeCells();
        Tween.Kill(this);
        this.totalCount = Math.Max(0, totalCount);
        pageCount = (this.totalCount + itemCountPerPage - 1) / itemCountPerPage;
        curPage = Math.Clamp(curPage, 0, Math.Max(0, pageCount - 1));
        inMove = false;
        if (leastRows > 0)
            foreach (var panel in viewContent) KeepRows(panel);
        FillPage(current, curPage, posCenter);
        Place(other, posNext);
        UpdateState();
    }

    protected void RefreshView() => ForEach(OnItemShow);

    protected void ForEach(Action<int, SceneObject> action)
    {
        var first = curPage * itemCountPerPage;
        for (var i = 0; i < current.ChildCount && first + i < totalCount; i++) action(first + i, current.Child(i));
    }

    public SceneObject GetInCurPage(int index) => current.Child(index);

    /// <summary>Lays the pages out anew with another number of cells.</summary>
    public void Resize(int countPerSize)
    {
        itemCountPerPage = countPerSize;
        ReloadView(totalCount);
    }

    // ---- cells ----

    void MakeCells()
    {
        foreach (var panel in viewContent)
        {
            while (panel.ChildCount > itemCountPerPage) panel.LastChild.Destroy();
            if (!_init)
                foreach (var cell in panel.Children) TakeIn(cell);    // those that the screen was laid out with
            while (panel.ChildCount < itemCountPerPage)
            {
                var cell = itemButtonType.Copy(panel);
                cell.LocalScale = Vector2.One;
                TakeIn(cell);
            }
        }
        _init = true;
    }

    void KeepRows(SceneObject panel)
    {
        var columns = panel.Get<GridGroup>().Columns;
        var rows = Math.Max(fewestRows, (totalCount + columns - 1) / columns);
        for (var i = 0; i < panel.ChildCount; i++) panel.Child(i).IsOn = pageCount > 1 || i < rows * columns;
    }

    void TakeIn(SceneObject cell)
    {
        OnGridFrameInit(cell);
        OnGridFrameDisable(cell);
    }

    void FillPage(SceneObject panel, int page, float x)
    {
        for (var i = 0; i < panel.ChildCount; i++)
        {
            var index = page * itemCountPerPage + i;
            var cell = panel.Child(i);
            if (index < totalCount)
            {
                OnGridFrameEnable(cell);
                OnItemShow(index, cell);
            }
            else OnGridFrameDisable(cell);
        }
        Place(panel, x);
    }

    static void Place(SceneObject panel, float x) => panel.LocalPosition = panel.LocalPosition with { X = x };

    void UpdateState()
    {
        buttonPrevPage.Interactable = !inMove && curPage > 0;
        buttonNextPage.Interactable = !inMove && curPage < pageCount - 1;
        textPageState.Content = $"{curPage + 1}/{pageCount}";
    }

    // ---- turning pages ----

    void Turn(int step)
    {
        if (curPage + step < 0 || curPage + step >= pageCount) return;
        TavoUISoundPlayer.Play(TavoUISoundId.Click);
        MoveTo(curPage + step);
    }

    public void SelectPage(int newPage)
    {
        if (newPage >= 0 && newPage < pageCount && newPage != curPage) MoveTo(newPage);
    }

    void MoveTo(int page)
    {
        Tween.Kill(this);
        dstPage = page;
        var (from, to) = page > curPage ? (posNext, posPrev) : (posPrev, posNext);
        FillPage(other, page, from);
        inMove = true;
        UpdateState();
        if (moveAnim)
        {
            Slide(current, to);
            Slide(other, posCenter).OnDone(Arrive);
            return;
        }
        Place(current, to);
        Place(other, posCenter);
        Arrive();
    }

    Tween Slide(SceneObject panel, float to) => panel.MoveLocalX(to, moveTime).OnRealTime().Tag(this);

    void Arrive()
    {
        inMove = false;
        curPage = dstPage;
        curContentIndex = 1 - curContentIndex;
        UpdateState();
    }
}
