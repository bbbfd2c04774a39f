using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The lines that a part's panel shows only where they matter.</summary>
[Flags]
public enum PartInfoShowFlag { None = 0, SellPrice = 2, LevelUpPrice = 4, InstallState = 8, MainframeInfo = 16 }

/// <summary>Everything about one part, above the row of what can be done with it. Its longer texts are made by <see cref="PartTexts"/>.</summary>
public class PartInfoPanel : Component
{
    const float changeTime = 0.1f;

    public Text textPartType, textName, textPreAffix, textPostAffix, textLevel, textLevelAdd, textPowerCost;
    public Text textSellPrice, textLevelUpCost, textRemark, textDesc, textGenericScore;
    public Button buttonKind, buttonGenericScore;
    public Image imageKind, imageIndexLine, imagePowerCost;
    public SceneObject rtLevelRect, panelStateInstall;
    public PartAttributeListPanel panelAttributeList;
    public PartMainAttrListPanel panelMainAttrList;
    public PartSkillListPanel panelSkillList;
    public PartInfoOperButtonList buttonList;

    /// <summary>The part's cell within the panel, for a panel that does not open beside the part's own cell. Most have none.</summary>
    public PartGridButton partGridButton;
    public bool showPartGrid;

    readonly PartInfoCollector partInfoText = new();
    PlayerData player;
    PartInfoShowFlag flag;
    string remark = "";
    int shownLevel;

    /// <summary>An installed part is the ship's own object; any other is made for the panel.</summary>
    public Part part { get; private set; }
    public DataPart partData { get; private set; }

    /// <summary>Whatever the opener wants to find here again.</summary>
    public object userData { get; private set; }

    /// <summary>The part that was made for the panel, if it was.</summary>
    Part standIn;

    protected override void Created()
    {
        buttonKind.Click += () => Feedback.Explain(buttonKind, PartTexts.KindDesc(partData), -1, 0);
        buttonGenericScore.Click += () => Feedback.Explain(buttonGenericScore, PartTexts.GenericScoreDesc(partData));
    }

    protected override void Destroyed() => DropStandIn();

    // ---- showing ----

    public void Show(DataPart partData, object userData, OperButtonInfo[] buttonInfos, PartInfoShowFlag flag, string remark) =>
        Show(KzWorldData.player, partData, userData, buttonInfos, null, flag, remark);

    public void Show(DataPart partData, object userData, OperButtonInfo[] buttonInfos, OperButtonInfo[] buttonInfosMore, PartInfoShowFlag flag) =>
        Show(KzWorldData.player, partData, userData, buttonInfos, buttonInfosMore, flag, "");

    /// <summary>A part of another player.</summary>
    public void ShowPVPView(PlayerData player, DataPart partData, object userData, OperButtonInfo[] buttonInfos) =>
        Show(player, partData, userData, buttonInfos, null, PartInfoShowFlag.None, "");

    void Show(PlayerData owner, DataPart data, object openersData, OperButtonInfo[] basic, OperButtonInfo[] more, PartInfoShowFlag lines, string note)
    {
        if (data is not { isValid: true }) return;
        player = owner;
        partData = data;
        userData = openersData;
        flag = lines;
        remark = note ?? "";
        Refresh(reload: true);
        buttonList.Object.IsOn = basic is { Length: > 0 } && part != null;
        if (buttonList.Object.IsOn) buttonList.Show(this, basic, more);
    }

    /// <param name="reload">Takes the part anew. Without it a new level makes the level box dip.</param>
    public void Refresh(bool reload)
    {
        if (reload) TakePart();
        ShowCell();
        if (part == null) return;
        ShowHead();
        ShowLevel(dips: !reload && part.level != shownLevel);
        ShowPrices();
        ShowLine(textDesc, $"{partData.subMarkText}\n{partData.descText}".Trim());
        ShowLine(textRemark, PartTexts.Remark(part, remark, flag.HasFlag(PartInfoShowFlag.MainframeInfo)));

        CollectAttributes();
        panelMainAttrList.Show(part, partInfoText);
        panelAttributeList.Show(this, partInfoText, part, reload);
        panelSkillList.Show(part, showCate: true, showLevel: true);
    }

