using System.Numerics;

namespace Lampwarden.Engine;

/// <summary>What a track of a clip moves: added to the resting place, or a factor on the resting size and alpha.</summary>
public enum AnimatedValue { X, Y, Angle, Scale, ScaleX, ScaleY, Alpha }

/// <summary>One value of one object over the time of a clip.</summary>
[Authored]
public sealed class Track
{
    /// <summary>The path from the animator's object to the one that moves; empty when that is the animator's own.</summary>
    public string Path = "";
    public AnimatedValue Value;
    public Curve Curve = new((0, 0));
}

/// <summary>A small animation, as long as its longest track.</summary>
[Authored]
public sealed class Clip
{
    public string Name = "";
    public Track[] Tracks = [];

    internal float Length
    {
        get
        {
            var length = 0f;
            foreach (var track in Tracks) length = MathF.Max(length, track.Curve.EndTime);
            return length;
        }
    }
}

/// <summary>
/// Plays authored clips: doors that open, barrels that recoil, dishes that turn. A trigger plays the clip of its name
/// once, a switch plays it round and round while it is on. Several at once add up, and all runs on game time.
/// </summary>
public sealed class Animator : Component
{
    sealed class Playing(Clip clip)
    {
        public readonly Clip Clip = clip;
        public readonly float Length = clip.Length;
        public readonly float[] Applied = [.. clip.Tracks.Select(t => Neutral(t.Value))];
        public bool Loops;
        public float Time;
    }

    // A clip that has ended rests until it is played again, so that a recoil at every shot leaves no garbage.
    readonly List<Playing> playing = [], resting = [];

    public Clip[] Clips { get; set; } = [];
    public float Speed { get; set; } = 1;

    /// <summary>A clip that plays without end whenever the object lives.</summary>
    public string PlaysAtStart { get; set; } = "";

    /// <summary>Plays the clip of that name once, from its beginning. Without such a clip nothing happens.</summary>
    public void SetTrigger(string name) => Begin(name, loops: false);

    /// <summary>Plays the clip of that name without end, or lets its present round be the last.</summary>
    public void SetBool(string name, bool isOn)
    {
        if (Named(playing, name) is not { Loops: true } already)
        {
            if (isOn) Begin(name, loops: true);
        }
        else if (!isOn)
        {
            already.Loops = false;
            already.Time %= already.Length;
        }
    }

    public bool IsPlaying(string name) => Named(playing, name) != null;

    static Playing? Named(List<Playing> all, string name)
    {
        foreach (var each in all)
            if (each.Clip.Name == name) return each;
        return null;
    }

    Clip? ClipNamed(string name)
    {
        foreach (var clip in Clips)
            if (clip.Name == name) return clip;
        return null;
    }

    void Begin(string name, bool loops)
    {
        if (ClipNamed(name) is not { Length: > 0 } clip) return;
        if (Named(playing, name) is { } already) End(already);
        var next = Named(resting, name);
        if (next != null) resting.Remove(next);
        if (next?.Clip != clip) next = new Playing(clip);
        next.Loops = loops;
        next.Time = 0;
        playing.Add(next);
    }

    void End(Playing each)
    {
        for (var i = 0; i < each.Applied.Length; i++) Apply(each, i, Neutral(each.Clip.Tracks[i].Value));
        playing.Remove(each);
        resting.Add(each);
    }

    protected override void Enabled() => SetBool(PlaysAtStart, true);

    // A pooled object comes back at rest.
    protected override void Disabled()
    {
        while (playing.Count > 0) End(playing[0]);
    }

    protected override void Frame()
    {
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var each = playing[i];
            each.Time += Clock.Delta * Speed;
            if (each.Time >= each.Length && !each.Loops) End(each);
            else
                for (var t = 0; t < each.Applied.Length; t++)
                    Apply(each, t, each.Clip.Tracks[t].Curve.At(each.Time % each.Length));
        }
    }

    static bool IsFactor(AnimatedValue value) => value >= AnimatedValue.Scale;
    static float Neutral(AnimatedValue value) => IsFactor(value) ? 1 : 0;

    // Only the difference to the last frame is applied, so the game may move the same object meanwhile.
    void Apply(Playing each, int index, float value)
    {
        var track = each.Clip.Tracks[index];
        if (Object.Find(track.Path) is not { } thing) return;
        if (IsFactor(track.Value)) value = MathF.Max(value, 1e-4f);    // a factor of 0 could not be undone
        var last = each.Applied[index];
        each.Applied[index] = value;
        switch (track.Value)
        {
            case AnimatedValue.X: thing.LocalPosition += new Vector3(value - last, 0, 0); break;
            case AnimatedValue.Y: thing.LocalPosition += new Vector3(0, value - last, 0); break;
            case AnimatedValue.Angle: thing.LocalAngle += value - last; break;
            case AnimatedValue.Scale: thing.LocalScale *= value / last; break;
            case AnimatedValue.ScaleX: thing.LocalScale *= new Vector2(value / last, 1); break;
            case AnimatedValue.ScaleY: thing.LocalScale *= new Vector2(1, value / last); break;
            case AnimatedValue.Alpha:
                if (thing.Get<Renderer>() is { } renderer) renderer.Color = renderer.Color.WithAlpha(renderer.Color.A * value / last);
                break;
        }
    }
}
