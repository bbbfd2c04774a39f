using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What is known of the stage, and how the player stands.</summary>
public class KzEndlessPlanetState : Component
{
    const string weatherPrefix = "MEEn";

    public Text textPlanetAgentName, textPlanetId, textInfo, textCounter, textBestLevel;

    static string Say(string key, params object[] values) => TavoLocalization.FormatUIType("Endless", key, values);

    public void Show()
    {
        var endless = KzWorldData.endless;
        var hasAttempts = endless.battleCounter > 0;
        textPlanetAgentName.Content = Say("PlanetAgent", endless.plantAgentId);
        textPlanetId.Content = Say("LevelId", endless.curLevel);
        textInfo.Content = hasAttempts ? Report(endless) : Say("BattleLose");
        textCounter.Object.Parent.IsOn = hasAttempts;
        textCounter.Content = endless.battleCounter.ToString();

        // A best stage of 1 proves no victory: the daily fall gives it to players who have never won, too.
        var hasWon = Math.Max(endless.bestLevel, endless.curLevel) > 1;
        textBestLevel.Content = hasWon ? Say("LevelId", endless.bestLevel) : Say("NoRecord");
    }

    static string Report(KzEndlessData endless)
    {
        var enemies = MissionTexts.Entries(endless.enemyMsgList).Select(key => TavoLocalization.GetScene("MissionEndless", key));
        var weather = MissionTexts.Entries(endless.mission.eventList).Where(line => line.StartsWith(weatherPrefix, StringComparison.Ordinal))
            .Select(name => TavoLocalization.GetScene("Mission", name).Trim());
        return Say("EnemyMsg") + string.Concat(enemies.Concat(weather).Select(line => "\n• " + line));
    }
}

/// <summary>The player's two places in the week's lists. They appear once they are known.</summary>
public class KzEndlessRankPanel : Component
{
    const float fadeTime = 0.15f;

    public CanvasGroup mainPanel;
    public Text textWinPointRank, textBestLevelRank;
    public Button buttonWinPointRank, buttonBestLevelRank;

    (int WinPoints, int BestLevel)? shown;

    static DataUserRank ranks => KzWorldData.rank;
    static bool isKnown => ranks.init[DataUserRank.RankQueryType_Endless];

    protected override void Created()
    {
        buttonWinPointRank.Click += () => OpenList(RankType.EndlessWinPointWeek);
        buttonBestLevelRank.Click += () => OpenList(RankType.EndlessBestLevelWeek);
    }

    protected override void Enabled()
    {
        mainPanel.Alpha = 0;
        mainPanel.Interactable = false;
        shown = null;
    }

    /// <summary>Asks the server for the player's places now, however fresh the last answer is.</summary>
    public void Init() => ranks.DTRL_GetRequest(DataUserRank.RankQueryType_Endless, true);

    protected override void Frame()
    {
        if (!GameClient.isLoginOK) return;
        ranks.DTRL_GetRequest(DataUserRank.RankQueryType_Endless, false);
        if (!isKnown) return;
        if (!mainPanel.Interactable) mainPanel.FadeTo(1, fadeTime).OnRealTime();
        mainPanel.Interactable = true;

        var places = (WinPoints: ranks.endlessWinPointWeek.rank, BestLevel: ranks.endlessBestLevelWeek.rank);
        if (shown == places) return;
        shown = places;
        (textWinPointRank.Content, textBestLevelRank.Content) = (Written(places.WinPoints), Written(places.BestLevel));
    }

    static string Written(int place) => place > 0 ? place.ToString() : "--";

    // A place below 0 is the server's way to say that it has no list.
    static void OpenList(RankType list)
    {
        if (!isKnown || ranks.GetRank(list).rank < 0) return;
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        RankListPanel.ShowWindow(list, 0);
    }
}
