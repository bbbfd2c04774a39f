using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A cost in a cell: grey while it is not covered. A tap explains an amount, or lets the player pick the part to pay with.</summary>
public class ConsumeGridPanel : Component
{
    static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    public Image imageIcon, imageGridBottom, imageFrame, imageQuality, imageGlow, imageNeedPick;
    public Text textAmount, textState, textName;
    public Material matDisable;
    public bool useQualityColorToText;

    Material ownMaterial;
    Action<ConsumeGridPanel> refreshCallback;

    public IConsume consume { get; private set; }
    public string infoStr { get; private set; } = "";

    protected override void Created()
    {
        Object.GetOrAdd<Button>().Click += OnClickShowButton;
        if (imageIcon != null && imageIcon.Material != matDisable) ownMaterial = imageIcon.Material;
    }

    /// <param name="refreshCallback">Called when the player has picked a part.</param>
    public virtual void Show(IConsume consume, Action<ConsumeGridPanel> refreshCallback)
    {
        this.consume = consume;
        this.refreshCallback = refreshCallback;
        Refresh();
    }

    public virtual void Refresh()
    {
        RefreshState();
        if (imageGlow != null) imageGlow.Sprite = consume.glow;
        if (imageGridBottom != null) imageGridBottom.Sprite = consume.gridBottom;
        if (imageFrame != null) imageFrame.Sprite = consume.frame;
        Cells.Tint(imageGlow, consume.isBalanceEnoughOrPicked ? consume.qualityIconColor : grey);
        Cells.Tint(imageQuality, consume.qualityIconColor);
        Cells.Write(textName, Cells.AsHeading(consume.nameText), useQualityColorToText, consume.qualityColor);
        QualityEffectManager.Get(Object.Rect, consume.quality, 0);
    }

    /// <summary>Shows anew only what changes with the player's balance and picks.</summary>
    public virtual void RefreshState()
    {
        var isCovered = consume.isBalanceEnoughOrPicked;
        if (imageNeedPick != null) imageNeedPick.On = consume.isNeedPick && !consume.isPicked;
        Cells.DrawIcon(imageIcon, consume.image, consume.name);
        if (imageIcon != null) imageIcon.Material = isCovered ? ownMaterial : matDisable;
        if (textState != null) textState.Content = consume.stateText;
        Cells.Write(textAmount, isCovered ? consume.amountStr : Palette.Red.Write(consume.amountStr));
    }

    public void OnClickShowButton()
    {
        if (consume is ConsumePart part) Choose(part);
        else if (consume != null && RewardClazzHelper.IsAmountType(consume.clazz))
        {
            KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
            infoStr = Cells.WithBalance(consume.longDesc, consume.balanceTextStr);
            Cells.Explain(this, infoStr);
        }
    }

    void Choose(ConsumePart cost)
    {
        KzAudioPlayer.PlayOneShot(KzAudio.UIButtonClick);
        var warehouse = TavoModalDialogManager.ShowWindow(PartWarehouseSelectMsgBox.windowName).Get<PartWarehouseSelectMsgBox>();
        warehouse.SetExitCallback(ModalDialogExitCode.Yes, _ =>
        {
            if (warehouse.selectList.GetList().FirstOrDefault() is not { } part) return;
            cost.Pick(part);
            refreshCallback?.Invoke(this);
            Refresh();
        });
        warehouse.ShowSelect(cost.partFilter, PartRType._Error);
    }
}

/// <summary>A row of cost cells.</summary>
public class ConsumeGridListPanel : Component
{
    public Template gridTemplate;
    [NotAuthored] public readonly List<ConsumeGridPanel> grids = [];

    public virtual void Show(IReadOnlyList<IConsume> consumes, Action<ConsumeGridPanel> refreshCallback)
    {
        Clear();
        foreach (var consume in consumes ?? []) Add(consume, refreshCallback);
    }

    public virtual void Add(IConsume consume, Action<ConsumeGridPanel> refreshCallback)
    {
        var cell = Cells.Add<ConsumeGridPanel>(gridTemplate, Object);
        cell.Show(consume, refreshCallback);
        grids.Add(cell);
    }

    public virtual void Clear() => Cells.Clear(Object, grids);

    public virtual void Refresh(bool stateOnly)
    {
        foreach (var cell in grids)
        {
            if (stateOnly) cell.RefreshState();
            else cell.Refresh();
        }
    }
}

/// <summary>A row with room for a few costs, and a mark when there are more.</summary>
public class ConsumeGridListLimitCountPanel : ConsumeGridListPanel
{
    public int maxCount = 3;
    public SceneObject goOtherConsumeHidden;

    public override void Show(IReadOnlyList<IConsume> consumes, Action<ConsumeGridPanel> refreshCallback)
    {
        base.Show(consumes?.Take(maxCount).ToList(), refreshCallback);
        Cells.Switch(goOtherConsumeHidden, consumes?.Count > maxCount);
    }
}
