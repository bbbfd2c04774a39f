using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The bar at the top of the lobby: who the player is, and those balances that matter on the page.</summary>
public class KzAccountStatePanel : Component
{
    public enum State
    {
        Default, Driver, BattleInfo, BaseInfo, ShopWinPoint, EndlessInfo, CruiseInfo, Vip, Armory, PirateInfo, Shop, DefaultNoUser, Nothing,
        P5v5Info,
        /// <summary>For pages that leave the bar as it is.</summary>
        _None = 99,
    }

    const string user = "User";
    const int narrowRowCount = 3;
    const float usualTime = 0.25f;

    public static KzAccountStatePanel instance;

    public SceneObject panelUserState;

    /// <summary>The narrow row beside the user's plate, and the wide one in place of both; each with the mask that uncovers it.</summary>
    public CanvasGroup panelAccountPanel, panelAccountPanel2;
    public SceneObject rtAccountPanelMask, rtAccountPanelMask2;

    /// <summary>The cells of the balances, in the order in which they stand; each is named after its balance.</summary>
    public SceneObject[] valuePanels = [];
    public KzBlueprintPanel panelBlueprint;

    string[] curStates = [];
    CanvasGroup shownRow;
    bool showUserStatePanel;
    float posStateUserPanel, narrowWidth, wideWidth;

    static string[] NamesOf(State state) => state switch
    {
        State.Driver => ["Money", "DriverSlotKey", "Blueprint"],
        State.BattleInfo => ["Fuel", "FuelBox", "FastFightToken"],
        State.BaseInfo => [user, "EndlessWinPoint", "CruiseWinPoint", "P5v5WinPoint"],
        State.ShopWinPoint => ["EndlessWinPoint", "CruiseWinPoint", "P5v5WinPoint"],
        State.EndlessInfo => [user, "EndlessWinPoint", "Fuel", "FuelBox"],
        State.CruiseInfo => [user, "CruiseWinPoint", "FastFightToken", "Money"],
        State.Vip => [user, "Money", "Bill", "TopUpPoint"],
        State.Armory or State.Shop => ["Money", "Bill", "FuelBox", "DriverSlotKey", "FastFightToken"],
        State.PirateInfo => [user, "Money", "Fuel", "FuelBox"],
        State.DefaultNoUser => ["Money", "Bill", "Fuel", "FuelBox", "DriverSlotKey"],
        State.Nothing => [],
        State.P5v5Info => [user, "P5v5WinPoint", "Money", "Bill"],
        _ => [user, "Money", "Fuel", "Bill"],
    };

    protected override void Created()
    {
        instance = this;
        posStateUserPanel = panelUserState.Rect.AnchoredPosition.Y;
        narrowWidth = rtAccountPanelMask.Rect.Width;
        wideWidth = rtAccountPanelMask2.Rect.Width;
        showUserStatePanel = true;
        HideUser(0, 0);
        foreach (var row in (CanvasGroup[])[panelAccountPanel, panelAccountPanel2])
        {
            row.Alpha = 0;
            row.CatchesHits = false;
        }
    }

    /// <param name="time">Below -1 it is the usual one.</param>
    public KzAccountStatePanel Show(State state, float time, float delay)
    {
        if (time < -1) time = usualTime;
        var names = NamesOf(state);
        var isSame = names.SequenceEqual(curStates);
        curStates = names;
        var hasUser = names.Contains(user);
        if (hasUser) ShowUser(time, delay);
        else HideUser(time, delay);
        if (isSame && shownRow != null) return this;

        if (names.Length == 0) HideRow(0, 0);
        else if (hasUser || names.Length <= narrowRowCount) ShowRow(panelAccountPanel, rtAccountPanelMask, narrowWidth, time, delay);
        else ShowRow(panelAccountPanel2, rtAccountPanelMask2, wideWidth, time, delay);
        return this;
    }

    public void Hide(float time, float delay)
    {
        if (time < -1) time = usualTime;
        HideRow(time, delay);
        HideUser(time, delay);
    }

    // ---- the balances ----

    void ShowRow(CanvasGroup row, SceneObject mask, float width, float time, float delay)
    {
        if (row != shownRow)
        {
            var other = row == panelAccountPanel ? panelAccountPanel2 : panelAccountPanel;
            Tween.Kill(other);
            other.Alpha = 0;
            other.CatchesHits = false;
            Tween.Kill(row);
            row.FadeTo(1, time / 2).Delay(time + delay).OnRealTime();
            row.CatchesHits = true;
            shownRow = row;
        }
        foreach (var panel in valuePanels)
        {
            panel.IsOn = curStates.Contains(panel.Name);
            panel.SetParent(mask, keepPlace: false);
            panel.MakeLast();
        }
        Tween.Kill(mask);
        mask.Rect.Width = 0;
        Tween.Number(0, width, usualTime, uncovered => mask.Rect.Width = uncovered).Delay(1.5f * time + delay).OnRealTime().Tag(mask);
    }

    void HideRow(float time, float delay)
    {
        if (shownRow == null) return;
        Tween.Kill(shownRow);
        shownRow.CatchesHits = false;
        if (time == 0) shownRow.Alpha = 0;
        else shownRow.FadeTo(0, time).Delay(delay).OnRealTime();
        shownRow = null;
    }

    // ---- the user's plate ----

    void ShowUser(float time, float delay)
    {
        if (showUserStatePanel) return;
        showUserStatePanel = true;
        Tween.Complete(panelUserState);
        panelUserState.IsOn = true;
        SlideUser(posStateUserPanel, time, delay);
    }

    void HideUser(float time, float delay)
    {
        if (!showUserStatePanel) return;
        showUserStatePanel = false;
        Tween.Complete(panelUserState);
        var slide = SlideUser(posStateUserPanel + panelUserState.Rect.Height, time, delay).OnDone(() => panelUserState.IsOn = false);
        if (time == 0) slide.Complete();
    }

    Tween SlideUser(float y, float time, float delay) => panelUserState.Rect.MoveY(y, time).Delay(delay).OnRealTime().Tag(panelUserState);
}
