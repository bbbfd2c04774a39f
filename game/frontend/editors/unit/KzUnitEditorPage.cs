using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the player builds ships. Changes go to the server with the next lazy push, or when the page is left.</summary>
[Needs(typeof(CanvasGroup))]
public class KzUnitEditorPage : UnitPage
{
    const float fadeTime = 0.2f;

    public static KzUnitEditorPage instance;

    public SceneObject panelPartWarehouse, panelUnitView;
    public KzUnitEditorPartWarehouseView partWarehouseView;

    /// <summary>The ship that the page was last opened with.</summary>
    int unitSelect = -1;

    /// <summary>A new login, after a lost connection, has closed the page in the middle of the player's work, and opens it again.</summary>
    bool wasInterrupted;

    public PartPopup partPopup { get; private set; }

    public override UnitPageEvents events => KzUnitEditorUIEvent.events;

    public override void SceneInit()
    {
        instance = this;
        partPopup = new PartPopup(OnPartChanged, partWarehouseView.Reload);
        base.SceneInit();
    }

    /// <param name="data">The id of a ship, or nothing.</param>
    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        FadeTo(1);
        var opensWarehouse = subLabel == PartWarehouseMsgBox.subWindowName;
        Show(null, null, "", data, newOpenOrGoBack, opensWarehouse ? OpenWarehouse : null);
        if (data is int unitId) unitSelect = unitId;
        KzWorldData.player.sourceList.CustomUnitCreate();
        if (wasInterrupted) ShowShip(KzWorldData.player, events.curUnitId, events.curSlotLayer);
        else ShowShip(KzWorldData.player, unitSelect, SlotLayer.None);

        var isLessonDue = !KzWorldData.userState.HasTutorial(TutorialStateName.Mission1Tutorial, tutorialMainOnly: true);
        if (isLessonDue && KzWorldData.parts.Find(LobbyLessons.firstGun) is { isInstalled: false }) TavoUIGuide.Show("UnitEditorInstallWeapon", null);
    }

    public override void Hide()
    {
        wasInterrupted = Object.IsOn && !GameClient.isLoginOK;
        PartDisposal.SendPendingDesigns();
        base.Hide();
        KzWorldData.player.sourceList.ShowCustomUnit(0, nodeUnitModelShow);
    }

    public void OnClickPartWarehouse()
    {
        Feedback.Click();
        OpenWarehouse();
    }

    // The warehouse is shorter than the page, whose last rows would show beneath it.
    void OpenWarehouse()
    {
        FadeTo(0);
        PartWarehouseMsgBox.ShowSubWindow().SetExitCallback(_ =>
        {
            FadeTo(1);
            partWarehouseView.Reload();
        });
    }

    void FadeTo(float alpha)
    {
        Tween.Kill(Get<CanvasGroup>());
        Get<CanvasGroup>().FadeTo(alpha, fadeTime).OnRealTime();
    }

    protected override void OnSlotLayerChange(int unitId, SlotLayer layer)
    {
        base.OnSlotLayerChange(unitId, layer);
        panelUnitInfo.IsOn = layer == SlotLayer.None;
        panelPartWarehouse.IsOn = layer != SlotLayer.None;
    }

    void OnPartChanged()
    {
        partWarehouseView.Refresh();
        events.UnitRecalc();
    }
}
