using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Opens and closes a panel by one number, from 0 for closed to 1 for open. Turning about half-way takes half the time.</summary>
public abstract class Resizer(float duration) : Component
{
    /// <summary>The button that opens the panel; dead while the panel moves.</summary>
    public Button menuButton;

    public float value { get; private set; }

    /// <summary>Whether the panel is open, or on its way there.</summary>
    public bool isMax { get; private set; }

    protected UiRect rect => Object.Rect;

    protected abstract void Resize(float openness);

    protected override void Start() => _OnUpdate(value);

    public bool IsInShown() => isMax || value > 0;
    public void Switch() => MoveTo(!isMax);
    public void Max() => MoveTo(true);
    public void Min() => MoveTo(false);

    void MoveTo(bool open)
    {
        if (isMax == open) return;
        isMax = open;
        KzAudioPlayer.PlayOneShot(KzAudio.UIMenuSwitch);
        Tween.Kill(this);
        AllowButton(false);
        var end = open ? 1 : 0;
        Tween.Number(value, end, duration * MathF.Abs(end - value), _OnUpdate).OnRealTime().Tag(this).OnDone(() => AllowButton(true));
    }

    void AllowButton(bool isAllowed)
    {
        if (menuButton != null) menuButton.Interactable = isAllowed;
    }

    void _OnUpdate(float openness) => Resize(value = openness);

    /// <summary>Whether a touch begins in this frame on nothing that belongs to the panel.</summary>
    protected bool IsTouchedBeside(Predicate<SceneObject> alsoBelongs = null)
    {
        for (var i = 0; i < Input.Touches.Count; i++)
            if (Input.Touches[i].Phase == TouchPhase.Began) return !BelongsToPanel(Input.Touches[i].Position, alsoBelongs);
        return false;
    }

    bool BelongsToPanel(Vector2 point, Predicate<SceneObject> alsoBelongs) =>
        Pointer.HitsAt(point).Exists(hit => hit.IsOrIsBelow(Object) || alsoBelongs?.Invoke(hit) == true);
}

/// <summary>Slides in from the left edge, and closes when the player touches something else.</summary>
public class MenuResizer() : Resizer(0.3f)
{
    protected override void Resize(float openness) => rect.AnchoredPosition = rect.AnchoredPosition with { X = rect.Width * (openness - 1) };

    protected override void Frame()
    {
        if (value > 0.9999f && IsTouchedBeside(static hit => hit.Tag.Contains("InputBlock"))) Min();
    }
}

/// <summary>Opens a panel that first widens, then rises.</summary>
public class MenuResizerOld() : Resizer(0.5f)
{
    const float widening = 0.4f;

    public float moveY = 865, sizeXMin = 400, sizeXMax = 600;

    protected override void Resize(float openness)
    {
        rect.OffsetMax = rect.OffsetMax with { X = Maths.Lerp(sizeXMin, sizeXMax, MathF.Min(1, openness / widening)) };
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = moveY * MathF.Max(0, openness - widening) / (1 - widening) };
    }

    protected override void Frame()
    {
        if (isMax && IsTouchedBeside()) Min();
    }
}

/// <summary>Opens a panel that widens to the left while its indicator turns about.</summary>
public class KzMainMenuResizer() : Resizer(0.15f)
{
    public SceneObject indicator;
    public float minX = 525, maxX = 700;

    protected override void Resize(float openness)
    {
        rect.OffsetMin = rect.OffsetMin with { X = rect.OffsetMax.X - Maths.Lerp(minX, maxX, openness) };
        indicator.LocalAngle = 180 * openness;
    }
}
