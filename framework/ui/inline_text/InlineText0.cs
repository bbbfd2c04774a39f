using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>
/// Icons and links for scenes with many texts: one graphic draws the icons of all of them. "[2#Fuel]" is an icon of asset 2,
/// "[-3#Harbour]" a link with the number 3.
/// </summary>
public partial class InlineText0 : IconText
{
    /// <summary>A link was touched: its words and its number.</summary>
    [NotAuthored] public Action<string, int> OnHrefClick;

    readonly List<int> reported = [];

    [GeneratedRegex(@"\[(\-{0,1}\d{0,})#(.+?)\]", RegexOptions.Singleline)] private static partial Regex Marks();

    protected override Regex marks => Marks();
    protected override bool hasIcons => InlineManager0.instance != null;

    protected override bool? Add(Match mark, StringBuilder shown)
    {
        var number = int.TryParse(mark.Groups[1].Value, out var given) ? given : 0;
        var body = mark.Groups[2].Value;
        if (number < 0)
        {
            AddLink(-number, body, body, new Color(0, 0, 1), shown);
            return true;
        }
        if (InlineManager0.instance.IndexSpriteInfo.GetValueOrDefault(number)?.GetValueOrDefault(body) is not { } icon) return false;
        AddIcon(number, icon, shown);
        return true;
    }

    protected override void Touched(HrefInfo link, PointerEvent data) => OnHrefClick?.Invoke(link.Name, link.Id);

    protected override void Filled(Mesh quads)
    {
        base.Filled(quads);
        Underline();
        var manager = InlineManager0.instance;
        if (manager == null) return;
        foreach (var id in reported.Except(_spriteInfo.Select(i => i.Id))) manager.UpdateTextInfo(this, id, null);
        reported.Clear();
        foreach (var icons in _spriteInfo.GroupBy(i => i.Id))
        {
            manager.UpdateTextInfo(this, icons.Key, [.. icons.Select(i => (i, quads.Points.GetRange(i.Index * 4, 4)))]);
            reported.Add(icons.Key);
        }
    }

    void Underline()
    {
        var lines = Object.OfChildren<Underlines>().FirstOrDefault();
        if (lines == null)
        {
            if (_listHrefInfos.Count == 0) return;
            var rect = UiRect.New(nameof(Underlines), Object);
            rect.Pivot = Rect.Pivot;
            rect.Stretch();
            lines = rect.Object.Add<Underlines>();
        }
        lines.Show(_listHrefInfos.SelectMany(l => l.Boxes), Size);
    }

    // What is not seen draws no icons.
    protected override void Disabled()
    {
        if (InlineManager0.instance == null) return;
        foreach (var id in reported) InlineManager0.instance.UpdateTextInfo(this, id, null);
        reported.Clear();
        SetInlineTextDirty();
    }

    public void SetInlineTextDirty() => Changed();

    sealed class Underlines : MeshGraphic
    {
        readonly List<Area> lines = [];

        public Underlines() => CatchesHits = false;

        public void Show(IEnumerable<Area> boxes, float textSize)
        {
            lines.Clear();
            foreach (var box in boxes) lines.Add(new Area(box.Min.X, box.Min.Y + 0.12f * textSize, box.Size.X, MathF.Max(2, textSize / 16)));
            MarkDirty();
        }

        protected override void Fill(Mesh mesh)
        {
            foreach (var line in lines)
            {
                var first = mesh.Points.Count;
                foreach (var corner in (Vector2[])[line.Min, new(line.Max.X, line.Min.Y), line.Max, new(line.Min.X, line.Max.Y)])
                    mesh.AddPoint(corner, default, new Color(0, 0, 1));
                mesh.AddQuad(first, first + 1, first + 2, first + 3);
            }
        }
    }
}

/// <summary>Draws the icons of one asset for all texts of a scene.</summary>
public class SpriteGraphic0 : SpriteGraphic
{
    public SpriteAsset m_spriteAsset;

    protected override string shader => "Hidden/UI/Emoji";

    protected override void Created() => InitSpriteAsset(m_spriteAsset);
}

/// <summary>Gathers the icons of all texts and has them drawn by one graphic for each asset.</summary>
[Order(-200)]
public class InlineManager0 : Component
{
    public static InlineManager0 instance { get; private set; }

    public List<SpriteGraphic0> _spriteGraphics = [];

    /// <summary>The icons by asset and name.</summary>
    [NotAuthored] public readonly Dictionary<int, Dictionary<string, SpriteInforGroup>> IndexSpriteInfo = [];

    readonly Dictionary<int, Dictionary<InlineText0, (List<Vector2> Vertices, List<Vector2> UVs)>> _graphicMeshInfo = [];
    readonly HashSet<int> _renderIndexs = [];

    protected override void Created() => instance = this;

    protected override void Enabled()
    {
        foreach (var graphic in _spriteGraphics)
        {
            if (!IndexSpriteInfo.TryGetValue(graphic.m_spriteAsset.Id, out var icons)) IndexSpriteInfo[graphic.m_spriteAsset.Id] = icons = [];
            foreach (var group in graphic.m_spriteAsset.ListSpriteGroup)
                if (group.ListSpriteInfor.Count > 0) icons.TryAdd(group.Tag, group);
        }
    }

    SpriteGraphic0 GraphicOf(int id) => _spriteGraphics.Find(g => g.m_spriteAsset.Id == id);

    /// <param name="icons">With their corners around the text's pivot; null when it has none any more.</param>
    internal void UpdateTextInfo(InlineText0 key, int id, List<(SpriteTagInfo Icon, List<Vector2> Corners)> icons)
    {
        var graphic = GraphicOf(id);
        if (graphic == null) return;
        _renderIndexs.Add(id);
        if (!_graphicMeshInfo.TryGetValue(id, out var texts)) _graphicMeshInfo[id] = texts = [];
        if (texts.Remove(key, out var old))
        {
            ListPool<Vector2>.Release(old.Vertices);
            ListPool<Vector2>.Release(old.UVs);
        }
        if (icons == null) return;
        var vertices = ListPool<Vector2>.Get();
        var uvs = ListPool<Vector2>.Get();
        foreach (var (icon, corners) in icons)
        {
            foreach (var corner in corners) vertices.Add(graphic.Object.ToLocal(key.Object.ToWorld(corner)));
            uvs.AddRange(icon.UVs);
        }
        texts[key] = (vertices, uvs);
    }

    protected override void Late()
    {
        foreach (var id in _renderIndexs)
        {
            var graphic = GraphicOf(id);
            graphic.Vertices.Clear();
            graphic.UVs.Clear();
            foreach (var (vertices, uvs) in _graphicMeshInfo[id].Values)
            {
                graphic.Vertices.AddRange(vertices);
                graphic.UVs.AddRange(uvs);
            }
            graphic.MarkDirty();
        }
        _renderIndexs.Clear();
    }
}
