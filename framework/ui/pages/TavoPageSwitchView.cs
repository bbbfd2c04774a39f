using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Pages in a row, turned with a finger or with buttons. Three panels serve any number: the one that leaves the view goes
/// round to the other side and is filled anew.
/// </summary>
public abstract class TavoPageSwitchView : Component
{
    const float moveTime = 0.2f, sliderBackSpeed = 5000, sliderForwardSpeed = 4000;

    /// <summary>The previous, the present and the next page, by role.</summary>
    public SceneObject[] viewContent = [];
    public Button buttonNextPage, buttonPrevPage;
    public Text textPageState;

    /// <summary>The panel on which the finger is followed.</summary>
    public SceneObject panelSlider;

    int curPage, dstPage, pageCount;
    float center, length, beginDragX;
    bool inMove, inDrag;

    /// <summary>Fills a panel. Beside the first and the last page it is asked for pages that do not exist, and shows nothing then.</summary>
    protected virtual void OnInitPage(int pageIndex, SceneObject page) { }

    protected override void Created()
    {
        center = viewContent[0].LocalPosition.X;
        length = viewContent[0].Rect.Width;
        buttonNextPage.Click += () => TurnByButton(1);
        buttonPrevPage.Click += () => TurnByButton(-1);
        panelSlider.GetOrAdd<PageDrag>().view = this;
    }

    // Where the panel of a role stands: -1 is left of the previous one, 3 right of the next.
    float PlaceOf(int role) => center + (role - 1) * length;

    void UpdateState()
    {
        buttonPrevPage.Interactable = !inMove && curPage > 0;
        buttonNextPage.Interactable = !inMove && curPage < pageCount - 1;
        if (textPageState != null) textPageState.Content = $"{curPage + 1}/{pageCount}";
    }

    protected void Init(int pageCount)
    {
        curPage = 0;
        Fill(pageCount);
    }

    /// <summary>The number of pages has changed; the page stays, if there still is one.</summary>
    protected void Reload(int pageCount)
    {
        curPage = Math.Min(Math.Max(0, curPage), pageCount - 1);
        Fill(pageCount);
    }

    void Fill(int pageCount)
    {
        Tween.Kill(this);
        this.pageCount = pageCount;
        inMove = inDrag = false;
        Place(0);
        for (var role = 0; role < 3; role++) OnInitPage(curPage + role - 1, viewContent[role]);
        UpdateState();
    }

    void Place(float shift)
    {
        for (var role = 0; role < 3; role++) MoveTo(viewContent[role], PlaceOf(role) + shift);
    }

    static void MoveTo(SceneObject panel, float x) => panel.LocalPosition = panel.LocalPosition with { X = x };

    // ---- turning ----

    void TurnByButton(int step)
    {
        if (inDrag || !HasPage(curPage + step)) return;
        TavoUISoundPlayer.Play(TavoUISoundId.Click);
        Turn(step, role => Slide(role, role - step, moveTime));
    }

    bool HasPage(int page) => page >= 0 && page < pageCount;

    Tween Slide(int role, int toRole, float timeOrSpeed) => viewContent[role].MoveLocalX(PlaceOf(toRole), timeOrSpeed).OnRealTime().Tag(this);

    void Turn(int step, Func<int, Tween> slide)
    {
        Tween.Kill(this);
        inMove = true;
        inDrag = false;
        dstPage = curPage + step;
        UpdateState();
        // All three panels slide for the same time, so the last one arrives when all do.
        slide(0);
        slide(1);
        slide(2).OnDone(() => Arrive(step));
    }

    void Arrive(int step)
    {
        inMove = false;
        curPage = dstPage;
        UpdateState();
        var (previous, present, next) = (viewContent[0], viewContent[1], viewContent[2]);
        viewContent = step > 0 ? [present, next, previous] : [next, previous, present];
        var freed = step > 0 ? 2 : 0;
        MoveTo(viewContent[freed], PlaceOf(freed));
        OnInitPage(HasPage(curPage + step) ? curPage + step : -1, viewContent[freed]);
    }

    // ---- the finger ----

    void BeginDrag(float x)
    {
        if (inMove) return;
        beginDragX = x;
        inDrag = true;
        buttonPrevPage.Interactable = buttonNextPage.Interactable = false;
    }

    void Drag(float x)
    {
        if (inMove || !inDrag) return;
        // Where there is no page the row gives way a little.
        var shift = Math.Clamp(x - beginDragX, HasPage(curPage + 1) ? -length : -length / 4, HasPage(curPage - 1) ? length : length / 4);
        Place(shift);
        var step = -MathF.Sign(shift);
        if (MathF.Abs(shift) <= length / 5 || !HasPage(curPage + step)) return;
        TavoUISoundPlayer.Play(TavoUISoundId.Close);
        Turn(step, role => Slide(role, role - step, sliderForwardSpeed).BySpeed());
    }

    void EndDrag()
    {
        if (inMove || !inDrag) return;
        inDrag = false;
        buttonPrevPage.Interactable = buttonNextPage.Interactable = true;
        for (var role = 0; role < 3; role++) Slide(role, role, sliderBackSpeed).BySpeed();
    }

    sealed class PageDrag : Component, IBeginDrag, IDrag, IEndDrag
    {
        [NotAuthored] public TavoPageSwitchView view;

        float XOf(PointerEvent data) => Object.ToLocal(data.Position).X;
        public void OnBeginDrag(PointerEvent data) => view.BeginDrag(XOf(data));
        public void OnDrag(PointerEvent data) => view.Drag(XOf(data));
        public void OnEndDrag(PointerEvent data) => view.EndDrag();
    }
}
