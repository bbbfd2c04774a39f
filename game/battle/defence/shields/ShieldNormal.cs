using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A bubble that breathes, and lights up on the side where it is hit.</summary>
public class ShieldNormal : Shield
{
    const float bigRadius = 250, sector = 60;
    const int flashCount = 3;

    ShieldOnEffect m_EffectOn;
    readonly List<ShieldShineEffect> m_EffectShine = [];

    protected override void MakeLooks()
    {
        if (InfoModel.LoadModelType("Shield/ShieldOnEffect") is not { } bubble) return;

        // A large bubble is fainter, or it would veil all that shelters in it.
        var isLarge = shieldRadiusX > bigRadius;
        var strength = isLarge ? 0.66f : 1;
        m_EffectOn = bubble.Copy<ShieldOnEffect>(Object);
        m_EffectOn.fadesInCrowd = !isLarge;    // whoever shelters in a large one must see it
        m_EffectOn.Object.LocalPosition = new Vector3(0, 0, -0.1f);
        m_EffectOn.Object.LocalScale = new Vector2(2.4f);
        Dress(m_EffectOn, strength);

        if (SystemOptionHelper.displayEffectLevel >= DisplayEffectLevel.Low) return;
        if (InfoModel.LoadModelType("Shield/ShieldShineEffect") is not { } shine) return;
        for (var i = 0; i < flashCount; i++)
        {
            var flash = shine.Copy<ShieldShineEffect>(m_EffectOn.Object);
            flash.Object.LocalPosition = new Vector3(0, 0, -0.01f);
            Dress(flash, strength);
            m_EffectShine.Add(flash);
        }
    }

    void Dress(ShieldLight light, float strength)
    {
        light.alphaScale = strength;
        light.SetColor(tint);
        Effect.SetOrder(unit, light.Object, KzConst.sortLayerShieldOrder);
    }

    protected override void ShowBubble(bool animated)
    {
        if (m_EffectOn != null) m_EffectOn.Object.IsOn = true;
    }

    protected override void HideBubble()
    {
        if (m_EffectOn != null) m_EffectOn.Object.IsOn = false;
    }

    public override void EditMode_Active(bool showAnim, bool forceCloseFirst) => ShowBubble(showAnim);
    public override void EditMode_Deactive(bool showAnim) => HideBubble();

    // The flash that has least left to show gives way.
    protected override void OnTakeDamageEffect(Vector2 point)
    {
        if (m_EffectShine.Count == 0) return;
        var chosen = m_EffectShine[0];
        foreach (var flash in m_EffectShine)
            if (flash.playLeftTime < chosen.playLeftTime) chosen = flash;
        chosen.Play(Maths.Round(Maths.AngleOf(point - Object.Position2) / sector) * sector);
    }
}

/// <summary>A picture of a shield in its owner's colour.</summary>
public abstract class ShieldLight : Component
{
    public Color color = Color.White;
    public float whiteLerpWhenUseFactionColor;
    public float alphaScale = 1;
    protected SpriteRenderer picture;
    float authoredAlpha;

    protected override void Created()
    {
        picture = Get<SpriteRenderer>();
        authoredAlpha = picture.Color.A;
    }

    public void SetColor(Color factionColor)
    {
        color = Color.Lerp(factionColor, Color.White, whiteLerpWhenUseFactionColor);
        Show(1);
    }

    protected void Show(float alpha) => picture.Color = color.WithAlpha(authoredAlpha * alphaScale * alpha);
}

/// <summary>The bubble at rest.</summary>
public class ShieldOnEffect : ShieldLight
{
    const float endAlpha = 0.5f, endScale = 0.95f, duration = 1;

    /// <summary>Up to this many bubbles shine in full. In a larger crowd they would veil the ships, so all are fainter.</summary>
    const int fewBubbles = 12;
    const float faintest = 0.4f;

    static int bubbles;

    [NotAuthored] public bool fadesInCrowd;
    Vector2 m_OgrinScale;

    float crowdAlpha => fadesInCrowd ? Math.Clamp((float)fewBubbles / bubbles, faintest, 1) : 1;

    protected override void Start() => m_OgrinScale = Object.LocalScale;
    protected override void Enabled() => bubbles++;
    protected override void Disabled() => bubbles--;

    protected override void Frame()
    {
        if (Common.pause || SystemOptionHelper.displayEffectLevel == DisplayEffectLevel.PowerSaving) return;
        var breath = Maths.PingPong(Clock.Now, duration);
        Object.LocalScale = m_OgrinScale * Maths.Lerp(1, endScale, breath);
        Show(crowdAlpha * Maths.Lerp(1, endAlpha, breath));
    }
}

/// <summary>The light of one hit: it runs across the cells of the bubble and fades.</summary>
public class ShieldShineEffect : ShieldLight
{
    const float duration = 0.8f;

    /// <summary>A sheet of pictures that are struck at the top.</summary>
    public string frames = "";
    Sprite[] sheet;

    public float playLeftTime { get; private set; }
    public bool inPlay => playLeftTime > 0;

    protected override void Created()
    {
        base.Created();
        sheet = Resources.LoadSheet<Sprite>(frames);
        Rest();
    }

    public void Play(float angle)
    {
        playLeftTime = duration;
        Object.Angle = angle;
        On = picture.On = true;
        ShowMoment();
    }

    protected override void Frame()
    {
        if (Common.pause) return;
        playLeftTime -= Clock.Delta;
        if (inPlay) ShowMoment();
        else Rest();
    }

    protected override void Disabled() => Rest();

    void ShowMoment()
    {
        var left = playLeftTime / duration;
        picture.Sprite = sheet[Math.Min((int)((1 - left) * sheet.Length), sheet.Length - 1)];
        Show(left);
    }

    // Most flashes rest most of the time, and cost nothing then.
    void Rest()
    {
        playLeftTime = 0;
        On = picture.On = false;
    }
}
