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

    /// <summary>The sub-window that was open before a driver list covered it.</summary>
    string storeSubWindow;
    object storeData;

    // The names of the two sub-windows.
    protected abstract string viewLabel { get; }
    protected abstract string editLabel { get; }

    /// <summary>Where the mode's points are spent.</summary>
    protected abstract string shopPage { get; }

    protected override bool CanReopen((string SubWindow, object Data) window) =>
        (window.SubWindow == viewLabel || window.SubWindow == editLabel) && window.Data is int;

    public override void Show(string subLabel, object data, bool newOpenOrGoBack)
    {
        var isKnown = string.IsNullOrEmpty(subLabel) || subLabel == viewLabel || subLabel == editLabel;
        var fleetId = isKnown && data is int id ? id : firstFleet;

        // The view is the sub-window first, so that closing the editor leads back to it.
        Show(null, null, viewLabel, fleetId, newOpenOrGoBack, () =>
        {
            _ShowDefaultPageUI();
            try
            {
                if (subLabel == editLabel) ShowFleetEditPanel(fleetId, 0);
                else
                {
                    panelFleetEdit.Hide(0);
                    ShowView(fleetId, 0);
                }
            }
            catch (Exception error) { TavoLog.Exception(error, $"{GetType().Name}.Show exception: subLabel=[{subLabel}],data=[{data}]"); }
        });
    }

    // The player may leave by the main labels while the editor is open; then its fleet is sent here.
    public override void Hide()
    {
        if (subWindow == editLabel) panelFleetEdit.Free();
        panelMainView.Hide(0);
        panelMainView.Free();
        base.Hide();
    }

    public void ChangeFleetId(int id) => data = id;

    public void OnClickShop()
    {
        Feedback.Click();
        LobbyPageManager.instance.Show(shopPage);
    }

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

    /// <summary>The cells of a fleet call it when a driver list opens over the page, and when it has closed.</summary>
    public void OnDriverWindowOpenOrClose(bool open)
    {
        if (open) HideAllSubWindows(makeWayTime);
        else RestoreAllSubWindows(makeWayTime);
    }

    public void HideAllSubWindows(float time)
    {
        storeSubWindow = subWindow;
        storeData = data;
        if (subWindow == editLabel) panelFleetEdit.Hide(time);
        else panelMainView.Hide(time);
    }

    public void RestoreAllSubWindows(float time)
    {
        subWindow = storeSubWindow;
        data = storeData;
        var fleetId = data as int? ?? firstFleet;
        if (subWindow == editLabel) panelFleetEdit.InitAndShow(fleetId, time);
        else ShowView(fleetId, time);
    }
}
