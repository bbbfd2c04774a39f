/*
 * Draws a recipe's steps with SkiaSharp onto two equal surfaces, one for what covers and one for
 * pure light, and adds them into one picture. Paint sets both up, Draw sends each step to Use,
 * Place or Shape and Color, and Merge joins the results. Use goes back into Draw with another
 * recipe, so drawings nest. Both canvases must keep the same transforms and layers, so what is
 * saved on both is restored on both. ExpectAllRead comes after the drawing, because drawing is
 * what reads the options.
 */
using SkiaSharp;

namespace Lampwarden.Tools;

/// <summary>
/// Flat pictures made of shapes: plates, icons, faces. "draw NAME width height" begins one. Each shape takes a "fill"
/// and a "line" ("w" wide); what a shape does not say, the heading does. Colours are RRGGBB, with "@30" for 30 % cover and
/// "A>B" for a gradient downwards (dir=x to the right, dir=o outwards).
/// </summary>
sealed class Drawing
{
    readonly RecipeBook book;
    readonly SKCanvas body, light;
    /// <summary>
    /// Pixels per unit of this drawing with the size wish included: Paint passes its scale here,
    /// not the density it was given.
    /// </summary>
    readonly float density;

    Drawing(RecipeBook book, SKCanvas body, SKCanvas light, float density)
    {
        this.book = book;
        this.body = body;
        this.light = light;
        this.density = density;
    }

