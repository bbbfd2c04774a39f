using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The battles that the player's cruise fleets have fought against other players, attacks and defences.</summary>
public class KzCruisePVPRecordMainPanel : CruiseRecordDialog
{
    public const string subWindowName = "CruisePVPRecord";
    const float growTime = 0.1f, rowTime = 0.05f;

    public static readonly DataCruisePVPRecordList pvpRecordList = [];

    public SceneObject goWaiting, goEmpty;
    public Button buttonDeleteAll;

    public static void ShowSubWindow()
    {
        var page = LobbyPageManager.CurPage;
        page.OpenSubWindow("MessageBoxCruisePVPRecord", subWindowName, page.data).Get<KzCruisePVPRecordMainPanel>().Init();
    }

    public void Init()
    {
        ClearRows();
        pvpRecordList.Clear();
        Run(Load());
    }

    IEnumerator Load()
    {
        ShowState(isWaiting: true);
        var request = DataAPI.CruisePVPRecord_Get();
        yield return Answers.Await(request);
        if (request.isRspOK) pvpRecordList.FillDataFromRsp(request);
        ShowState(isWaiting: false);

        // The newest is the first, so the list stays at its top.
        foreach (var record in pvpRecordList.ToArray())
        {
            var row = AddRow<KzCruisePVPRecordItemPanel>(growTime);
            row.Init(record);
            row.buttonDelete.Click += () => Delete(record, row);
            yield return Wait.RealSeconds(rowTime);
        }
    }

    void ShowState(bool isWaiting)
    {
        goWaiting.IsOn = isWaiting;
        goEmpty.IsOn = !isWaiting && pvpRecordList.Count == 0;
        buttonDeleteAll.Interactable = !isWaiting && pvpRecordList.Count > 0;
    }

    void Delete(DataCruisePVPRecord record, KzCruisePVPRecordItemPanel row)
    {
        Feedback.Click();
        if (!Answers.WasSent(DataAPI.CruisePVPRecord_Delete(pvpRecordList, record))) return;
        pvpRecordList.Remove(record);
        row.Object.Destroy();
        ShowState(isWaiting: false);
    }

    public void OnClickDeleteAll()
    {
        Feedback.Click();
        var request = DataAPI.CruisePVPRecord_Delete(pvpRecordList);
        if (!Answers.WasSent(request)) return;
        buttonDeleteAll.Interactable = false;
        FullScreenBlockController.ShowCommonRspWaitingScreen(request);
        request.AddRspSucc(_ =>
        {
            pvpRecordList.Clear();
            ClearRows();
            Exit(ModalDialogExitCode.Close);
        });
    }
}
