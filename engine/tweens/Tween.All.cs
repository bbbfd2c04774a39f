namespace Lampwarden.Engine;

// All that run, and what can be done to many at once.
public abstract partial class Tween
{
    static readonly List<Tween> running = [];
    static long lastWait = -2;    // long before the first frame

    void Enlist()
    {
        if (isListed || IsMember) return;
        isListed = true;
        running.Add(this);
    }

    internal static void StepAll()
    {
        var count = running.Count;    // what callbacks start now begins in the next frame
        for (var i = 0; i < count; i++)
        {
            var tween = running[i];
            if (tween.HasEnded || tween.IsMember || tween.IsPaused || !tween.isReal && Clock.Scale == 0) continue;
            if (tween.HasLostOwner) tween.HasEnded = true;
            else tween.Advance(tween.bornIn == Clock.Tick ? 0 : tween.isReal ? Clock.RealDelta : Clock.Delta);
        }
        running.RemoveAll(static tween =>
        {
            if (!tween.HasEnded && !tween.IsMember) return false;
            tween.isListed = false;
            return true;
        });
    }

    /// <summary>
    /// Called after a frame that has kept the player waiting, as a page does that unpacks its pictures. What began in it begins only now,
    /// or the page's slide would be over before it is seen.
    /// </summary>
    internal static void BeginAfterWait()
    {
        // On a slow machine every frame is a long one, and nothing would ever begin.
        var isSlow = lastWait == Clock.Tick - 1;
        lastWait = Clock.Tick;
        if (isSlow) return;
        foreach (var tween in running)
            if (tween.bornIn == Clock.Tick) tween.bornIn++;
    }

    internal virtual bool HasLostOwner => IsGone(tag) || IsGone(Target);
    static bool IsGone(object? owner) => owner is Mortal { IsDestroyed: true };

    /// <summary>Kills all that have this tag or change this object. Delayed calls with the tag never come.</summary>
    public static void Kill(object tagOrTarget)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].IsOf(tagOrTarget)) running[i].Kill();
    }

    public static void Complete(object tagOrTarget)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].IsOf(tagOrTarget)) running[i].Complete();
    }

    /// <summary>How many of them live.</summary>
    public static int Count(object tagOrTarget)
    {
        var count = 0;
        foreach (var tween in running)
            if (!tween.HasEnded && tween.IsOf(tagOrTarget)) count++;
        return count;
    }

    /// <summary>
    /// Kills all but those that belong to kept objects or to one of these scenes: the loading overlay must finish
    /// while a battle is cleared away.
    /// </summary>
    public static void KillAll(params string[] sparedScenes)
    {
        foreach (var tween in running.ToArray())
            if (!IsSpared(tween.tag, sparedScenes) && !IsSpared(tween.Target, sparedScenes)) tween.Kill();
    }

    static bool IsSpared(object? owner, string[] sparedScenes)
    {
        var scene = owner switch { SceneObject thing => thing.Scene, Component component => component.Object.Scene, _ => null };
        return scene != null && (scene == Scene.Kept || sparedScenes.Contains(scene.Name));
    }

    internal virtual bool IsOf(object owner) => ReferenceEquals(tag, owner) || ReferenceEquals(Target, owner);
}
