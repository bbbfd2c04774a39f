using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Keeps all figures of the page true to the ship.</summary>
[Needs(typeof(AssembleUnitInfo_MainPanel))]
public class KzUnitEditorUnitInfoPanel : UnitPageWidget
{
    public override void SceneInit()
    {
        events.onUnitRecalc += _ => Show();
        events.onSlotLayerChange += (_, _) => Show();
    }

    void Show()
    {
        if (events.curUnit.Lives(out var ship)) Get<AssembleUnitInfo_MainPanel>().Show(ship);
    }
}

/// <summary>Steps through the shown player's ships. The layer stays.</summary>
public class KzUnitEditorUnitSelect : UnitPageWidget
{
    public Button buttonPrev, buttonNext;

    /// <summary>True hides the buttons of a player with only one ship, instead of showing dead ones.</summary>
    public bool hidesWhenAlone;

    List<int> ids => events.player.customUnits.unitIdList;

    public override void SceneInit()
    {
        buttonPrev.Click += () => Step(-1);
        buttonNext.Click += () => Step(1);
        events.onUnitChange += _ =>
        {
            ShowButton(buttonPrev, -1);
            ShowButton(buttonNext, 1);
        };
    }

    /// <summary>The id of the ship this many steps further on; 0 beyond the ends.</summary>
    int Neighbour(int step) => ids.ElementAtOrDefault(ids.IndexOf(events.curUnitId) + step);

    void ShowButton(Button button, int step)
    {
        button.Interactable = Neighbour(step) != 0;
        button.Object.IsOn = !hidesWhenAlone || ids.Count > 1;
    }

    void Step(int step)
    {
        if (Neighbour(step) == 0 || events.inDragging) return;
        Feedback.Click();
        events.UnitChange(Neighbour(step), events.curSlotLayer);
    }
}

/// <summary>Chooses the overview or a layer of slots. The lessons lock it by its object's name.</summary>
public class KzUnitEditorSlotLayerButton : ChoiceButton, ITavoSceneInit
{
    public SlotLayer slotLayer;

    UnitPage page => Object.GetAbove<UnitPage>();

    public void SceneInit() => page.events.onSlotLayerChange += (_, layer) => ShowChosen(layer == slotLayer);

    protected override void OnClick()
    {
        if (page is KzUnitEditorPage && GlobalTutorial.TestWindowDisable(Name, Object.Rect) || page.events.inDragging) return;
        Feedback.Click();
        if (!isChosen) page.events.SlotLayerChange(slotLayer);
    }
}

/// <summary>Shows where the weapons sit and how far they turn: for a moment when their layer opens, and for good when asked.</summary>
[Needs(typeof(Button))]
public class KzUnitEditorSlotRangeShowButton : UnitPageWidget
{
    const float glimpse = 3;

    public SceneObject imageHighlight;

    public bool showRange { get; private set; }

    public override void SceneInit()
    {
        Get<Button>().Click += () =>
        {
            Feedback.Click();
            Turn(!showRange);
        };
        events.onSlotLayerChange += (_, layer) =>
        {
            Object.IsOn = layer == SlotLayer.Weapon;
            Turn(Object.IsOn);
            if (showRange) Tween.After(glimpse, () => Turn(false)).OnRealTime().Tag(this);
        };
    }

    void Turn(bool isOn)
    {
        Tween.Kill(this);
        showRange = imageHighlight.IsOn = isOn;
    }
}

/// <summary>A star behind the ship that turns and breathes.</summary>
[Needs(typeof(SpriteRenderer))]
public class KzUnitEditorStar : Component
{
    protected override void Start() => Object.LocalAngle = Dice.Looks.Range(0, 360);

    protected override void Frame()
    {
        Object.LocalAngle -= Clock.Delta;
        var picture = Get<SpriteRenderer>();
        picture.Color = picture.Color.WithAlpha(Maths.Lerp(0.2f, 0.5f, 0.375f * Maths.PingPong(Clock.Now, 4)));
    }
}
