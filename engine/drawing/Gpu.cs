using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Raylib_cs;

namespace Lampwarden.Engine;

/// <summary>
/// The graphics card, as far as the game needs it: textures, corner buffers, shaders. While no window is open, nothing
/// here touches the native library, and drawing is only counted.
/// </summary>
internal static unsafe class Gpu
{
    const int BufferCount = 6;    // taken in turn, so that the card can still read the last ones
    const int SmallPicture = 64 * 64;    // pixels that are unpacked in no time

    static readonly (uint Array, uint Buffer)[] buffers = new (uint, uint)[BufferCount];
    static readonly Dictionary<(string, string), Program> programs = [];
    static int turn;

    public static bool IsOpen { get; private set; }

    /// <summary>There is no graphics card; the processor draws.</summary>
    public static bool IsSoftware { get; set; }

    const string CornerShader = """
        #version 330
        layout(location = 0) in vec3 cornerPosition;
        layout(location = 1) in vec2 cornerUv;
        layout(location = 2) in vec2 cornerUv2;
        layout(location = 3) in vec4 cornerColor;
        uniform mat4 view;
        out vec2 uv;
        out vec2 uv2;
        out vec4 color;
        out vec2 place;
        void main()
        {
            place = cornerPosition.xy;
            uv = cornerUv;
            uv2 = cornerUv2;
            color = cornerColor;
            gl_Position = view * vec4(cornerPosition, 1.0);
        }
        """;

    /// <summary>Called when the window stands.</summary>
    /// <param name="renderer">What the driver calls the one who draws.</param>
    public static void Open(string renderer)
    {
        IsOpen = true;
        IsSoftware = renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");
        var order = new ushort[Batch.MostQuads * 6];
        for (int quad = 0, i = 0; quad < Batch.MostQuads; quad++)
            foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) order[i++] = (ushort)(quad * 4 + corner);
        for (var i = 0; i < BufferCount; i++) buffers[i] = MakeBuffer(order);
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>Called before the window goes.</summary>
    public static void Close() => IsOpen = false;

