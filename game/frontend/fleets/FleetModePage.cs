using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The page of a mode that is fought with a fleet of its own. It shows that fleet, or its editor. Its data is the fleet's id.</summary>
public abstract class FleetModePage : LobbyPagePanel
{
    public const float slideTime = 0.25f;
    const float makeWayTime = 0.15f;
    const int firstFleet = 1;

    public FleetModeView panelMainView;
    public KzFleetUseEditorMainPanel panelFleetEdit;

    /// <summary>What was open before a driver list covered it.</summary>
    string storeSubWindow;
    object storeData;

    // The names of the two sub-windows.
    protected abstract string viewLabel { get; }
    protected abstract string editLabel { get; }

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        var isKnown = string.IsNullOrEmpty(subLabel) || subLabel == viewLabel || subLabel == editLabel;
        var fleetId = isKnown && data is int id ? id : firstFleet;

        // The view is the sub-window first, so that closing the editor leads back to it.
        Show(null, null, viewLabel, fleetId, newOpenOrGoBack, () =>
        {
            _ShowDefaultPageUI();
            if (!KzWorldData.isDataOK) return;    // a new login is filling the records, and shows the page again at its end
            try
            {
                if (subLabel == editLabel) ShowFleetEditPanel(fleetId, 0);
                else
                {
                    panelFleetEdit.Hide(0);
                    ShowView(fleetId, 0);
                }
            }
            catch (Exception error) { Log.Exception(error, $"{GetType().Name}.Show exception: subLabel=[{subLabel}],data=[{data}]"); }
        });
    }

    // He may leave by the main labels while the editor is open.
    public override void Hide()
    {
        if (subWindow == editLabel) panelFleetEdit.Free();
        panelMainView.Hide(0);
        panelMainView.Free();
        base.Hide();
    }

    public void ChangeFleetId(int id) => data = id;

    void ShowView(int fleetId, float time)
    {
        panelMainView.Show(time);
        panelMainView.Init(fleetId);
    }

    // ---- the editor ----

    public void ShowFleetEditPanel(int fleetId, float time)
    {
        ChangeSubWindow(editLabel, fleetId);
        ShowUIAuto([new SPageLabelButtonInfo("Close", _ => CloseEditor())], KzAccountStatePanel.State.Default, false);
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClickHouse);
        panelFleetEdit.InitAndShow(fleetId, time);
        panelMainView.Hide(time);
    }

    void CloseEditor()
    {
        OnSubWindowClose();
        panelFleetEdit.Free();
        panelFleetEdit.Hide(slideTime);
        ShowView(panelFleetEdit.fleetId, slideTime);
    }

    // ---- making way for a driver list ----

    /// <summary>For the cells of a fleet.</summary>
    public void OnDriverWindowOpenOrClose(bool open)
    {
        if (open) HideAllSubWindows(makeWayTime);
        else RestoreAllSubWindows(makeWayTime);
    }

    public void HideAllSubWindows(float time)
    {
        (storeSubWindow, storeData) = (subWindow, data);
        if (subWindow == editLabel) panelFleetEdit.Hide(time);
        else panelMainView.Hide(time);
    }

    public void RestoreAllSubWindows(float time)
    {
        (subWindow, data) = (storeSubWindow, storeData);
        var fleetId = data as int? ?? firstFleet;
        if (subWindow == editLabel) panelFleetEdit.InitAndShow(fleetId, time);
        else ShowView(fleetId, time);
    }
}

/// <summary>What such a page shows while its editor is closed.</summary>
[Needs(typeof(CanvasGroup))]
public abstract class FleetModeView : Component
{
    const float buttonsOffset = 500, buttonsTime = 0.3f;

    bool _shown = true;

    protected CanvasGroup canvasGroup => Get<CanvasGroup>();
    protected FleetModePage page => Object.GetAbove<FleetModePage>();

    public abstract void Init(int fleetId);

    /// <summary>Lets go of what only the open page needs.</summary>
    public virtual void Free() { }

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

    /// <summary>A group of buttons comes in from the right.</summary>
    /// <param name="group">As wide as the view.</param>
    protected static void SlideIn(SceneObject group)
    {
        Tween.Kill(group);
        group.LocalPosition = group.LocalPosition with { X = buttonsOffset };
        group.MoveLocalX(0, buttonsTime).OnRealTime().Tag(group);
    }
}
