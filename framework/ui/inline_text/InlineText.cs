using System.Text;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Shows icons and links in a text: "[#Fuel] 10" is an icon and a number, "[H#Harbour#3]" the word Harbour, which reports
/// its name 3 when it is touched. A digit before the "#" names the icon's asset.
/// </summary>
public partial class InlineText : IconText
{
    /// <summary>A link was touched: its name and itself.</summary>
    [NotAuthored] public Action<string, HrefInfo, PointerEvent> OnHrefClick;

    [GeneratedRegex(@"\[(H|\d)?#(.+?)(#.+?)?\]", RegexOptions.Singleline)] private static partial Regex Marks();

    protected override Regex marks => Marks();
    protected override bool hasIcons => InlineManager.instance != null;

    protected override bool? Add(Match mark, StringBuilder shown)
    {
        var kind = mark.Groups[1].Value;
        var body = mark.Groups[2].Value;
        if (kind == "H")
        {
            AddLink(1, mark.Groups[3].Value.Replace("#", ""), body, Palette.Cyan, shown);
            return true;
        }
        var manager = InlineManager.instance;
        var icon = kind == "" ? manager.GetSpriteInforGroup(body) : manager.GetSpriteInforGroup(kind[0] - '0', body);
        if (icon == null) return null;
        AddIcon(kind == "" ? manager.GetSpriteAsset(body).Id : kind[0] - '0', icon, shown);
        return true;
    }

    protected override void Touched(HrefInfo link, PointerEvent data) => OnHrefClick?.Invoke(link.Name, link, data);

    // ---- the icons are children, one for each asset ----

    public override Color Color
    {
        get => base.Color;
        set
        {
            base.Color = value;
            if (Object == null) return;
            foreach (var graphic in Object.OfChildren<SpriteGraphic>()) graphic.Alpha = value.A;
        }
    }

    protected override void Filled(Mesh quads)
    {
        base.Filled(quads);
        var free = new Queue<SpriteGraphic>(Object.OfChildren<SpriteGraphic>());
        foreach (var icons in _spriteInfo.GroupBy(i => i.Id))
        {
            var graphic = free.TryDequeue(out var used) ? used : MakeGraphic();
            graphic.InitSpriteAsset(InlineManager.instance.GetSpriteAsset(icons.Key));
            graphic.Alpha = Color.A;
            foreach (var icon in icons)
            {
                graphic.Vertices.AddRange(quads.Points.GetRange(icon.Index * 4, 4));
                graphic.UVs.AddRange(icon.UVs);
            }
        }
        foreach (var unused in free) unused.Object.Destroy();
    }

    // Its points are those of the text, so it has the same pivot.
    SpriteGraphic MakeGraphic()
    {
        var rect = UiRect.New(nameof(SpriteGraphic), Object);
        rect.Pivot = Rect.Pivot;
        rect.Stretch();
        return rect.Object.Add<SpriteGraphic>();
    }

    public void ClearSpriteGraphic()
    {
        foreach (var graphic in Object.OfChildren<SpriteGraphic>()) graphic.Object.Destroy();
    }

    public void SetInlineTextDirty() => Changed();
}
