using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The tabs of the forge. It borrows the rows of the offers from <see cref="ForgeMain"/>.</summary>
public class ForgeMainPanel : OfferFrame
{
    // Its offers come in three sizes, of which one is shown.
    const string batchPage = "NormalItem";

    public string[] forgeMainTypes = ["Normal"];
    public TavoToggle toggleNormalItemBatch10, toggleNormalItemBatch100;

    List<ForgeItemPanel>[] forgeItemLists;
    int turn;

    static bool mayBatch => ConfigPrivilege.GetPrivilegeBool(PrivilegeType.ForgeBatch);
    TavoToggle[] batchToggles => [toggleNormalItemBatch10, toggleNormalItemBatch100];

    public int curNormalItemBatchCount => !mayBatch ? 1 : toggleNormalItemBatch100.isOn ? 100 : toggleNormalItemBatch10.isOn ? 10 : 1;

    protected override SceneObject ListOf(TavoMultiPageSub page) => page.Object.Find("PanelItem").FirstChild;

    public void Init()
    {
        forgeItemLists = Array.ConvertAll(panelSub, _ => new List<ForgeItemPanel>());
        foreach (var forge in forgeMainTypes.SelectMany(ForgeMain.GetList))
        {
            var page = IndexOf(forge.infoForge.showColumn);
            if (page < 0 || !ForgeMain.GetItemPanel(forge).Lives(out var row)) continue;
            Place(row, page);
            forgeItemLists[page].Add(row.Init(forgeItemLists[page]));
        }
        foreach (var page in panelSub) ScrollToTop(page);
        ShowBatch();
    }

    protected override void Created()
    {
        base.Created();
        foreach (var batch in batchToggles)
        {
            batch.onValueChanged = (_, _, _) => ShowBatch();
            batch.onCheck = CheckBatch;
            batch.onClick = OnClickBatch;
        }
    }

    protected override void Start()
    {
        if (forgeItemLists == null) Init();
        base.Start();
    }

    // One row in a frame is asked whether its time has come or gone.
    protected override void Frame()
    {
        var rows = forgeItemLists[currentSelect];
        if (rows.Count > 0) rows[turn = (turn + 1) % rows.Count].OnUpdate();
    }

    // ---- pages ----

    public override void InitPage(int index)
    {
        base.InitPage(index);
        foreach (var batch in batchToggles)
        {
            if (!mayBatch) batch.OnNotifyOff(false, TriggerType.SetState);
            batch.UpdateState();
        }
        ShowBatch();
    }

    public void InitReset() => InitPage(panelSub[0].Name, null);

    /// <summary>Opens a tab, with the offer of that name on top.</summary>
    public void InitPage(string typeName, string forgeName)
    {
        if (forgeItemLists == null) Init();
        if (IndexOf(typeName) is not (>= 0 and var index)) return;
        InitPage(index);
        if (string.IsNullOrEmpty(forgeName)) ScrollToTop(currentPage);
        else if (FindItemPanel(typeName, forgeName).Lives(out var row)) ScrollTo(row);
    }

    public ForgeItemPanel FindItemPanel(string showColumn, string forgeName) => RowsOf(showColumn).Find(row => row.forge.infoForge.name == forgeName);

    List<ForgeItemPanel> RowsOf(string showColumn) => forgeItemLists?.ElementAtOrDefault(IndexOf(showColumn)) ?? [];

    // ---- ten or a hundred at once ----

    void ShowBatch()
    {
        foreach (var row in RowsOf(batchPage))
        {
            row.hideUI = row.forge.infoForge.batch != curNormalItemBatchCount;
            row.OnUpdate();
        }
    }

    static bool CheckBatch(TavoToggle batch)
    {
        var level = ConfigPrivilege.GetVipLevelWithPrivilege(PrivilegeType.ForgeBatch);
        batch.uninteractableMsg = mayBatch ? "" : TavoLocalization.FormatSceneType("Msg", "VipLevelRuquire", level);
        return mayBatch;
    }

    static void OnClickBatch(TavoToggle batch)
    {
        if (!batch.interactable) Feedback.Refuse(batch, batch.uninteractableMsg);
    }
}
