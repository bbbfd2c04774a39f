using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What a <see cref="FleetModePage"/> shows while its editor is closed: one fleet, how it fares, and the orders that it takes.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class FleetModeView : Component
{
    /// <summary>The seconds before a defeat is announced. No tap counts in them, lest the last tap of the battle close the news.</summary>
    protected const float badNewsTime = 0.15f;
    const float refreshTime = 0.5f, buttonsOffset = 500, buttonsTime = 0.3f;

    public FleetRankBadge panelRank;
    public Text textBattleCount;
    public SceneObject goStateSettle;
    public Button buttonHelp;

    protected int _curFleetId;

    readonly TavoRepeatExecutor _reUpdate = new(unscaledTime: true, TavoRepeatExecutor.CatchUpMode.Simple);
    readonly List<TavoNetButton> orders = [];
    Action showState;
    bool _shown = true;

    /// <summary>Whether the week's results are being counted, which happens for both modes at once.</summary>
    protected static bool isInSettle => DataCruiseFleetList.isInSettle;
    protected FleetModePage page => Object.GetAbove<FleetModePage>();
    CanvasGroup canvasGroup => Get<CanvasGroup>();

    // ---- what a mode fills in ----

    /// <summary>Its section of the texts.</summary>
    protected abstract string texts { get; }

    /// <summary>Whether the fleet takes orders: it is unlocked, and the week is not being counted.</summary>
    protected abstract bool isOpen { get; }

    public abstract void Init(int fleetId);
    protected abstract void ShowState();

    /// <summary>Lets go of what only the open page needs.</summary>
    public virtual void Free() { }

    // ---- coming and going ----

    public void Show(float time)
    {
        if (_shown) return;
        _shown = Object.IsOn = canvasGroup.CatchesHits = true;
        Tween.Kill(canvasGroup);
        canvasGroup.Alpha = time > 0 ? 0 : 1;
        if (time > 0) canvasGroup.FadeTo(1, time).OnRealTime().Tag(canvasGroup);
    }

    public void Hide(float time)
    {
        if (!_shown) return;
        _shown = canvasGroup.CatchesHits = false;
        Tween.Kill(canvasGroup);
        if (time > 0) canvasGroup.FadeTo(0, time).OnRealTime().Tag(canvasGroup).OnDone(() => Object.IsOn = false);
        else Object.IsOn = false;
    }

    // ---- showing how it fares ----

    protected string Say(string key, params object[] values) => TavoLocalization.FormatUIType(texts, key, values);

    /// <summary>Shows now and then how the fleet fares. To be called in every frame.</summary>
    protected void ShowStateNowAndThen() => _reUpdate.Update(refreshTime, showState ??= ShowState);

    /// <summary>A group that was not there comes in from the right.</summary>
    /// <param name="group">As wide as the view.</param>
    protected static void ShowButtons(SceneObject group, bool isShown)
    {
        var arrives = isShown && !group.IsOn;
        group.IsOn = isShown;
        if (!arrives) return;
        Tween.Kill(group);
        group.LocalPosition = group.LocalPosition with { X = buttonsOffset };
        group.MoveLocalX(0, buttonsTime).OnRealTime().Tag(group);
    }

    protected void BlockForBadNews() => FullScreenBlockController.instance.inputBlock.Show(GetType().Name + ".Init playState", badNewsTime);

    /// <summary>Asks for the fleet's rank once the server has heard that the player knows how the battle ended: the rank may have changed.</summary>
    protected void AskRankAfter(TavoRequest playReset) => playReset.AddRspSucc(_ => panelRank.RequestGet());

    // ---- orders ----

    /// <param name="whyNot">Null when it can be done; empty when it cannot and there is nothing to say.</param>
    protected void Order(TavoNetButton button, Action carryOut, Func<string> whyNot)
    {
        orders.Add(button);
        button.AddListener(Click, Check, KzUIUtils.ButtonClickError);

        bool Check(TavoButton _) => Feedback.Allows(button, isOpen ? whyNot() : "");

        // The button shows what was true up to half a second ago.
        void Click(TavoButton _)
        {
            if (Check(button)) carryOut();
            else KzUIUtils.ButtonClickError(button);
        }
    }

    protected void OrderToEdit(TavoNetButton button) =>
        Order(button, () => page.ShowFleetEditPanel(_curFleetId, FleetModePage.slideTime), () => null);
    protected void CheckOrders() => orders.ForEach(button => button.UpdateState());
}
