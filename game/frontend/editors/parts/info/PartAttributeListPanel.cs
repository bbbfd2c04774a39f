using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A part's attributes and then its characteristics, block by block. It grows with them up to a height, and scrolls beyond.</summary>
[Needs(typeof(LayoutElement))]
public class PartAttributeListPanel : Component
{
    const int mostOthers = 10;

    /// <summary>The block of what other parts, talents and drivers give.</summary>
    const string others = "Other";

    public Template prefabAttribute, prefabTitle, prefabLine;
    public ScrollView scrollView;
    public float mostHeight = 460;

    SceneObject rows => scrollView.Content;

    /// <param name="reload">Begins at the top again.</param>
    public void Show(PartInfoPanel panel, PartShowContentCollector collector, Part part, bool reload)
    {
        PooledRows.Clear(rows);
        Object.IsOn = collector.attrList.Count + collector.charList.Count > 0;
        foreach (var attr in collector.attrList) Add(prefabAttribute).Init(part, attr);
        foreach (var block in collector.charList)
        {
            Add(prefabTitle).Init(block.TitleTextString());
            if (block.key == others) AddOthers(block, panel);
            else AddLines(block, block.count);
        }
        rows.Rect.LayOutNow();
        Get<LayoutElement>().PreferredHeight = Math.Min(mostHeight, rows.Rect.Height);
        if (reload) scrollView.Position = Vector2.One;
    }

    PartAttributeItem Add(Template row) => PooledRows.Add<PartAttributeItem>(rows, row);

    void AddLines(CharInfoBlock block, int count)
    {
        for (var i = 0; i < count; i++) Add(prefabLine).Init(block.ToTextString(i));
    }

    void AddOthers(CharInfoBlock block, PartInfoPanel panel)
    {
        bool isShown = KzOption.partInfoOtherCharShow;
        if (isShown) AddLines(block, Math.Min(mostOthers, block.count));
        if (isShown && block.count > mostOthers) Add(prefabLine).Init(TavoLocalization.FormatType("CharMisc", "OtherSummaryTextFormat", block.count));

        var link = TavoLocalization.FormatType("CharMisc", isShown ? "OtherCharShownHyperText" : "OtherCharHiddenHyperText", block.count);
        Add(prefabLine).Init(link, () =>
        {
            KzOption.partInfoOtherCharShow.Set(!isShown);
            Feedback.Click();
            panel.RefreshWithWindowChange(reload: false);
        });
    }
}

/// <summary>One row of that list. An attribute explains itself when tapped.</summary>
[Needs(typeof(Button), typeof(CanvasGroup))]
public class PartAttributeItem : Component
{
    public Text text, textValue;

    public void Init(Part part, PartAttribute attr)
    {
        // Most lines are a name and a value, and the values stand in a column of their own.
        var line = attr.ToTextString();
        var name = attr.GetNameText();
        var hasValue = line.StartsWith(name, StringComparison.Ordinal);
        Init(hasValue ? name : line, () => Feedback.Explain(this, attr.ToDetailDescText(part)));
        textValue.Content = hasValue ? line[name.Length..].Trim() : "";
    }

    public void Init(string line, Action onClick = null)
    {
        text.Content = line;
        Get<Button>().Click = onClick;
        Get<CanvasGroup>().CatchesHits = onClick != null;
        if (text is InlineText links) links.OnHrefClick = (_, _, _) => onClick?.Invoke();
    }
}
