using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The bars beside a unit. They are unseen while nothing happens to it, fade in when a value changes, and fade out
/// after some quiet seconds. The kinds are in UnitHpBars.cs.
/// </summary>
public abstract class UnitBars : Component
{
    const float riskShare = 0.33f, fullLength = 100;

    /// <summary>One bar: it runs towards the real share instead of jumping.</summary>
    protected sealed class Gauge(SpriteRenderer bar)
    {
        public readonly SpriteRenderer bar = bar;
        readonly TavoGradientNumber shown = new(1, 0.75f, 0.5f);
        readonly float fullScale = bar.Object.LocalScale.X;
        float last = 1;

        public void Fill()
        {
            shown.Init(last = 1);
            ShowWidth(1);
        }

        /// <summary>Says how much the share has changed since the last frame.</summary>
        public float Follow(float share)
        {
            if (share == last && share == shown.Get()) return 0;    // most bars, most of the time
            var change = MathF.Abs(share - last);
            shown.Set(last = share);
            shown.Update(Clock.Delta);
            ShowWidth(shown.Get());
            return change;
        }

        public void ShowWidth(float share) => bar.Object.LocalScale = bar.Object.LocalScale with { X = share * fullScale };
    }

    public SceneObject panel;
    public SpriteRenderer barHp, iconHp;

    /// <summary>Only the kinds that show a shield have these.</summary>
    public SpriteRenderer barShield, iconShield;
    public SceneObject panelShield;

    public Color normalColor = Color.White, disableColor = Color.White, riskColor = Color.White, recoveryColor = Color.White;

    /// <summary>The colour of an opponent's hull, and the colours of shields and plates, in place of the usual one.</summary>
    public Color opponentColor = Color.White, shieldColor = Color.White, armorColor = Color.White;

    protected Unit unit;
    protected Gauge hullGauge, shieldGauge;

    readonly List<Gauge> gauges = [];
    List<SpriteRenderer> _allRenderers;
    Shield shield;
    Vector2 _offset;
    Fade _showingProgress;
    float _noChangeTimer;

    public bool isShown { get; private set; }

    /// <summary>Seconds to fade in, to stay after the last change, and to fade out when the unit dies.</summary>
    protected virtual float ShowTime => 0.5f;
    protected virtual float IdleTime => 2;
    protected virtual float DeathTime => 0.5f;

    /// <summary>Changes of less than this in one frame do not make the bars appear.</summary>
    protected virtual float Threshold => 0.0001f;
    protected virtual bool HidesWithOption => true;

    /// <summary>Arranges what depends on the unit's size, and says where the bars stand, seen from the unit's middle.</summary>
    protected abstract Vector2 LayOut(Vector2 extents);

    /// <summary>For bars that stand beside their unit: moves the panel back over the unit's middle, however wide the unit is.</summary>
    protected Vector2 Centred(Vector2 offset)
    {
        var length = fullLength * barHp.Object.Parent.LocalScale.X;
        panel.LocalPosition = panel.LocalPosition with { X = -offset.X - length / 2 };
        return offset;
    }

    protected override void Created()
    {
        _allRenderers = Object.AllBelow<SpriteRenderer>(inactiveToo: true);
        hullGauge = GaugeOf(barHp);
        if (barShield != null) shieldGauge = GaugeOf(barShield);
    }

    protected Gauge GaugeOf(SpriteRenderer bar)
    {
        gauges.Add(new Gauge(bar));
        return gauges[^1];
    }

    public virtual void Init(Unit u)
    {
        unit = u;
        Object.SetParent(u.Object);
        Object.LocalScale = Vector2.One / u.Object.Scale;
        _offset = LayOut(u.bound.Size / 2);
        shield = barShield != null && u.shield != null && u.shield.hp > 0 ? u.shield : null;
        if (panelShield != null) panelShield.IsOn = shield != null;
        Place();
        BeginHidden();
    }

    // Called at each new life of the unit: a pooled one keeps its bars.
    protected override void Enabled()
    {
        if (unit != null) BeginHidden();
    }

    void BeginHidden()
    {
        isShown = panel.IsOn = false;
        _showingProgress.Set(0);
        ShowAlpha();
        foreach (var gauge in gauges) gauge.Fill();
        if (shield == null && shieldGauge != null) ShowNoShield();
    }

    public void Show()
    {
        if (isShown) return;
        isShown = panel.IsOn = true;
        _showingProgress.To(1, (1 - _showingProgress.Value) * ShowTime);
    }

    public void Hide(float duration = 1)
    {
        if (!isShown) return;
        isShown = false;
        _showingProgress.To(0, _showingProgress.Value * duration);
    }

    // After the unit has moved and turned.
    protected override void Late()
    {
        if (unit == null) return;
        if (!KzOption.battleShowHpBar)
        {
            if (HidesWithOption) Hide(0.01f);
        }
        else if (!unit.isAlive) Hide(DeathTime);
        else ShowWhileChanging(FollowValues());

        if (_showingProgress.Step())
        {
            ShowAlpha();
            panel.IsOn = isShown || _showingProgress.IsRunning;
        }
        if (panel.IsOn) Place();
    }

    void ShowWhileChanging(float change)
    {
        _noChangeTimer = change > Threshold ? 0 : _noChangeTimer + Clock.Delta;
        if (change > Threshold) Show();
        else if (_noChangeTimer > IdleTime) Hide();
    }

    /// <summary>Moves all bars, and says how much their values have changed in total.</summary>
    protected virtual float FollowValues()
    {
        var change = Follow(hullGauge, unit.curHp, unit.hp, unit.playerId % 2 == 0 ? normalColor : opponentColor);
        if (shield == null) return change;
        change += Follow(shieldGauge, shield.curHp, shield.hp, shieldColor);
        ShowShieldWork(shield.IsWork());
        return change;
    }

    protected float Follow(Gauge gauge, float value, float full, Color color)
    {
        var share = full > 0 ? Maths.Clamp01(value / full) : 1;
        gauge.bar.SetHue(share < riskShare ? riskColor : color);
        return gauge.Follow(share);
    }

    protected virtual void ShowShieldWork(bool works)
    {
        if (iconShield != null) iconShield.SetHue(works ? shieldColor : disableColor);
        if (!works) barShield.SetHue(recoveryColor);
    }

    void ShowNoShield()
    {
        shieldGauge.ShowWidth(0);
        if (iconShield != null) iconShield.On = false;
    }

    // Bars stay level while their unit turns.
    void Place()
    {
        Object.Position2 = unit.Object.Position2 + _offset;
        Object.Angle = 0;
    }

    void ShowAlpha()
    {
        foreach (var picture in _allRenderers) picture.SetAlpha(_showingProgress.Value);
    }
}