    /// <summary>Refreshes a panel whose height changes: the popup fades out and comes back in a place where it fits.</summary>
    public void RefreshWithWindowChange(bool reload) => Object.GetAbove<TavoModalDialogPopup>().Refresh(() => Refresh(reload), changeTime);

    /// <summary>The record has gained levels or stars; the part, and the ship that carries it, follow.</summary>
    public void FollowRecord()
    {
        part.SetLevel(partData.level);
        if (part.star != partData.star) part.SetStar(partData.star);
        if (part.unit != null)
        {
            part.unit.Recalc();
            return;
        }
        part.Reload();
        part.RecalcSinglePartForShow();
    }

    void TakePart()
    {
        DropStandIn();
        if (partData == null) return;
        part = partData.isInstalled && player.sourceList.GetCustomUnitSource(partData.installOn) != null ? player.sourceList.GetPart(partData) : null;
        if (part == null) part = standIn = Part.CreateSinglePartForShow(partData);
    }

    void DropStandIn()
    {
        if (standIn != null) standIn.Object.Destroy();
        part = standIn = null;
    }

    // ---- its lines ----

    void ShowCell()
    {
        if (partGridButton == null) return;
        if (showPartGrid && part != null) partGridButton.Show(partData, onClick: null);
        else partGridButton.Hide();
    }

    void ShowHead()
    {
        imageKind.Sprite = IconCacheManager.PartKind(partData.sub);
        panelStateInstall.IsOn = flag.HasFlag(PartInfoShowFlag.InstallState) && partData.isInstalled;
        textName.Content = partData.nameText + (partData.star > 0 ? " +" + partData.star : "");
        ShowLine(textPreAffix, PartTexts.Affixes(partData, InfoAffix.Category.Pre));
        ShowLine(textPostAffix, PartTexts.Affixes(partData, InfoAffix.Category.Post));
        textName.Color = textPreAffix.Color = textPostAffix.Color = imageIndexLine.Color = Common.qualityColors[partData.quality];
        textPartType.Content = PartTexts.KindLine(partData);
        textGenericScore.Content = KzUtils.QualityColor($"{partData.genericScoreLevel}\n<size=24>{partData.genericScore}</size>", partData.quality);
        ShowLine(textPowerCost, PartTexts.PowerLine(part));
        imagePowerCost.Sprite = Resources.Load<Sprite>(partData.type == PartType.MainFrame ? "GUI/Icon/Hull" : "GUI/Icon/Power");
    }

    void ShowLevel(bool dips)
    {
        shownLevel = part.level;
        var (level, bonus) = (part.level.ToString(), AttributeValueFmt.IntAddOnly(part.levelAdd));
        Tween.Complete(rtLevelRect.Rect);
        if (dips) LevelDip.Play(rtLevelRect.Rect, Write);
        else Write();

        void Write()
        {
            textLevel.Content = level;
            ShowLine(textLevelAdd, bonus);
        }
    }

    void ShowPrices()
    {
        var sells = flag.HasFlag(PartInfoShowFlag.SellPrice) && ConfigPartQuality.Get_TypeOperEnable(partData.type, partData.quality).sell;
        var grows = flag.HasFlag(PartInfoShowFlag.LevelUpPrice) && partData.level < ConfigCommon._.PartMaxLevel;
        ShowLine(textSellPrice, sells ? Line("SellPrice", Feedback.Money(partData.GetSellMoney(), isPrice: false)) : "");
        ShowLine(textLevelUpCost, grows ? Line("LevelUpCost", Feedback.Money(partData.GetLevelUpMoneyCost(-1))) : "");

        static string Line(string key, string money) => $"{TavoLocalization.GetUI(key)} <b>{money}</b>";
    }

    static void ShowLine(Text line, string content)
    {
        line.Content = content;
        line.Object.IsOn = content != "";
    }

    void CollectAttributes()
    {
        partInfoText.Clear();
        foreach (var writer in part.Object.Components.OfType<IWriteInfoText>()) writer.MC_WriteInfoText(partInfoText);
        if (InfoPartSet.Get(part.partSetName) is { } set)
        {
            var bonus = part.unit != null ? part.unit.partSetCharList.Get(set.name) : null;
            (bonus ?? new PartSetChar(set, part.quality, null, 0)).ToInfoText(part, partInfoText);
        }
        part.charList.ToInfoText(partInfoText);
    }
}