    static (uint, uint) MakeBuffer(ushort[] order)
    {
        var size = sizeof(Batch.Corner);
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        var buffer = Rlgl.LoadVertexBuffer(null, Batch.MostQuads * 4 * size, true);
        Attribute(0, 3, Rlgl.FLOAT, nameof(Batch.Corner.Position));
        Attribute(1, 2, Rlgl.FLOAT, nameof(Batch.Corner.Uv));
        Attribute(2, 2, Rlgl.FLOAT, nameof(Batch.Corner.SecondUv));
        Attribute(3, 4, Rlgl.UNSIGNED_BYTE, nameof(Batch.Corner.Color));
        fixed (ushort* data = order) Rlgl.LoadVertexBufferElement(data, order.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return (array, buffer);

        void Attribute(uint index, int count, int type, string field)
        {
            Rlgl.SetVertexAttribute(index, count, type, type == Rlgl.UNSIGNED_BYTE, size, (int)Marshal.OffsetOf<Batch.Corner>(field));
            Rlgl.EnableVertexAttribute(index);
        }
    }

    // ---- drawing ----

    public static void Draw(ReadOnlySpan<Batch.Corner> corners, ReadOnlySpan<Batch.Run> runs, ReadOnlySpan<Texture> textures, Matrix4x4 view)
    {
        if (!IsOpen) return;
        if (isFlipped) view *= Matrix4x4.CreateScale(1, -1, 1);
        var (array, buffer) = buffers[turn++ % BufferCount];
        fixed (Batch.Corner* data = corners) Rlgl.UpdateVertexBuffer(buffer, data, corners.Length * sizeof(Batch.Corner), 0);
        Rlgl.EnableVertexArray(array);
        Material? material = null;
        Area? clip = null;
        Use(null, view);
        for (var i = 0; i < runs.Length; i++)
        {
            ref readonly var run = ref runs[i];
            if (!ReferenceEquals(run.Material, material)) Use(material = run.Material, view);
            if (run.Clip != clip) SetClip(clip = run.Clip, view);
            var endOfTextures = i + 1 < runs.Length ? runs[i + 1].FirstTexture : textures.Length;
            for (var t = run.FirstTexture; t < endOfTextures; t++)
            {
                Rlgl.ActiveTextureSlot(t - run.FirstTexture);    // first: one that has to be loaded takes the active slot
                Rlgl.EnableTexture(IdForDrawing(textures[t]));
            }
            var end = i + 1 < runs.Length ? runs[i + 1].FirstQuad : corners.Length / 4;
            Rlgl.DrawVertexArrayElements(run.FirstQuad * 6, (end - run.FirstQuad) * 6, null);
        }
        if (clip != null) Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    static void Use(Material? material, in Matrix4x4 view)
    {
        var (name, keywords) = (material?.Shader ?? "", material?.Keywords ?? "");
        if (!programs.TryGetValue((name, keywords), out var program))
            programs[(name, keywords)] = program = new Program(ShaderSource.Of(name),
                [.. keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries), .. IsSoftware ? ["SOFTWARE"] : Array.Empty<string>()]);
        program.Use(material, view);
    }

    // ---- where it is drawn to ----

    static (int X, int Y, int Width, int Height) port;    // from the lower left of the target, in its pixels
    static bool isFlipped;                                 // in a texture, the first row is the top

    public static void Aim(RenderTexture? target, (int X, int Y, int Width, int Height) place)
    {
        port = place;
        isFlipped = target != null;
        if (!IsOpen) return;
        if (target == null) Rlgl.DisableFramebuffer();
        else Rlgl.EnableFramebuffer(FrameOf(target));
        Rlgl.Viewport(port.X, port.Y, port.Width, port.Height);
    }

    public static void Clear(Color color)
    {
        if (!IsOpen) return;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(port.X, port.Y, port.Width, port.Height);
        Fill(color);
        Rlgl.DisableScissorTest();
    }

    /// <summary>Clears the whole window, also beside the picture, to black.</summary>
    public static void ClearWindow()
    {
        if (!IsOpen) return;
        Rlgl.DisableFramebuffer();
        Fill(Color.Black);
    }

    static void Fill(Color color)
    {
        var packed = Batch.Pack(color);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
    }

    static uint FrameOf(RenderTexture target)
    {
        if (target.FrameId != 0) return target.FrameId;
        target.FrameId = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(target.FrameId, IdOf(target), FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(target.FrameId)) Log.Error($"This machine cannot draw into {target}.");
        return target.FrameId;
    }

    static void SetClip(Area? clip, in Matrix4x4 view)
    {
        if (clip is not { } area)
        {
            Rlgl.DisableScissorTest();
            return;
        }
        Vector2 a = OnPort(area.Min, view), b = OnPort(area.Max, view);
        Vector2 min = Vector2.Min(a, b), max = Vector2.Max(a, b);
        int left = (int)MathF.Round(min.X), bottom = (int)MathF.Round(min.Y);
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(port.X + left, port.Y + bottom, Math.Max(0, (int)MathF.Round(max.X) - left), Math.Max(0, (int)MathF.Round(max.Y) - bottom));
    }

    static Vector2 OnPort(Vector2 point, in Matrix4x4 view)
    {
        var seen = Vector4.Transform(new Vector4(point, 0, 1), view);
        return (new Vector2(seen.X, seen.Y) / seen.W + Vector2.One) / 2 * new Vector2(port.Width, port.Height);
    }

    // ---- textures ----

    // Textures that the present picture lacks. Unpacked one by one while it is drawn, they would hold it up for a fifth of a second.
    static readonly List<Texture> missing = [];

    static uint IdOf(Texture texture)
    {
        if (texture.Id == 0) Load(texture, Unpack(texture));
        return texture.Id;
    }

    static uint IdForDrawing(Texture texture)
    {
        if (texture.IsHalved != WantsHalf(texture)) Free(texture);    // the player has chosen another quality
        if (texture.Id != 0 || texture.Paint == null || texture.Width * texture.Height <= SmallPicture) return IdOf(texture);
        missing.Add(texture);
        return 0;
    }

    /// <summary>Loads all that the picture which was just drawn has lacked. True when it has to be drawn once more.</summary>
    public static bool LoadMissing()
    {
        if (missing.Count == 0) return false;
        Preload(missing);
        missing.Clear();
        return true;
    }

    /// <summary>Puts textures on the card before they are first drawn. They are unpacked side by side.</summary>
    public static void Preload(IEnumerable<Texture> textures)
    {
        if (!IsOpen) return;
        var missing = textures.Where(t => t.Id == 0).Distinct().ToArray();
        foreach (var (texture, unpacked) in missing.AsParallel().Select(t => (t, Unpack(t)))) Load(texture, unpacked);
    }

    static (byte[]? Pixels, int Levels) Unpack(Texture texture)
    {
        if (texture.Paint == null) return (null, 1);
        var length = texture.Width * texture.Height;
        var (count, levels) = texture.HasSmallCopies ? SmallCopies.Count(texture.Width, texture.Height) : (length, 1);
        var pixels = GC.AllocateUninitializedArray<byte>(count * 4);
        texture.Paint(pixels.AsSpan(0, length * 4));
        if (levels > 1) SmallCopies.Append(pixels, texture.Width, texture.Height);
        return (pixels, levels);
    }

    /// <summary>Of the way to the next larger copy. Left to itself the card mixes in one that is too small, and ships blur.</summary>
    const int SharperPercent = -70;

    static bool WantsHalf(Texture texture) => texture.HasSmallCopies && Math.Min(texture.Width, texture.Height) >= 256 && Quality.IsLow;

    static void Load(Texture texture, (byte[]? Pixels, int Levels) unpacked)
    {
        var (pixels, levels) = unpacked;
        var (start, width, height) = (0, texture.Width, texture.Height);
        texture.IsHalved = WantsHalf(texture);
        if (texture.IsHalved)
        {
            start = width * height * 4;
            width = width / 2;
            height = height / 2;
            levels = levels - 1;
        }
        fixed (byte* data = pixels) texture.Id = Rlgl.LoadTexture(data + start, width, height, PixelFormat.UncompressedR8G8B8A8, levels);
        var filter = levels > 1 ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR;
        Rlgl.TextureParameters(texture.Id, Rlgl.TEXTURE_MIN_FILTER, filter);
        Rlgl.TextureParameters(texture.Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        if (levels > 1) Rlgl.TextureParameters(texture.Id, Rlgl.TEXTURE_MIPMAP_BIAS_RATIO, SharperPercent);
        var wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(texture.Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(texture.Id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    public static void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException($"{width} x {height} pixels need more than {pixels.Length} bytes.");
        if (!IsOpen) return;
        fixed (byte* data = pixels) Rlgl.UpdateTexture(IdOf(texture), x, y, width, height, PixelFormat.UncompressedR8G8B8A8, data);
    }

    public static void Free(Texture texture)
    {
        if (!IsOpen || texture.Id == 0) return;
        if (texture is RenderTexture { FrameId: not 0 } target)
        {
            Rlgl.UnloadFramebuffer(target.FrameId);
            target.FrameId = 0;
        }
        Rlgl.UnloadTexture(texture.Id);
        texture.Id = 0;
    }

    // ---- shaders ----

    sealed class Program
    {
        readonly uint id;
        readonly int view, time;
        readonly List<(string Name, int Place, ShaderUniformDataType Type)> values = [];
        readonly List<(string Name, int Slot)> textures = [];

        public Program(ShaderSource source, IEnumerable<string> keywords)
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);    // the driver tells what it does not like
            fixed (byte* corners = Bytes(CornerShader), pixels = Bytes(source.With(keywords))) id = Rlgl.LoadShaderCode((sbyte*)corners,
                (sbyte*)pixels);
            if (id == Rlgl.GetShaderIdDefault()) Log.Error($"The shader \"{source.Name}\" does not compile on this machine.");
            Raylib.SetTraceLogLevel(TraceLogLevel.Error);
            Rlgl.EnableShader(id);
            view = Place("view");
            time = Place("_Time");
            foreach (var (name, property) in source.Properties)
            {
                if (property.Type != "sampler2D")
                {
                    values.Add((name, Place(name), property.Type switch
                    {
                        "float" => ShaderUniformDataType.Float,
                        "vec2" => ShaderUniformDataType.Vec2,
                        "vec3" => ShaderUniformDataType.Vec3,
                        _ => ShaderUniformDataType.Vec4,
                    }));
                    continue;
                }
                var slot = textures.Count;    // the main texture comes first
                Rlgl.SetUniform(Place(name), &slot, (int)ShaderUniformDataType.Int, 1);
                textures.Add((name, slot));
            }
        }

        public void Use(Material? material, in Matrix4x4 view)
        {
            Rlgl.EnableShader(id);
            Rlgl.SetUniformMatrix(this.view, Matrix4x4.Transpose(view));
            var now = Clock.RealNow;
            Rlgl.SetUniform(time, &now, (int)ShaderUniformDataType.Float, 1);
            if (material == null) return;
            foreach (var (name, place, type) in values)
            {
                var value = material.Vector(name);
                Rlgl.SetUniform(place, &value, (int)type, 1);
            }
            foreach (var (name, slot) in textures)
            {
                if (slot == 0) continue;
                Rlgl.ActiveTextureSlot(slot);
                Rlgl.EnableTexture(IdForDrawing(material.Texture(name) ?? Texture.White));
            }
        }

        int Place(string name)
        {
            fixed (byte* text = Bytes(name)) return Rlgl.GetLocationUniform(id, (sbyte*)text);
        }

        static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text + "\0");
    }
}
