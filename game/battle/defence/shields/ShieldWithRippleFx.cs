using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The finer shield of a flagship: it unfolds, turns slowly, and ripples from the very point of every hit.</summary>
public class ShieldWithRippleFx : Shield
{
    public RippleBubble rippleShieldEffect;
    public ParticleSystem psEffect;
    public float rorateSpeed = 10;
    public float defaultHitRadiusMin = 175, defaultHitRadiusMax = 200;
    public int maxHitEffect = 30;

    // The template is 1 across, so its scale is twice the radius.
    protected override float ScaleOfRadius(Unit u) => 2;

    protected override void MakeLooks()
    {
        if (useInputColor)
        {
            rippleShieldEffect.mainColor = tint.WithAlpha(0.5f);
            rippleShieldEffect.textureColor = Color.Lerp(tint, Color.Black, 0.6f).WithAlpha(1);
            rippleShieldEffect.patternColor = Color.Lerp(tint, Color.White, 0.5f).WithAlpha(0.5f);
            rippleShieldEffect.hitColor = tint.WithAlpha(rippleShieldEffect.hitColor.A);
        }
        Effect.SetOrder(unit, rippleShieldEffect.Object, KzConst.sortLayerShieldOrder);
    }

    protected override void ShowBubble(bool animated) => rippleShieldEffect.Switch(true, animated);
    protected override void HideBubble() => rippleShieldEffect.Switch(false, animated: false);

    protected override void OnTakeDamageEffect(Vector2 point)
    {
        if (rippleShieldEffect.hitCount >= maxHitEffect) return;
        rippleShieldEffect.Hit(point, Dice.Looks.Range(defaultHitRadiusMin, defaultHitRadiusMax));
    }

    protected override void Frame()
    {
        base.Frame();
        if (!inRepiar) rippleShieldEffect.patternAngle += rorateSpeed * Clock.Delta;
    }

    public override void EditMode_Active(bool showAnim, bool forceCloseFirst)
    {
        if (forceCloseFirst) rippleShieldEffect.Switch(false, animated: false);
        rippleShieldEffect.Switch(true, showAnim);
        if (psEffect != null) psEffect.Play();
    }

    public override void EditMode_Deactive(bool showAnim)
    {
        rippleShieldEffect.Switch(false, showAnim);
        if (psEffect != null) psEffect.Stop();
    }
}

/// <summary>Draws a bubble of the diameter 1 and any number of ripples on it, all as plain sprites.</summary>
public class RippleBubble : Renderer
{
    const float unfoldTime = 0.4f, rippleTime = 0.6f;

    record struct Ripple(Vector2 Place, float Radius, float Age);

    public Sprite bubble;

    /// <summary>A sheet of pictures that are struck in the middle.</summary>
    public string rippleFrames = "";

    /// <summary>How wide the bubble and a full ripple are in their pictures, in units.</summary>
    public float bubbleWidth = 1, rippleWidth = 1;
    public Color mainColor = Color.White.WithAlpha(0.5f), textureColor = Color.Clear, patternColor = Color.Clear, hitColor = Color.White;
    public float patternAngle;

    readonly List<Ripple> ripples = [];
    Sprite[] sheet;
    bool isUp = true;
    float unfolded = 1;

    public int hitCount => ripples.Count;
    public override Area Bounds => new Area(new Vector2(-0.5f), new Vector2(0.5f)).Placed(Object.World);

    protected override void Created() => sheet = Resources.LoadSheet<Sprite>(rippleFrames);
    protected override void Disabled() => ripples.Clear();

    public void Switch(bool up, bool animated)
    {
        isUp = up;
        if (!animated) unfolded = up ? 1 : 0;
        if (!up) ripples.Clear();
    }

    /// <summary>Point and radius are in the world; the ripple stays on the bubble and moves along with it.</summary>
    public void Hit(Vector2 point, float radius)
    {
        var size = Math.Min(radius / Object.Scale.X, 0.25f);
        ripples.Add(new Ripple(Maths.MoveTowards(Vector2.Zero, Object.ToLocal(point), 0.5f - size / 2), size, 0));
    }

    protected override void Frame()
    {
        unfolded = Maths.MoveTowards(unfolded, isUp ? 1 : 0, Clock.RealDelta / unfoldTime);
        for (var i = ripples.Count - 1; i >= 0; i--)
        {
            ripples[i] = ripples[i] with { Age = ripples[i].Age + Clock.Delta };
            if (ripples[i].Age >= rippleTime) ripples.RemoveAt(i);
        }
    }

    protected override void Draw(Batch batch)
    {
        if (unfolded <= 0) return;
        var size = Matrix3x2.CreateScale(Maths.Lerp(0.6f, 1, unfolded) / bubbleWidth);
        var turned = size * Matrix3x2.CreateRotation(patternAngle * Maths.ToRadians) * Object.World;
        batch.Sprite(bubble, size * Object.World, Faded(mainColor, 0.7f));
        batch.Sprite(bubble, turned, Faded(textureColor, 0.3f));
        batch.Sprite(bubble, turned, Faded(patternColor, 0.2f));
        foreach (var ripple in ripples)
        {
            var place = Matrix3x2.CreateScale(2 * ripple.Radius / rippleWidth) * Matrix3x2.CreateTranslation(ripple.Place) * Object.World;
            batch.Sprite(sheet[(int)(ripple.Age / rippleTime * sheet.Length)], place, Faded(hitColor, 1));
        }
    }

    Color Faded(Color color, float share) => color.WithAlpha(color.A * share * unfolded);
}
