using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A fleet's last battle against another player, for a player who has lost it or broken it off.</summary>
public class KzMsgBoxCruisePVPResult : TavoModalDialog
{
    public const string windowName = "MessageBoxCruisePVPResult";

    public KzCruisePVPRecordItemPanel pvpRecordPanel;
    public TavoRequestWaitingController rwController;

    public static void ShowWindow(int fleetId)
    {
        HideWindow();
        TavoModalDialogManager.ShowWindow(windowName).Get<KzMsgBoxCruisePVPResult>().Init(fleetId);
    }

    public static void HideWindow() => TavoModalDialogManager.ExitWindowIncludeAbove(windowName, ModalDialogExitCode.Close);

    public void Init(int fleetId) => rwController.StartRequest(DataAPI.CruisePVPRecord_GetLastOne(fleetId), ShowRecord);

    TavoRequestWaitingController.SuccProcessResult ShowRecord(ITavoRequest answer)
    {
        if (answer.dataRsp.Find("cruisePVPRecord") is not { } record) return new(false, RspCode.GetMsg(RspCode.RspDataParseError));
        if (shown) pvpRecordPanel.Init(new DataCruisePVPRecord(record));
        return new(true, "");
    }

    protected override void Disabled() => pvpRecordPanel.Free();
}
