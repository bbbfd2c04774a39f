using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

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
    static GL gl = null!;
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

    /// <summary>Called once the window is open.</summary>
    /// <param name="find">Returns the address of a function in the driver.</param>
    public static void Open(Func<string, nint> find)
    {
        gl = GL.GetApi(find);
        IsOpen = true;
        var renderer = gl.GetStringS(StringName.Renderer);
        IsSoftware = renderer.Contains("llvmpipe") || renderer.Contains("softpipe") || renderer.Contains("SwiftShader");
        var order = new ushort[Batch.MostQuads * 6];
        for (int quad = 0, i = 0; quad < Batch.MostQuads; quad++)
            foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) order[i++] = (ushort)(quad * 4 + corner);
        for (var i = 0; i < BufferCount; i++) buffers[i] = MakeBuffer(order);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    /// <summary>Called before the window goes.</summary>
    public static void Close() => IsOpen = false;

    static (uint, uint) MakeBuffer(ushort[] order)
    {
        var size = (uint)sizeof(Batch.Corner);
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        var buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, Batch.MostQuads * 4 * size, null, BufferUsageARB.DynamicDraw);
        Attribute(0, 3, VertexAttribPointerType.Float, nameof(Batch.Corner.Position));
        Attribute(1, 2, VertexAttribPointerType.Float, nameof(Batch.Corner.Uv));
        Attribute(2, 2, VertexAttribPointerType.Float, nameof(Batch.Corner.SecondUv));
        Attribute(3, 4, VertexAttribPointerType.UnsignedByte, nameof(Batch.Corner.Color));
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, order, BufferUsageARB.StaticDraw);
        gl.BindVertexArray(0);
        return (array, buffer);

        void Attribute(uint index, int count, VertexAttribPointerType type, string field)
        {
            var isNormalized = type == VertexAttribPointerType.UnsignedByte;
            gl.VertexAttribPointer(index, count, type, isNormalized, size, (void*)Marshal.OffsetOf<Batch.Corner>(field));
            gl.EnableVertexAttribArray(index);
        }
    }

    // ---- drawing ----

    public static void Draw(ReadOnlySpan<Batch.Corner> corners, ReadOnlySpan<Batch.Run> runs, ReadOnlySpan<Texture> textures, Matrix4x4 view)
    {
        if (!IsOpen) return;
        if (isFlipped) view *= Matrix4x4.CreateScale(1, -1, 1);
        var (array, buffer) = buffers[turn++ % BufferCount];
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, corners);
        gl.BindVertexArray(array);
        Material? material = null;
        Area? clip = null;
        Use(null, view);
        for (var i = 0; i < runs.Length; i++)
        {
            ref readonly var run = ref runs[i];
            if (!ReferenceEquals(run.Material, material)) Use(material = run.Material, view);
            if (run.Clip != clip) SetClip(clip = run.Clip, view);
            var endOfTextures = i + 1 < runs.Length ? runs[i + 1].FirstTexture : textures.Length;
            for (var t = run.FirstTexture; t < endOfTextures; t++) Bind(t - run.FirstTexture, textures[t]);
            var end = i + 1 < runs.Length ? runs[i + 1].FirstQuad : corners.Length / 4;
            var first = (void*)(run.FirstQuad * 6 * sizeof(ushort));
            gl.DrawElements(PrimitiveType.Triangles, (uint)(end - run.FirstQuad) * 6, DrawElementsType.UnsignedShort, first);
        }
        if (clip != null) gl.Disable(EnableCap.ScissorTest);
        gl.BindVertexArray(0);
    }

    static void Bind(int slot, Texture texture)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + slot);    // first: one that has to be loaded takes the active slot
        gl.BindTexture(TextureTarget.Texture2D, IdForDrawing(texture));
    }

    static void Use(Material? material, in Matrix4x4 view)
    {
        var name = material?.Shader ?? "";
        var keywords = material?.Keywords ?? "";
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
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target == null ? 0 : FrameOf(target));
        gl.Viewport(port.X, port.Y, (uint)port.Width, (uint)port.Height);
    }

    public static void Clear(Color color)
    {
        if (!IsOpen) return;
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(port.X, port.Y, (uint)port.Width, (uint)port.Height);
        Fill(color);
        gl.Disable(EnableCap.ScissorTest);
    }

    /// <summary>Clears the whole window to black, even beside the picture.</summary>
    public static void ClearWindow()
    {
        if (!IsOpen) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Fill(Color.Black);
    }

    static void Fill(Color color)
    {
        gl.ClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    static uint FrameOf(RenderTexture target)
    {
        if (target.FrameId != 0) return target.FrameId;
        target.FrameId = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.FrameId);
        gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, IdOf(target), 0);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            Log.Error($"This machine cannot draw into {target}.");
        return target.FrameId;
    }

    static void SetClip(Area? clip, in Matrix4x4 view)
    {
        if (clip is not { } area)
        {
            gl.Disable(EnableCap.ScissorTest);
            return;
        }
        Vector2 a = OnPort(area.Min, view), b = OnPort(area.Max, view);
        Vector2 min = Vector2.Min(a, b), max = Vector2.Max(a, b);
        int left = (int)MathF.Round(min.X), bottom = (int)MathF.Round(min.Y);
        int width = Math.Max(0, (int)MathF.Round(max.X) - left), height = Math.Max(0, (int)MathF.Round(max.Y) - bottom);
        gl.Enable(EnableCap.ScissorTest);
        gl.Scissor(port.X + left, port.Y + bottom, (uint)width, (uint)height);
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

    /// <summary>Loads all that was missing from the picture just drawn. True when it has to be drawn once more.</summary>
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

    /// <summary>How far to lean towards the next larger copy. Left to itself the card mixes in one that is too small, and ships blur.</summary>
    const float Sharper = -0.7f;

    static bool WantsHalf(Texture texture) => texture.HasSmallCopies && Math.Min(texture.Width, texture.Height) >= 256 && Quality.IsLow;

    static void Load(Texture texture, (byte[]? Pixels, int Levels) unpacked)
    {
        var (pixels, levels) = unpacked;
        var start = 0;
        var (width, height) = (texture.Width, texture.Height);
        texture.IsHalved = WantsHalf(texture);
        if (texture.IsHalved)
        {
            start = width * height * 4;
            width = width / 2;
            height = height / 2;
            levels = levels - 1;
        }
        texture.Id = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture.Id);
        // Before the pixels: some drivers that learn this later copy the whole texture when it is first drawn, and a battle stumbles.
        Set(TextureParameterName.TextureMinFilter, levels > 1 ? GLEnum.LinearMipmapLinear : GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, texture.Repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        if (levels > 1) gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, Sharper);
        fixed (byte* data = pixels)
            for (var level = 0; level < levels; level++)
            {
                gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0,
                    PixelFormat.Rgba, PixelType.UnsignedByte, data + start);
                start += width * height * 4;
                (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
            }

        static void Set(TextureParameterName name, GLEnum value) => gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    public static void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException($"{width} x {height} pixels need more than {pixels.Length} bytes.");
        if (!IsOpen) return;
        gl.BindTexture(TextureTarget.Texture2D, IdOf(texture));
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    public static void Free(Texture texture)
    {
        if (!IsOpen || texture.Id == 0) return;
        if (texture is RenderTexture { FrameId: not 0 } target)
        {
            gl.DeleteFramebuffer(target.FrameId);
            target.FrameId = 0;
        }
        gl.DeleteTexture(texture.Id);
        texture.Id = 0;
    }

    /// <summary>What the window shows, its lowest row first.</summary>
    internal static void Read(int width, int height, Span<byte> pixels) =>
        gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);

    // ---- shaders ----

    sealed class Program
    {
        readonly uint id;
        readonly int view, time;
        readonly List<(string Name, int Place, string Type)> values = [];
        readonly List<(string Name, int Slot)> textures = [];

        public Program(ShaderSource source, IEnumerable<string> keywords)
        {
            id = gl.CreateProgram();
            var complaints = Compile(ShaderType.VertexShader, CornerShader) + Compile(ShaderType.FragmentShader, source.With(keywords));
            gl.LinkProgram(id);
            if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
                Log.Error($"The shader \"{source.Name}\" does not compile on this machine. {complaints}");
            gl.UseProgram(id);
            view = gl.GetUniformLocation(id, "view");
            time = gl.GetUniformLocation(id, "_Time");
            foreach (var (name, property) in source.Properties)
            {
                var place = gl.GetUniformLocation(id, name);
                if (property.Type != "sampler2D")
                {
                    values.Add((name, place, property.Type));
                    continue;
                }
                gl.Uniform1(place, textures.Count);    // its slot; the main texture comes first
                textures.Add((name, textures.Count));
            }
        }

        /// <returns>What the driver does not like.</returns>
        string Compile(ShaderType kind, string code)
        {
            var shader = gl.CreateShader(kind);
            gl.ShaderSource(shader, code);
            gl.CompileShader(shader);
            gl.AttachShader(id, shader);
            return gl.GetShaderInfoLog(shader);
        }

        public void Use(Material? material, in Matrix4x4 view)
        {
            gl.UseProgram(id);
            fixed (Matrix4x4* seen = &view) gl.UniformMatrix4(this.view, 1, false, (float*)seen);
            gl.Uniform1(time, Clock.RealNow);
            if (material == null) return;
            foreach (var (name, place, type) in values)
            {
                var value = material.Vector(name);
                switch (type)
                {
                    case "float": gl.Uniform1(place, value.X); break;
                    case "vec2": gl.Uniform2(place, value.X, value.Y); break;
                    case "vec3": gl.Uniform3(place, value.X, value.Y, value.Z); break;
                    default: gl.Uniform4(place, value); break;
                }
            }
            foreach (var (name, slot) in textures)
                if (slot != 0) Bind(slot, material.Texture(name) ?? Texture.White);
        }
    }
}
