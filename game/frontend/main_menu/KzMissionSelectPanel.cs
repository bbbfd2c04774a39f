using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The first forty missions on pages that lie side by side.</summary>
public class KzMissionSelectPanel : Component
{
    const int missionCount = 40;

    public GridGroup content;
    public ScrollView scrollRect;
    public Button buttonMoveLeft, buttonMoveRight;
    public Slider sliderDiffcult;
    public int pageSizeX = 2, pageSizeY = 5;

    int curPage;
    bool inMoving;

    int pageCount => missionCount / (pageSizeX * pageSizeY);

    protected override void Start() => Init();

    public void Init()
    {
        KzWorldData.missionPass.Check();
        buttonMoveLeft.Click = OnMoveLeft;
        buttonMoveRight.Click = OnMoveRight;
        sliderDiffcult.SetSilently(KzSetting.isHard ? 1 : 0);
        LoadMissions();
    }

    public void OnDiffcultChange()
    {
        KzSetting.SetHardMode(sliderDiffcult.Value > 0);
        LoadMissions();
    }

    // The grid fills row by row across all pages.
    void LoadMissions()
    {
        foreach (var cell in content.Object.Children) cell.Destroy();
        content.Object.DetachChildren();
        var template = Resources.Load<Template>("GUI/Prefab/MissionSelectButton");
        for (var row = 0; row < pageSizeY; row++)
            for (var page = 0; page < pageCount; page++)
                for (var column = 0; column < pageSizeX; column++)
                    template.Copy<KzMissionSelectButton>(content.Object).Init(1 + (page * pageSizeY + row) * pageSizeX + column);
        content.Columns = pageCount * pageSizeX;
        content.Rect.Width = (content.Spacing.X + content.CellSize.X) * content.Columns;
        curPage = 0;
        inMoving = false;
        scrollRect.Position = Vector2.UnitY;
    }

    public void OnMoveLeft() => TurnTo(curPage - 1);
    public void OnMoveRight() => TurnTo(curPage + 1);

    void TurnTo(int page)
    {
        if (inMoving || page < 0 || page >= pageCount) return;
        curPage = page;
        inMoving = true;
        scrollRect.ScrollTo(new Vector2((float)page / (pageCount - 1), 1), 0.2f).OnRealTime().OnDone(() => inMoving = false);
    }

    protected override void Frame()
    {
        buttonMoveLeft.Interactable = !inMoving && curPage > 0;
        buttonMoveRight.Interactable = !inMoving && curPage < pageCount - 1;
    }
}

[Needs(typeof(Button))]
public class KzMissionSelectButton : Component
{
    public Sprite spriteStarOn, spriteStarOff;
    public Image[] imageStars = [];
    public Text text;

    int _missionId;

    protected override void Created() => Get<Button>().Click += OnClick;

    public void Init(int missionId)
    {
        _missionId = missionId;
        var stars = KzWorldData.missionPass.GetStarCount(missionId, -1);
        Get<Button>().Interactable = stars >= 0;
        for (var i = 0; i < imageStars.Length; i++) imageStars[i].Sprite = i < stars ? spriteStarOn : spriteStarOff;
        text.Content = missionId.ToString();
    }

    // Opens the lobby at the fleet's page, since fleets are made ready there.
    void OnClick()
    {
        KzSetting.missionSelect = _missionId;
        KzLobbyMain.enterPage = "Fleet";
        KzMainMenu.instance.loadingShow.IsOn = true;
        Scene.Load(KzFirstLoading.lobbyScene);
    }
}
