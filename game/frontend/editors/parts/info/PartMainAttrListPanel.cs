using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The boxes with a part's score and its main attributes. Each child is one box with a "Label" and a "Value".</summary>
public class PartMainAttrListPanel : Component
{
    /// <returns>Whether the part has a main attribute.</returns>
    public bool Show(Part part, PartShowContentCollector collector)
    {
        var score = part.dataPart.score;
        ShowBox(0, TavoLocalization.Get("Score"), KzUtils.QualityColor(score.ToString(), part.quality), "",
            () => TavoLocalization.FillIn(Kz2GenericSource.CoreText("AttributeDesc", "Score"), score));

        for (var box = 1; box < Object.ChildCount; box++)
        {
            var attr = collector.mainAttrList.ElementAtOrDefault(box - 1);
            Object.Child(box).IsOn = attr != null;
            if (attr == null) continue;
            var total = part.quality >= PartQuality.Epic3 ? KzUtils.QualityColor(attr.GetTotalText(), part.quality) : attr.GetTotalText();
            ShowBox(box, attr.GetNameText(), total, attr.GetAddText(), () => attr.ToDetailDescText(part));
        }
        return collector.mainAttrList.Count > 0;
    }

    void ShowBox(int index, string label, string value, string addition, Func<string> detail)
    {
        var box = Object.Child(index);
        box.Find("Label").Get<Text>().Content = label;
        box.Find("Value").Get<Text>().Content = addition == "" ? value : $"{value} <size=26>{addition}</size>";
        var button = box.Get<Button>();
        button.Click = () => Feedback.Explain(button, detail());
    }
}
