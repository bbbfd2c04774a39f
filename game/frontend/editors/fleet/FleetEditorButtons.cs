using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Chooses the type of items that a fleet editor lists.</summary>
public class Kz2FleetItemTypeButton : ChoiceButton
{
    public GenericType itemType;
    public ToDoTipsPoint toDo;

    FleetEditor editor => Object.GetAbove<IFleetEditorHost>().editor;

    protected override void Start() => toDo.Show(() => Kz2FleetPage.UnlockWaits(itemType));
    protected override void Enabled() => editor.onItemTypeChange += OnItemTypeChange;
    protected override void Disabled() => editor.onItemTypeChange -= OnItemTypeChange;

    void OnItemTypeChange(GenericType type) => ShowChosen(type == itemType);

    protected override void OnClick()
    {
        if (editor.inDragging) return;
        Feedback.Click();
        if (!isChosen) editor.ChangeItemType(itemType);
    }
}

/// <summary>Narrows the list of ships to a class; tapped again, it lets all back in.</summary>
public class Kz2FleetUnitFilterButton : ChoiceButton
{
    public FleetUnitFilter filter;

    FleetEditor editor => Object.GetAbove<IFleetEditorHost>().editor;

    protected override void Enabled()
    {
        editor.onUnitFilterChange += OnUnitFilterChange;
        OnUnitFilterChange(editor.curUnitFilter);
    }

    protected override void Disabled() => editor.onUnitFilterChange -= OnUnitFilterChange;

    void OnUnitFilterChange(FleetUnitFilter chosen) => ShowChosen(chosen == filter, 0.7f);

    protected override void OnClick()
    {
        if (editor.inDragging) return;
        Feedback.Click();
        editor.ChangeUnitFilter(isChosen ? FleetUnitFilter.None : filter);
    }
}

/// <summary>Shows an object only while certain types are listed. It stays awake itself, to hear of the next type.</summary>
public class ShownForItemTypes : Component
{
    public SceneObject look;
    public GenericType[] types = [];

    FleetEditor editor => Object.GetAbove<IFleetEditorHost>().editor;

    protected override void Enabled() => editor.onItemTypeChange += OnItemTypeChange;
    protected override void Disabled() => editor.onItemTypeChange -= OnItemTypeChange;

    protected virtual void OnItemTypeChange(GenericType type) => look.IsOn = types.Contains(type);
}

/// <summary>Takes the list's place while the base is chosen. The base has the player's level, so there is nothing to buy.</summary>
public class Kz2FleetBaseInfoPanel : ShownForItemTypes
{
    protected override void OnItemTypeChange(GenericType type)
    {
        look.IsOn = type == GenericType.Base;
        if (look.IsOn) Get<Kz2GenericInfoMainPanel>().Show(KzWorldData.player.sourceMainPlayerList.GetBase(), null);
    }
}

/// <summary>Whether the cells of all fleet editors show levels or blueprints.</summary>
[Needs(typeof(Button))]
public class KzFleetLvl2BpSwitchButton : Component
{
    public Image imageIcon;
    public Sprite spriteLevel, spriteBlueprint;
    public Text textContent;

    protected override void Created() => Get<Button>().Click += () =>
    {
        Feedback.Click();
        KzOption.fleetShowLevelOrBlueprint.Set(!KzOption.fleetShowLevelOrBlueprint);
        ShowOption();
    };

    protected override void Enabled() => ShowOption();

    void ShowOption()
    {
        bool showsLevel = KzOption.fleetShowLevelOrBlueprint;
        imageIcon.Sprite = showsLevel ? spriteLevel : spriteBlueprint;
        if (TavoLocalization.initializeAndNoError) textContent.Content = TavoLocalization.GetUI(showsLevel ? "ShowLevel" : "ShowBlueprint");
    }
}
