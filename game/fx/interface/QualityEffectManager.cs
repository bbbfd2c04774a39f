using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The glow on a cell that shows something of quality, and a second one from five stars on. Cells only ask; the glows
/// come a few a frame, so that a long list opens at once.
/// </summary>
[Order(-200)]
public class QualityEffectManager : Component
{
    const int qualityCount = 10, leastStarsForGlow = 5, mostReusedInAFrame = 4;

    /// <summary>The glows of one kind: a template for each quality but 0, and the copies that rest.</summary>
    sealed class GlowStock(string templateName)
    {
        public readonly Template[] templates = new Template[qualityCount];
        public readonly Queue<SceneObject>[] resting = [.. Enumerable.Range(0, qualityCount).Select(_ => new Queue<SceneObject>())];

        public bool Has(int quality) => quality is >= 0 and < qualityCount && templates[quality] != null;

        public void Load()
        {
            for (var quality = 1; quality < qualityCount; quality++)
                templates[quality] ??= TavoResourceManager.instance.LoadAsset<Template>("GUI/Effect", templateName + quality);
        }
    }

    /// <summary>What one cell wants, and what it has got so far.</summary>
    sealed class QualityEffectCreateTask(UiRect parent)
    {
        public readonly UiRect parent = parent;
        public int quality, star;
        public SceneObject effectQuality, effectStarUp;
    }

    static QualityEffectManager _instance;

    readonly GlowStock qualityGlows = new("QualityEffect"), starUpGlows = new("StarUp1Effect");
    readonly List<QualityEffectCreateTask> tasks = [];

    /// <summary>The task at which the last frame's work ended.</summary>
    int tasksCursor;
    int reusedInThisFrame;

    /// <param name="pool">An object that carries a manager, or null for a new one.</param>
    public static void Init(SceneObject pool = null)
    {
        if (_instance != null) return;
        _instance = (pool != null ? pool : new SceneObject("QualityEffectManager")).GetOrAdd<QualityEffectManager>();
        Scene.Keep(_instance.Object);
    }

    public static void ResObjectLoad()
    {
        Init();
        _instance.qualityGlows.Load();
        _instance.starUpGlows.Load();
    }

    /// <summary>Gives a cell the glow for what it shows. Called whenever the cell shows something else.</summary>
    public static void Get(UiRect parent, int quality, int star)
    {
        if (_instance != null) _instance.Ask(parent, quality, star);
    }

    public static void Free(UiRect parent) => Get(parent, 0, 0);

    void Ask(UiRect cell, int quality, int star)
    {
        var task = tasks.Find(t => ReferenceEquals(t.parent, cell));
        var wantsGlow = qualityGlows.Has(quality) || HasStarUpGlow(quality, star);
        if (task == null)
        {
            if (wantsGlow) tasks.Add(new QualityEffectCreateTask(cell) { quality = quality, star = star });
            return;
        }
        if (!wantsGlow)
        {
            Drop(tasks.IndexOf(task));
            return;
        }
        var isOtherQuality = quality != task.quality;
        if (isOtherQuality) PutBack(ref task.effectQuality, qualityGlows, task.quality);
        if (isOtherQuality || !HasStarUpGlow(quality, star)) PutBack(ref task.effectStarUp, starUpGlows, task.quality);
        task.quality = quality;
        task.star = star;
    }

    bool HasStarUpGlow(int quality, int star) => star >= leastStarsForGlow && starUpGlows.Has(quality);

    protected override void Frame()
    {
        reusedInThisFrame = 0;
        while (tasksCursor < tasks.Count)
        {
            var task = tasks[tasksCursor];
            if (task.parent.Object == null) Drop(tasksCursor);
            else if (Serve(task)) tasksCursor++;
            else return;
        }
        tasksCursor = 0;
    }

    /// <summary>Makes what one cell still lacks. False when enough was done for this frame.</summary>
    bool Serve(QualityEffectCreateTask task)
    {
        var scale = task.parent.Width > 0 ? task.parent.Width / 100 * 0.8f : 1;
        if (task.effectQuality == null && qualityGlows.Has(task.quality) && !Attach(out task.effectQuality, qualityGlows, task, scale)) return false;
        // A cell may get its size only after its glow.
        if (task.effectQuality != null && task.effectQuality.LocalScale.X != scale) task.effectQuality.LocalScale = new Vector2(scale);
        if (task.effectStarUp == null && HasStarUpGlow(task.quality, task.star)) return Attach(out task.effectStarUp, starUpGlows, task, 1);
        return true;
    }

    bool Attach(out SceneObject glow, GlowStock stock, QualityEffectCreateTask task, float scale)
    {
        var isReused = stock.resting[task.quality].TryDequeue(out glow);
        if (!isReused) glow = stock.templates[task.quality].Copy(Object);
        glow.SetParent(task.parent.Object, keepPlace: false);
        UiRect.Of(glow).Stretch();
        glow.LocalScale = new Vector2(scale);
        glow.IsOn = true;
        return isReused && ++reusedInThisFrame < mostReusedInAFrame;
    }

    void Drop(int index)
    {
        var task = tasks[index];
        PutBack(ref task.effectQuality, qualityGlows, task.quality);
        PutBack(ref task.effectStarUp, starUpGlows, task.quality);
        tasks.RemoveAt(index);
        if (index < tasksCursor) tasksCursor--;
    }

    // Puts a glow back into its stock, unless it was destroyed with its cell.
    void PutBack(ref SceneObject glow, GlowStock stock, int quality)
    {
        if (glow != null)
        {
            glow.IsOn = false;
            glow.SetParent(Object, keepPlace: false);
            stock.resting[quality].Enqueue(glow);
        }
        glow = null;
    }
}
