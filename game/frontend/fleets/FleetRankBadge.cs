using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A fleet's place among the fleets of the week. It appears once the server has told it; a tap opens the list.</summary>
public class FleetRankBadge : Component
{
    const float fadeTime = 0.15f;

    public RankType rankType;
    public CanvasGroup mainPanel;
    public Text textRank;
    public Button button;

    int _fleetId;
    IDataRankItem shownRank;

    protected virtual int query =>
        rankType == RankType.CruiseFleetPVPWeek ? DataUserRank.RankQueryType_CruiseFleet : DataUserRank.RankQueryType_P5v5Fleet;

    protected virtual IDataRankItem rank => KzWorldData.rank.GetRank(rankType, _fleetId);

    protected override void Created() => button.Click += OpenList;
    protected override void Enabled() => Show(null);

    public void Init(int fleetId) => _fleetId = fleetId;

    /// <summary>Asks now, however fresh the last answer is.</summary>
    public void RequestGet() => KzWorldData.rank.DTRL_GetRequest(query, force: true);

    protected override void Frame()
    {
        KzWorldData.rank.DTRL_GetRequest(query, force: false);
        if (rank != shownRank) Show(rank);
    }

    void Show(IDataRankItem rank)
    {
        shownRank = rank;
        mainPanel.Interactable = rank != null;
        Tween.Kill(this);
        if (rank == null) mainPanel.Alpha = 0;
        else mainPanel.FadeTo(1, fadeTime).OnRealTime().Tag(this);
        textRank.Content = rank is { rank: > 0 } ? rank.rank.ToString() : "--";
    }

    // A place below 0 is the server's way to say that it has no list.
    void OpenList()
    {
        if (shownRank is not { rank: >= 0 }) return;
        Feedback.Click();
        RankListPanel.ShowWindow(rankType, _fleetId);
    }
}
