using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Gives a part its next star. It tells what the star will add, and ends with Yes when the part has it.</summary>
public class MessageBoxPartStarUp : WorkDialog
{
    const float showTime = 0.75f;

    public Text textStarUpAddAttributeInfo, textStars;
    public TavoNetButton buttonStarUp;
    public PartGridButton srcPartButton;

    Part part;
    ConsumeList consumeList;

    protected override TavoNetButton buttonStart => buttonStarUp;
    DataPart data => part.dataPart;

    public static MessageBoxPartStarUp ShowWindow(Part part) => Open<MessageBoxPartStarUp>().Init(part);
    public static void HideWindow() => TavoModalDialogManager.ExitWindow(nameof(MessageBoxPartStarUp), ModalDialogExitCode.No);

    MessageBoxPartStarUp Init(Part part)
    {
        this.part = part;
        srcPartButton.Show(data, _ => { });
        textStars.Content = TavoLocalization.FormatUIType("Forge", "StarStep", data.star, data.star + 1);
        textStarUpAddAttributeInfo.Content = string.Join('\n', Gains().Where(line => line != ""));

        var notItself = new ConsumeLock();
        notItself.AddParts(data.id);
        consumeList = ConsumeFactory.Create(ConfigPartPrice.GetStarUpConsumes(data), data.star, 0, data, notItself);
        ShowCosts(consumeList);
        return this;
    }

    // ---- what the next star adds ----

    IEnumerable<string> Gains()
    {
        var nextStar = data.star + 1;
        var attributes = new PartShowContentCollector(PartAttributeShowContent.StarUpAdd);
        part.Object.Tell<IWriteInfoText, PartShowContentCollector>(attributes, static (imp, lines) => imp.MC_WriteInfoText(lines));
        yield return attributes.ToString(part);

        // Not what other parts of the ship give it, nor what stars have opened.
        var chars = part.charList.charList.FindAll(c => c.provider == part.charList.provider && !c.disableStarUp);
        if (chars.Exists(CharTypeValueHelper.IsNumber))
        {
            var key = chars.Exists(CharTypeValueHelper.HasLevelOrStarUp) ? "CharHasStarOrLevelUp" : "Char";
            yield return Line(key, ConfigPartGrowth.qualityStarUpCharBaseAddPercent[data.quality]);
        }

        foreach (var skill in part.skillInfoList.skillInfos.Where(skill => skill.infoSkill.canLevelUp))
            if (skill.ToAttrStarUpText().Trim() is { Length: > 0 } growth)
                yield return $"{Line("Skill", TavoLocalization.GetCore("Skill", skill.name))}\n{growth}";

        var unlocks = ConfigPartQuality._.StarUpUnlockCharCondition[data.quality];
        if (new[] { unlocks.c1, unlocks.c2, unlocks.c3, unlocks.c4, unlocks.c5 }.Contains(nextStar)) yield return Line("CharUnlock");

        if (part.partType != PartType.MainFrame) yield break;
        foreach (var slot in part.Object.AllBelow<Slot>(inactiveToo: true))
        {
            var opensNow = slot.isStarUpUnlock && slot.starRequire == nextStar;
            if (opensNow && slot.slotEnable is PartSub.ModuleNormal or PartSub.ModuleSkill) yield return Line("UnlockSlot_" + slot.slotEnable);
        }
    }

    static string Line(string key, params object[] values) => TavoLocalization.FormatType("StarUp", key, values);

    // ---- the star ----

    protected override bool Check(out string errorMsg)
    {
        var levels = ConfigCommon._.PartStarLevelRequire;
        if (data.star >= ConfigCommon._.PartMaxStar[data.quality]) errorMsg = TavoLocalization.GetScene("Msg", "MaxLevelLimit");
        else if (data.star < levels.Length && data.level < levels[data.star])
            errorMsg = TavoLocalization.FormatSceneType("Msg", "PartStarLevelRequire", (int)levels[data.star]);
        else return consumeList.CheckBalanceOrPick(out errorMsg);
        return false;
    }

    protected override void Begin()
    {
        var request = data.DTRL_StarUp(consumeList);
        part.SetStar(data.star);
        if (part.isAssembledOnUnit) part.unit.Recalc();
        else part.RecalcSinglePartForShow();
        var icon = TavoResourceManager.instance.LoadAsset_Sprite("GUI/PartIcon", PartDefine.GetIcon(data.name));
        Work(request, icon, showTime, KzAudio.UIDriverInstall, isMade => Exit(isMade ? ModalDialogExitCode.Yes : ModalDialogExitCode.No));
    }
}
