using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The page on which the player arranges the fleet of the lane battles.</summary>
public class Kz2FleetPage : LobbyPagePanel, IFleetEditorHost
{
    const int talentLevel = 10;
    const string talentWindow = "TalentTech", firstSkillPointShip = "Human_Boss1";

    public static Kz2FleetPage instance;

    public SceneObject panelMain, panelCustomUnitInUseList, panelUnitInUseList;
    public Kz2FleetItemListView itemSelectView;
    public Button buttonTalentTech;
    public ToDoTipsPoint todoPointTalentTech;

    public FleetEditor editor => Kz2FleetUIEvent.editor;
    public SceneObject editorPanel => panelMain;

    static bool hasTalents => Deals.playerLevel >= talentLevel;

    static bool hasTalentPoints =>
        GameClient.isLoginOK && hasTalents && !GlobalTutorial.IsWindowDisable(talentWindow) && KzWorldData.talentTech.techPointLeft > 0;

    static bool CanUnlock(GenericType type) => GameClient.isLoginOK && KzWorldData.units.HasAffordable(type, Deals.money);

    // Every button on the way to talents or to an unlock carries the mark, from the foot of the lobby on.
    public static ToDoTipsType TalentsWait() => ToDo.When(hasTalentPoints);
    public static ToDoTipsType UnlockWaits(GenericType type) => ToDo.When(CanUnlock(type));

    /// <summary>The mark on the way to this page. Ships have a way of their own, to their cards.</summary>
    public static ToDoTipsType SomethingWaits() =>
        ToDo.When(hasTalentPoints || CanUnlock(GenericType.BaseSkill) || CanUnlock(GenericType.Turret) || CanUnlock(GenericType.Base));

    public static ToDoTipsType AnythingWaits() => CanUnlock(GenericType.Unit) ? ToDoTipsType.Normal : SomethingWaits();

    public override void SceneInit()
    {
        base.SceneInit();
        instance = this;
        buttonTalentTech.Click += OnClickTalentTech;
    }

    /// <summary>The cells are made behind the loading screen.</summary>
    public override IEnumerator ScenePreload()
    {
        Object.IsOn = panelMain.IsOn = true;
        editor.ChangeItemType(editor.curItemType);
        yield return null;
        Object.IsOn = false;
    }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        base.Show(subLabel, data, newOpenOrGoBack);
        panelMain.IsOn = true;
        buttonTalentTech.Object.IsOn = hasTalents;
        todoPointTalentTech.Show(TalentsWait);
        if (!TeachFleet()) ShowAsItWas();
    }

    public override void Hide()
    {
        if (Deals.canSend) KzWorldData.fleetInUse.LazyPush();
        base.Hide();
    }

    // ---- lessons: at most one for each visit ----

    static bool IsDue(string lesson) => !KzWorldData.userState.HasTutorial(lesson, tutorialMainOnly: true);

    bool TeachFleet()
    {
        if (IsDue(TutorialStateName.Mission1Tutorial))
        {
            editor.ChangeItemType(GenericType.CustomUnit);
            if (KzWorldData.fleetInUse.customUnits[0] == 0) TavoUIGuide.Show("FleetCustomUse", null);
        }
        else if (IsDue(TutorialStateName.FirstUnitUnlock) && KzWorldData.units.HasReady(GenericType.Unit))
        {
            editor.ChangeItemType(GenericType.CustomUnit);
            DataAPI.UserState_TutorialAdd(TutorialStateName.FirstUnitUnlock);
            TavoUIGuide.Show("UnitUnlock", null);
        }
        else if (IsDue(TutorialStateName.SkillPointUnitUnlock) && KzWorldData.units.Find(firstSkillPointShip) is { isReadyForUnlock: true })
        {
            DataAPI.UserState_TutorialAdd(TutorialStateName.SkillPointUnitUnlock);
            DataAPI.UserState_TutorialAdd(TutorialStateName.TutorialMainFinish);
            editor.ChangeUnitFilter(FleetUnitFilter.None);    // the lesson points at a cell
            editor.ChangeItemType(GenericType.Unit);
            TavoUIGuide.Show("FleetSkillUnitUnlock2", null);
        }
        else return false;
        return true;
    }

    void ShowAsItWas()
    {
        editor.ChangeItemType(editor.curItemType);
        if (hasTalents && !KzWorldData.userState.HasTutorial(TutorialStateName.TalentTechPoint, tutorialMainOnly: false))
            TavoUIGuide.Show("TalentTechPoint", () => DataAPI.UserState_TutorialAdd(TutorialStateName.TalentTechPoint));
    }

    void OnClickTalentTech()
    {
        if (GlobalTutorial.TestWindowDisable(talentWindow, buttonTalentTech.Object.Rect)) return;
        Feedback.Play(KzAudio.UIMenuSwitch);
        KzTalentTechPanel.ShowSubWindowSwitchMask(_ => panelMain.IsOn = false, () =>
        {
            panelMain.IsOn = true;
            editor.ChangeItemType(editor.curItemType);
        });
    }
}
