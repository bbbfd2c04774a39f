using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One floating text: it leaps up, stays, and shrinks away. A critical one is larger and quicker, and may pulse.</summary>
public class BattleTextPop : Component
{
    const float speed = 750, MOVE_TIME = 0.2f, FACE_TIME = 0.9f, SHOW_TIME = 1;
    const float speedCrit = 1500, MOVE_TIME_CRIT = 0.1f, FADE_TIME_CRIT = 1.15f, SHOW_TIME_CRIT = 1.25f;
    const float critScale = 1.25f, pulseTime = 0.4f, depth = -9.5f;

    /// <summary>How much of a line's height its letters fill.</summary>
    const float inkShare = 0.6f;

    /// <summary>The room between two texts: without it, 15 and 6 beside each other would read as 156.</summary>
    const float gap = 24;

    /// <summary>The alpha of a text that is flying, often through others that can then still be read.</summary>
    const float flyingAlpha = 0.3f;

    /// <summary>Above this height texts sink instead of rising, since there the display covers the field.</summary>
    const float highestRising = 1400;

    /// <summary>How many heights uncounted texts may stand at. All the loot of a boss is named at once.</summary>
    const int freeHeights = 12;

    public WorldText textMesh;

    /// <summary>What counted texts add to their font size.</summary>
    public int adjust;

    /// <summary>Words and gains are written smaller than damage, or a few of them would cover a lane's whole front.</summary>
    public float wordScale = 1;

    /// <summary>How much lighter than its slot's colour it is written: pure red is too dark on the night sky.</summary>
    public float whiteLerp;

    /// <summary>The slot whose colour it has and whose pool it goes back to.</summary>
    [NotAuthored] public int typeIndex;
    [NotAuthored] public PopTextGridUse gridUse = PopTextGridUse.invaild;
    [NotAuthored] public bool shown, crit, punch;

    Vector2 start, landing, halfSize;
    float timer, moveTime;

    /// <summary>The area that the text covers once it has landed.</summary>
    Area room => new(landing - halfSize, landing + halfSize);
    float fadeTime => crit ? FADE_TIME_CRIT : FACE_TIME;

    /// <summary>Shows a text in the colour of its slot.</summary>
    public void Show(Vector3 p, bool crit, string info, PopTextGridUse gridUse, float referenceSize = -1, int fontSize = 42, float charSize = 12)
    {
        Begin(p, crit, info, gridUse, referenceSize, fontSize + adjust, gridUse.isNumber ? charSize : charSize * wordScale);
        punch = crit;
    }

    public void Show(Vector3 p, bool crit, string info, Color color, PopTextGridUse gridUse, float referenceSize = -1, int fontSize = 42,
        float charSize = 12)
    {
        textMesh.Color = color;
        Begin(p, crit, info, gridUse, referenceSize, fontSize, charSize * wordScale);
        punch = false;
    }

    public void ShowPunch(Vector3 p, string info, Color color, PopTextGridUse gridUse, float referenceSize = -1, int fontSize = 42,
        float charSize = 12)
    {
        Show(p, true, info, color, gridUse, referenceSize, fontSize, charSize);
        punch = true;
    }

    public void MC_Free()
    {
        if (shown) BattleTextPopManager.Free(this);
    }

    void Begin(Vector3 p, bool isCritical, string info, PopTextGridUse use, float referenceSize, float fontSize, float charSize)
    {
        gridUse = use;
        crit = isCritical;
        timer = 0;
        shown = true;
        var rises = p.Y <= highestRising;
        start = new Vector2(p.X, rises ? p.Y + 30 : p.Y);
        Object.LocalPosition = new Vector3(start, depth);
        Object.LocalScale = new Vector2(crit ? critScale : 1);
        textMesh.Content = info;
        textMesh.Size = fontSize;
        textMesh.CharacterSize = charSize;
        textMesh.SetAlpha(flyingAlpha);
        halfSize = (textMesh.Bounds.Size * new Vector2(1, inkShare) + new Vector2(gap, 0)) / 2;

        FindRoom(new Vector2(Drift(referenceSize), rises ? 1 : -1));
    }

    /// <param name="reach">How far it flies, as a share of the usual way.</param>
    void Aim(Vector2 dir, float reach)
    {
        moveTime = reach * (crit ? MOVE_TIME_CRIT : MOVE_TIME);
        landing = start + dir * (crit ? speedCrit : speed) * moveTime;
    }

    // Finds a height at which the text covers no other, since two texts in one place are both lost. Where all heights are taken, the
    // texts at its own height make way.
    void FindRoom(Vector2 dir)
    {
        var heights = gridUse.isValid ? PopTextGrid.heights : freeHeights;
        for (var tried = 0; tried <= heights; tried++)
        {
            Aim(dir, 0.5f + 0.4f * ((gridUse.step + tried) % heights));
            if (Covered() == null) return;
        }
        while (BattleTextPopManager.IsLimited && Covered().Lives(out var older)) older.timer = older.fadeTime;
    }

    /// <summary>A text that stays where this one would land.</summary>
    BattleTextPop Covered()
    {
        var own = room;
        foreach (var other in BattleTextPopManager.Shown)
            if (other != this && other.timer < other.fadeTime && other.room.Overlaps(own)) return other;
        return null;
    }

    /// <summary>
    /// How far a text moves sideways, so that many spread over the width of their unit. The few of the limited mode stand in a column.
    /// </summary>
    float Drift(float referenceSize)
    {
        if (referenceSize < 0 || gridUse.isValid && BattleTextPopManager.IsLimited) return 0;
        var width = gridUse.isValid ? referenceSize : MathF.Min(referenceSize, 200);
        return Dice.Looks.Range(-1f, 1f) * width / (speed * MOVE_TIME);
    }

    protected override void Frame()
    {
        if (!shown || Common.pause) return;
        timer += Clock.Delta;
        var showTime = crit ? SHOW_TIME_CRIT : SHOW_TIME;
        if (timer > showTime)
        {
            BattleTextPopManager.Free(this);
            return;
        }
        if (timer - Clock.Delta < moveTime)
        {
            Object.LocalPosition = new Vector3(Vector2.Lerp(start, landing, MathF.Min(timer / moveTime, 1)), depth);
            if (timer >= moveTime) textMesh.SetAlpha(1);
        }

        var scale = crit ? critScale : 1;
        var sinceArrival = timer - moveTime;
        if (timer > fadeTime) scale *= 1 - (timer - fadeTime) / (showTime - fadeTime);
        else if (punch && sinceArrival is > 0 and < pulseTime) scale *= 1 + 0.25f * Pulse.At(sinceArrival, pulseTime / 4);
        if (scale != Object.LocalScale.X) Object.LocalScale = new Vector2(scale);
    }
}
