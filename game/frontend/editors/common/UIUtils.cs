using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Plain buttons for lists of parts and ships, made from a part or from an element of such a list.</summary>
public static class UIUtils
{
    const int mostStars = 5;
    const string unitTextButton = "GUI/Prefab/ItemTextButton", partTextButton = "GUI/Prefab/PartTextButton", partButton = "GUI/PartButton";
    static readonly Color plain = new(169 / 255f, 221 / 255f, 253 / 255f);

    public static SceneObject CreateItemTextButton(SceneObject content, XmlNode element) => TextButton(unitTextButton, content, element.Name, plain);
    public static SceneObject CreatePrefabUnitTextButtonFromUnitData(SceneObject content, XmlNode element) => CreateItemTextButton(content, element);

    public static SceneObject CreatePartTextButtonFromPartData(SceneObject content, XmlNode element) =>
        Mark(TextButton(partTextButton, content, element.Name, plain), mostStars, false);

    public static SceneObject CreatePartTextButton(SceneObject content, Part part) =>
        Mark(TextButton(partTextButton, content, part.Name, Common.qualityColors[part.quality]), part.star, false);

    public static SceneObject CreatePartTextButton(SceneObject content, XmlNode element) =>
        Mark(TextButton(partTextButton, content, element.Name, Common.qualityColors[Number(element, "quality")]), element);

    public static SceneObject CreatePartButton(SceneObject content, Part part) =>
        Mark(IconButton(content, part.partTypeStr, part.Name, part.quality), part.star, false);

    public static SceneObject CreatePartButton(SceneObject content, XmlNode element) =>
        Mark(IconButton(content, TavoXmlUtils.ReadAttrStr(element, "type", ""), element.Name, Number(element, "quality")), element);

    static int Number(XmlNode element, string attribute) => KzUtils.ReadAttrInt(element, attribute, 0);

    static SceneObject TextButton(string template, SceneObject content, string title, Color color)
    {
        var button = Resources.Load<Template>(template).Copy(content);
        var text = button.Find("Text").Get<Text>();
        text.Content = title;
        text.Color = color;
        ResizeVerticalContent(content, button);
        return button;
    }

    static SceneObject IconButton(SceneObject content, string type, string name, int quality)
    {
        var button = Resources.Load<Template>(partButton).Copy(content);
        button.Find("Quality").Get<Image>().Color = Common.qualityColors[quality].WithAlpha(quality == PartQuality.Common0 ? 0 : 0.8f);
        var icon = Resources.Load<Sprite>($"GUI/Icon/Part/Icon-{type}-{name}") ?? IconCacheManager.PartIcon(name);
        button.Find("Quality/Icon").Get<Image>().Sprite = icon;
        ResizeGridContent(content, button);
        return button;
    }

    static SceneObject Mark(SceneObject button, XmlNode element) =>
        Mark(button, Number(element, "star"), TavoXmlUtils.ReadAttrStr(element, "new", null) != null);

    static SceneObject Mark(SceneObject button, int stars, bool isNew)
    {
        for (var star = 1; star <= mostStars; star++) button.Find("LevelPanel/Star" + star).IsOn = star <= stars;
        button.Find("New").IsOn = isNew;
        return button;
    }

    // ---- room for all buttons ----

    public static void ResizeVerticalContent(SceneObject content, SceneObject button) =>
        content.Rect.Height = (button.Get<LayoutElement>().MinHeight + content.Get<VerticalGroup>().Spacing) * content.ChildCount;

    public static void ResizeGridContent(SceneObject content, SceneObject button)
    {
        var least = button.Get<LayoutElement>();
        var columns = Math.Max(1, (int)(content.Rect.Width / least.MinWidth));
        var rows = (content.ChildCount + columns - 1) / columns;
        content.Rect.Height = (least.MinHeight + content.Get<GridGroup>().Spacing.Y) * rows;
    }
}
