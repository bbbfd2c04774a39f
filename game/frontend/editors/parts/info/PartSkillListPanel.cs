using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The skills of a part, those without a name last.</summary>
public class PartSkillListPanel : Component
{
    public Template prefabSkillIcon;

    public void Show(Part part, bool showCate, bool showLevel)
    {
        Hide();
        var skills = part.skillInfoList.skillInfos;
        Object.IsOn = skills.Count > 0;
        foreach (var skill in skills.OrderBy(skill => !PartSkillIcon.IsKnown(skill)))
            PooledRows.Add<PartSkillIcon>(Object, prefabSkillIcon).Show(part, skill, showCate, showLevel);
    }

    public void Hide()
    {
        PooledRows.Clear(Object);
        Object.IsOn = false;
    }
}

/// <summary>A skill's icon and name. A tap tells what it does, and links in that text tell more.</summary>
[Needs(typeof(Button))]
public class PartSkillIcon : Component
{
    const string gainLink = "2";

    public Image imageIcon;
    public Text textName;

    string skillInfoStr = "", skillSAGainStr = "", skillAttrDetail = "";

    public static bool IsKnown(SkillInfo skill) => Kz2GenericSource.CoreText("Skill", skill.name) != "";

    protected override void Created() => Get<Button>().Click += ShowTooltip;

    /// <returns>Whether the skill has a name.</returns>
    public bool Show(Part part, SkillInfo skill, bool showCate, bool showLevel)
    {
        imageIcon.Sprite = IconCacheManager.SkillIcon(skill.name);
        if (!IsKnown(skill))
        {
            ShowUnknown(part.unit != null && part.unit.player.playerType != PlayerType.Computer);
            return false;
        }
        textName.Content = skill.ToNameText(false, showCate, showLevel);
        skillInfoStr = skill.ToInfoText(true, out skillAttrDetail, true, true, showCate, showLevel);
        skillAttrDetail ??= "";
        skillSAGainStr = skill.ToSAGainText()?.Trim() ?? "";
        return true;
    }

    // On a player's ship such a skill stems from a newer version of the game; an enemy simply keeps its secret.
    void ShowUnknown(bool isOnPlayersShip)
    {
        skillSAGainStr = skillAttrDetail = "";
        textName.Content = isOnPlayersShip ? TavoLocalization.Get("UnknownSkillName") : TavoLocalization.GetCore("Skill", "Unknown");
        skillInfoStr = isOnPlayersShip ? TavoLocalization.Get("UnknownSkillDesc")
            : AttributeValueFmt.Highlight2(textName.Content) + "\n" + TavoLocalization.GetCore("SkillDesc", "Unknown");
    }

    string Tooltip()
    {
        if (skillAttrDetail == "" && skillSAGainStr == "") return skillInfoStr;
        string[] paragraphs = KzOption.skillAttrDetailShow
            ? [skillInfoStr, Link("AttrDetailShownClickHyperText"), skillAttrDetail, skillSAGainStr == "" ? "" : Link("SAGainHyperClickHyperText")]
            : [skillInfoStr, Link("AttrDetailHiddeClickHyperText")];
        return string.Join("\n\n", paragraphs.Where(paragraph => paragraph != ""));

        static string Link(string key) => TavoLocalization.Get("SkillText", key);
    }

    void ShowTooltip()
    {
        Feedback.Click();
        TavoPopupHyperFixWidthLongWindow.ShowMsg(Tooltip(), Feedback.PointBeside(this, 1, 25));
        ((InlineText)TavoPopupHyperFixWidthLongWindow.inst.textMsg).OnHrefClick = (key, _, pointer) => FollowLink(key, pointer);
    }

    void FollowLink(string key, PointerEvent pointer)
    {
        if (key == gainLink)
        {
            Feedback.Click();
            TavoPopupFixWidthWindow.ShowMsg(skillSAGainStr, pointer.Position);
            return;
        }
        KzOption.skillAttrDetailShow.Set(!KzOption.skillAttrDetailShow);
        ShowTooltip();
    }
}
