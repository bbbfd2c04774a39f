using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>A text among the ships and planets. Its letters stand around the object's place as <see cref="Align"/> says.</summary>
public class WorldText : Renderer
{
    string content = "";
    Font font = Font.Default;
    float size = 28, characterSize = 10;
    Outline outline;
    bool bold;
    Align align = Align.Center;

    readonly TextLayout layout = new();
    readonly TextMesh mesh = new();
    bool isLaidOut;

    public string Content { get => content; set => Set(ref content, value ?? ""); }
    public Font Font { get => font; set => Set(ref font, value); }
    public float Size { get => size; set => Set(ref size, value); }

    /// <summary>World units for ten of the font size.</summary>
    public float CharacterSize { get => characterSize; set => Set(ref characterSize, value); }
    public bool Bold { get => bold; set => Set(ref bold, value); }
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>In the units of the font size.</summary>
    public Outline Outline { get => outline; set => Set(ref outline, value); }

    public override Area Bounds => LaidOut.Placed(Place);

    Matrix3x2 Place => Matrix3x2.CreateScale(characterSize / 10) * Object.World;

    // Where the letters lie, in the units of the font size.
    Area LaidOut
    {
        get
        {
            if (!isLaidOut)
            {
                layout.Shape(content, font, new Writing(size, bold), 1.25f, hasMarkup: true);
                layout.Break(float.MaxValue);
                layout.Place(new Vector2(layout.NaturalWidth, layout.Height), align);
                isLaidOut = true;
            }
            var room = new Vector2(layout.NaturalWidth, layout.Height);
            var corner = -room * new Vector2(align.Share(0), 1 - align.Share(1));
            return new Area(corner, corner + room);
        }
    }

    protected override void Draw(Batch batch)
    {
        var area = LaidOut;
        var detail = DetailOf(Camera.Main, characterSize / 10 * Object.Scale.Y);
        if (mesh.IsOutdated(detail)) mesh.Fill(layout, content.Length, area, detail, outline);
        mesh.Draw(batch, Place, Color, Color.White);
    }

    // Texts that grow and shrink keep their glyphs over a stretch of sizes.
    float DetailOf(Camera? camera, float scale)
    {
        var pixels = MathF.Abs(scale) * Screen.PixelsPerUnit * (camera == null ? 1 : Screen.Height / 2 / camera.Size);
        return Math.Clamp(MathF.Pow(2, MathF.Round(MathF.Log2(MathF.Max(pixels, 1e-3f)) * 2) / 2), 8 / size, 200 / size);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isLaidOut = false;
        mesh.Forget();
    }
}
