using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// How a fleet's last battle has ended, and against whom. Until the player closes it with its own button it comes back with the page,
/// so that the opponent's ships can be looked at one after the other.
/// </summary>
public class KzMsgBoxP5v5Result : TavoModalDialog
{
    public const string windowName = "MessageBoxP5v5Result";
    const int noFleet = -1;

    static readonly Dictionary<int, DataP5v5Record> cacheRecords = [];

    public KzP5v5RecordItemPanel pvpRecordPanel;
    public SceneObject winPanel, losePanel;
    public TavoRequestWaitingController rwController;

    int _fleetId = noFleet;

    public static bool HasCache(int fleetId) => cacheRecords.ContainsKey(fleetId);
    public static void ClearCache() => cacheRecords.Clear();

    public static KzMsgBoxP5v5Result ShowWindow(int fleetId, bool fromCache)
    {
        if (TavoModalDialogManager.IsWindowInShown(windowName)) HideWindow();
        return TavoModalDialogManager.ShowWindow(windowName).Get<KzMsgBoxP5v5Result>().Init(fleetId, fromCache);
    }

    public static void HideWindow() => TavoModalDialogManager.ExitWindow(windowName, ModalDialogExitCode.Close);

    public KzMsgBoxP5v5Result Init(int fleetId, bool fromCache)
    {
        _fleetId = fleetId;
        if (fromCache && cacheRecords.TryGetValue(fleetId, out var known)) ShowRecord(known);
        rwController.StartRequest(DataAPI.P5v5Record_GetLastOne(fleetId), TakeRecord);
        return this;
    }

    TavoRequestWaitingController.SuccProcessResult TakeRecord(ITavoRequest answer)
    {
        if (answer.dataRsp.Find("p5v5Record") is not { } data) return new(false, RspCode.GetMsg(RspCode.RspDataParseError));
        if (_fleetId == noFleet) return new(true, "");    // the player has not waited for it
        var record = cacheRecords[_fleetId] = new DataP5v5Record(data);
        if (shown) ShowRecord(record);
        return new(true, "");
    }

    void ShowRecord(DataP5v5Record record)
    {
        pvpRecordPanel.Init(record);
        (winPanel.IsOn, losePanel.IsOn) = (record.isWin, !record.isWin);
    }

    protected override void Disabled() => pvpRecordPanel.Free();

    public void OnClickClose()
    {
        cacheRecords.Remove(_fleetId);
        _fleetId = noFleet;
        Feedback.Click();
        Exit(ModalDialogExitCode.Close);
    }
}

/// <summary>The opponent of one battle, with the fleet of that time.</summary>
public class KzP5v5RecordItemPanel : Component
{
    public KzP5v5FleetInfoPanel panelFleetInfo;
    public SceneObject goWinBackground, goLoseBackground;

    /// <summary>A template may leave this button out.</summary>
    public Button buttonDelete;

    DataP5v5Record _pvpRecord;
    PlayerData _player;

    protected override void Created()
    {
        if (buttonDelete != null) buttonDelete.Click += OnClickDelete;
    }

    /// <summary>A record that has lost its opponent is shown without one.</summary>
    public void Init(DataP5v5Record record)
    {
        Free();
        (_pvpRecord, _player) = (record, PlayerData.OfP5v5Fleet(record.oppPVPFleetData));
        panelFleetInfo.Object.IsOn = _player != null;
        if (_player != null) panelFleetInfo.Init(_player.p5v5Fleets.Get().id, _player);
        (goWinBackground.IsOn, goLoseBackground.IsOn) = (record.isWin, !record.isWin);
    }

    /// <summary>Gives up the hidden models of the opponent's ships. They would outlive the lobby.</summary>
    public void Free()
    {
        _player?.ClearSourceList();
        _player = null;
    }

    public void OnClickDelete()
    {
        DataAPI.P5v5Record_Delete(_pvpRecord);
        Object.Destroy();
    }
}