    public static Picture Paint(Order order, RecipeBook book, float density)
    {
        var heading = order.Recipe.Heading;
        float width = heading.Number(1), height = heading.Number(2);
        // The size wish is the wanted width and the height follows. A drawing 100 wide with size
        // 50 at density 2 gets scale 1, so it is 100 pixels wide.
        var scale = order.Wishes.Number("size", width) / width * density;
        // Premultiplied colours are what lets Merge simply add the channels.
        var info = new SKImageInfo((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var body = SKSurface.Create(info);
        using var light = SKSurface.Create(info);
        body.Canvas.Scale(scale);
        light.Canvas.Scale(scale);
        // Applied after the scale, so the shift is in the drawing's own units. Anything but two
        // numbers is ignored.
        if (order.Wishes.Numbers("shift") is [var across, var along])
        {
            body.Canvas.Translate(across, along);
            light.Canvas.Translate(across, along);
        }
        var drawing = new Drawing(book, body.Canvas, light.Canvas, scale);
        drawing.Tinted(order.Wishes.Text("tint", ""), () => drawing.Draw(order.Recipe, heading));

        // Taken from the density without the size wish, so a larger size covers more units instead
        // of only getting sharper.
        var picture = new Picture(info.Width, info.Height) { PixelsPerUnit = density * order.Wishes.Number("ppu", heading.Number("ppu", 1)) };
        Merge(body, light, picture, heading.Has("light"));
        if (heading.Numbers("pivot") is [var x, var y]) picture.Pivot = new(x * scale, y * scale);
        // One number serves all four sides, four go left, bottom, right, top; any other count
        // gives no border.
        picture.Border = heading.Numbers("border").Select(edge => (int)MathF.Round(edge * scale)).ToArray() switch
        {
            [var all] => (all, all, all, all),
            [var left, var bottom, var right, var top] => (left, bottom, right, top),
            _ => default,
        };
        // Must follow Draw, since the shapes read their defaults from this heading.
        heading.ExpectAllRead();
        return picture;
    }

    /// <summary>Pure light goes on top without cover.</summary>
    static void Merge(SKSurface body, SKSurface light, Picture picture, bool isAllLight)
    {
        using var bodyPixels = body.PeekPixels();
        using var lightPixels = light.PeekPixels();
        var under = bodyPixels.GetPixelSpan();
        var over = lightPixels.GetPixelSpan();
        var pixels = picture.Pixels;
        for (var i = 0; i < pixels.Length; i += 4)
        {
            // The sum can pass 255, as 200 + 100 does, and would wrap round in a byte without the
            // limit. The light's own cover is dropped.
            for (var c = i; c < i + 3; c++) pixels[c] = (byte)Math.Min(255, under[c] + over[c]);
            // A heading marked "light" gives up all cover, so the whole picture only adds to what
            // lies behind it.
            pixels[i + 3] = isAllLight ? (byte)0 : under[i + 3];
        }
    }

    void Draw(Recipe recipe, Step heading)
    {
        var slips = new Slips();
        foreach (var step in recipe.Steps)
            slips.Try(step, () =>
            {
                if (step.Word == "use") Use(step);
                else if (step.Word == "picture") Place(step);
                else using (var shape = Shape(step)) Color(shape, step, heading);
                // Inside the step's own Try and after its drawing, when its options have been
                // read.
                step.ExpectAllRead();
            });
        slips.Tell();
    }

    /// <summary>
    /// Turns a step into an outline without painting it. The caller owns the path and disposes it.
    /// </summary>
    static SKPath Shape(Step step)
    {
        using var shape = new SKPathBuilder();
        float x = 0, y = 0;
        // A path has no leading x and y: its items are the path text itself.
        if (step.Word != "path") (x, y) = (step.Number(0), step.Number(1));
        switch (step.Word)
        {
            case "path":
                // These bare words are flags for Color and would spoil the path text. Text that
                // cannot be parsed comes back as null.
                return SKPath.ParseSvgPathData(string.Join(' ', step.Items.Where(item => item is not ("light" or "inside" or "erase"))))
                    ?? throw step.Error("this path cannot be read.");
            case "box":
                // The radii go round the corners from the top left, clockwise, and repeat when
                // fewer than four are given: "8,0" means 8, 0, 8, 0. None means square corners.
                var corners = step.Numbers("r") is { Length: > 0 } given ? given : [0];
                using (var box = new SKRoundRect())
                {
                    box.SetRectRadii(SKRect.Create(x, y, step.Number(2), step.Number(3)),
                        [.. Enumerable.Range(0, 4).Select(i => new SKPoint(corners[i % corners.Length], corners[i % corners.Length]))]);
                    shape.AddRoundRect(box);
                }
                break;
            case "circle":
                shape.AddCircle(x, y, step.Number(2));
                break;
            case "arc": // centre, radius, from, sweep: degrees clockwise from the top
                var r = step.Number(2);
                // Skia counts angles from the right, so 90 degrees are taken off to start at the
                // top.
                shape.AddArc(new SKRect(x - r, y - r, x + r, y + r), step.Number(3) - 90, step.Number(4));
                break;
            case "star": // centre, outer and inner radius, points
                // Each point needs two corners, so even i takes the outer radius (item 2) and odd
                // i the inner one (item 3). With n = 4 they stand 45 degrees apart.
                for (var i = 0; i < 2 * (int)step.Number("n", 4); i++)
                {
                    var (sin, cos) = MathF.SinCos(MathF.PI * i / step.Number("n", 4));
                    var reach = step.Number(2 + i % 2);
                    if (i == 0) shape.MoveTo(x, y - reach);
                    else shape.LineTo(x + sin * reach, y - cos * reach);
                }
                shape.Close();
                break;
            case "ticks": // centre, outer radius, length, number: strokes on a dial
                for (var i = 0; i < (int)step.Number(4); i++)
                {
                    // Leaves out every tick whose index divides evenly, the first included: 60
                    // ticks with skip=5 leave 48.
                    if (step.Has("skip") && i % (int)step.Number("skip", 0) == 0) continue;
                    var (sin, cos) = MathF.SinCos(2 * MathF.PI * i / step.Number(4));
                    // A tick is an open stroke without area, so only a line shows it, not a fill.
                    shape.MoveTo(x + sin * step.Number(2), y - cos * step.Number(2));
                    shape.LineTo(x + sin * (step.Number(2) - step.Number(3)), y - cos * (step.Number(2) - step.Number(3)));
                }
                break;
            default:
                throw step.Error($"\"{step.Word}\" is no shape.");
        }
        return shape.Detach();
    }

    /// <summary>
    /// Paints from back to front: dark rim, fill, line. Missing options come from the heading of
    /// the recipe being drawn; inside a "use" that is the used recipe's, not the outer one's.
    /// </summary>
    void Color(SKPath shape, Step step, Step heading)
    {
        string fill = step.Text("fill", heading.Text("fill", "none")), line = step.Text("line", heading.Text("line", "none"));
        // The flag picks the surface for every mode below, so "erase" takes from the body unless
        // "light" is given too.
        var canvas = step.Has("light") ? light : body;
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        // The first match wins. "inside" paints only where the canvas already has cover, "erase"
        // removes cover, and "light" adds up where shapes overlap.
        paint.BlendMode = step.Has("inside") ? SKBlendMode.SrcATop
            : step.Has("erase") ? SKBlendMode.DstOut : step.Has("light") ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        using var softness = step.Number("blur", 0) is > 0 and var blur ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur) : null;
        paint.MaskFilter = softness;
        var isRound = heading.Has("round");
        paint.StrokeCap = isRound ? SKStrokeCap.Round : SKStrokeCap.Butt;
        paint.StrokeJoin = isRound ? SKStrokeJoin.Round : SKStrokeJoin.Miter;
        paint.StrokeWidth = step.Number("w", heading.Number("w", 2));
        // Dashes need exactly two numbers; the phase is read only when they are there.
        using var dash = step.Numbers("dash") is [var on, var off] ? SKPathEffect.CreateDash([on, off], step.Number("phase", 0)) : null;

        // A dark rim keeps small things readable on any sky.
        var rim = step.Number("rim", heading.Number("rim", 0));
        if (rim > 0)
        {
            using var dark = paint.Clone();
            dark.Style = SKPaintStyle.StrokeAndFill;
            if (fill == "none") dark.Style = SKPaintStyle.Stroke;
            // A stroke lies half inside its outline, so the rim is doubled. For a bare line with
            // w=2 and rim=3 the stroke is 8 wide and shows 3 on either side.
            dark.StrokeWidth = rim * 2 + (dark.Style == SKPaintStyle.Stroke ? paint.StrokeWidth : 0);
            dark.Color = new SKColor(0x04, 0x07, 0x0E, 216);
            canvas.DrawPath(shape, dark);
        }

        var direction = step.Text("dir", "y");
        // Fill first, so that the line's inner half stays on top.
        foreach (var (color, style) in new[] { (fill, SKPaintStyle.Fill), (line, SKPaintStyle.Stroke) })
        {
            if (color == "none") continue;
            using var shader = Shader(color, shape.Bounds, direction, step);
            paint.Shader = shader;
            paint.Style = style;
            // Only the line is dashed; the effect would break up the fill's outline as well.
            paint.PathEffect = style == SKPaintStyle.Stroke ? dash : null;
            canvas.DrawPath(shape, paint);
        }
        // A rim alone is enough to be seen.
        if (fill != "none" || line != "none" || rim > 0) return;
        step.ExpectAllRead();    // the colour may be there, misspelt
        throw step.Error($"nobody sees a \"{step.Word}\" without a colour: give it a fill or a line.");
    }

    /// <summary>
    /// Several colours are spread evenly, so in "A&gt;B&gt;C" B sits in the middle. The gradient
    /// spans the outline's bounds and its end colours carry on beyond, under the outer half of a
    /// line. Outwards it reaches half the width, so a tall shape gets its last colour before its
    /// top and bottom.
    /// </summary>
    static SKShader Shader(string text, SKRect bounds, string direction, Step step)
    {
        var colors = text.Split('>').Select(part => Read(part, step)).ToArray();
        if (colors.Length == 1) return SKShader.CreateColor(colors[0]);
        return direction switch
        {
            "x" => SKShader.CreateLinearGradient(new(bounds.Left, 0), new(bounds.Right, 0), colors, SKShaderTileMode.Clamp),
            "o" => SKShader.CreateRadialGradient(new(bounds.MidX, bounds.MidY), bounds.Width / 2, colors, SKShaderTileMode.Clamp),
            _ => SKShader.CreateLinearGradient(new(0, bounds.Top), new(0, bounds.Bottom), colors, SKShaderTileMode.Clamp),
        };
    }

    /// <summary>
    /// The length is checked because the parser also takes shorter and longer forms. The part after
    /// "@" is a percentage: 30 becomes an alpha of 76.
    /// </summary>
    static SKColor Read(string text, Step step)
    {
        var parts = text.Split('@');
        if (parts[0].Length != 6 || !SKColor.TryParse(parts[0], out var color))
            throw step.Error($"\"{text}\" is no colour, as in 4DCCFF or 4DCCFF@30.");
        return parts.Length == 1 ? color : color.WithAlpha((byte)MathF.Round(float.Parse(parts[1]) * 2.55f));
    }

    /// <summary>Another drawing in this one: "use NAME x y", with its middle there.</summary>
    void Use(Step step)
    {
        var recipe = book.Find(step.Items[0], step.Place);
        var heading = recipe.Heading;
        float width = heading.Number(1), height = heading.Number(2);
        // The calls work on the drawing from last to first: its middle goes to the origin, then it
        // is scaled, turned and moved. A drawing 40 wide with size=20 is halved. Both canvases
        // need this, as the recipe may hold light.
        foreach (var canvas in new[] { body, light })
        {
            canvas.Save();
            canvas.Translate(step.Number(1), step.Number(2));
            canvas.RotateDegrees(step.Number("turn", 0));
            canvas.Scale(step.Number("size", width) / width);
            canvas.Translate(-width / 2, -height / 2);
        }
        Tinted(step.Text("tint", ""), () => Draw(recipe, heading));
        body.Restore();
        light.Restore();
    }

    /// <summary>What is drawn inside is multiplied by a colour: icons are white and take any.</summary>
    void Tinted(string tint, Action draw)
    {
        if (tint == "")
        {
            draw();
            return;
        }
        using var filter = SKColorFilter.CreateBlendMode(SKColor.Parse(tint), SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = filter };
        // The layer starts empty and gets its colour on Restore. Within a tint, "inside" and
        // "erase" therefore see only what was drawn in the same layer.
        body.SaveLayer(paint);
        light.SaveLayer(paint);
        draw();
        body.Restore();
        light.Restore();
    }

    /// <summary>A picture of any other painter, its middle at a point: "picture Human_Fighter 80 80 size=120", size being the longer side.</summary>
    void Place(Step step)
    {
        var recipe = book.Find(step.Items[0], step.Place);
        var turn = step.Number("turn", 0);
        // The step itself serves as the wishes, so the other painter reads options such as size
        // from it. This has to happen before Draw checks that all were read.
        var picture = Painters.Paint(new(recipe.Name, recipe, "", step), book, density);
        using var pin = new PinnedImage(picture);
        body.Save();
        body.Translate(step.Number(1), step.Number(2));
        body.RotateDegrees(turn);
        // The picture was painted at full density, so this cancels the canvas scale and one of its
        // pixels lands on one of ours, unless a "use" scales it again.
        body.Scale(1 / density);
        body.DrawImage(pin.Image, -picture.Width / 2f, -picture.Height / 2f, new SKSamplingOptions(SKFilterMode.Linear));
        body.Restore();
    }
}

/// <summary>A picture lent to the drawing library.</summary>
sealed class PinnedImage(Picture picture) : IDisposable
{
    /// <summary>
    /// The pixels are copied, so later changes to the picture do not reach the image. The format
    /// matches the surfaces in Paint.
    /// </summary>
    public SKImage Image { get; } = SKImage.FromPixelCopy(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul),
        picture.Pixels);
    public void Dispose() => Image.Dispose();
}
