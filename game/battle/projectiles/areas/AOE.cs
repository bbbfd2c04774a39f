using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Strikes all enemies within the packet's radius once, a moment after it begins.</summary>
public abstract class Blast : Projectile
{
    protected const float TAKE_ATTACK_DELAY = 0.15f;

    /// <summary>For scripts.</summary>
    public bool shake;
    protected AttackInfo m_Info;
    protected Unit m_Unit;
    protected int m_PlayerId;
    protected float age, strikesAt;
    readonly AreaSweep sweep = new();
    bool hasStruck;

    protected abstract bool isOver { get; }

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        shake = infoBullet.param.GetBool("shake", false);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Object.Position = new Vector3(p, 0);
        m_Info = info;
        m_Unit = fromUnit;
        m_PlayerId = playerId;
        age = 0;
        strikesAt = TAKE_ATTACK_DELAY;
        hasStruck = false;
        KzAudioPlayer.Play(KzAudio.EffectAOE, 1);
    }

    // However short its picture is, it does not end before it has struck.
    protected override void Frame()
    {
        age += Clock.Delta;
        if (!hasStruck && age >= strikesAt)
        {
            hasStruck = true;
            _TakeAttack();
        }
        if (hasStruck && isOver) Free();
    }

    protected virtual void _TakeAttack()
    {
        sweep.Circle(Object.Position2, m_Info.aoeRadius, LayerManager.GetLayer(m_PlayerId));
        while (sweep.Next()) m_Info.AttackOn(sweep.pick, Object.Position2, m_Unit, faction, null);
    }
}

/// <summary>A blast that is a flip-book, 1 across in its template.</summary>
public class AOE : Blast
{
    protected override bool isOver => !model.IsSpriteAnimPlaying();

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        Object.LocalScale = new Vector2(2 * info.aoeRadius * model.scale);
        Object.Angle = Dice.Looks.Range(0f, 360f);
        model.PlaySpriteAnim();
    }
}

/// <summary>A blast that is its model's effect "Attack", and strikes halfway through it.</summary>
public class AOE2 : Blast
{
    const float timeWithoutEffect = 0.25f;

    public float maxRenderSize = 1000;
    float endsAt;

    protected override bool isOver => age >= endsAt;

    public override void OnNew(Model model, InfoBullet infoBullet, int faction)
    {
        base.OnNew(model, infoBullet, faction);
        maxRenderSize = infoBullet.param.GetFloat("maxRenderSize", maxRenderSize);
    }

    public override void OnInit(Vector2 p, Vector2 dir, Unit fromUnit, int playerId, AttackInfo info)
    {
        base.OnInit(p, dir, fromUnit, playerId, info);
        endsAt = timeWithoutEffect;
        var effect = model.PlayEffect("Attack");
        if (effect == null) return;
        effect.Object.LocalScale = new Vector2(Math.Min(info.aoeRadius, maxRenderSize));
        endsAt = effect.GetPlayDuration();
        strikesAt = endsAt / 2;
    }
}

/// <summary>Also sets off the demolition charges of its own side, which set off the next ones.</summary>
public class AOEDemolition : AOE
{
    static Hit[] near = new Hit[64];

    protected override void _TakeAttack()
    {
        base._TakeAttack();
        int ownSide = LayerManager.GetLayer(m_PlayerId).unitMask, count;
        while ((count = Collisions.Circle(Object.Position2, m_Info.aoeRadius, ownSide, near)) == near.Length) near = new Hit[2 * count];
        foreach (var hit in near.AsSpan(0, count))
            if (hit.Collider.Get<AOEHolder>() != null && hit.Collider.Get<SimpleUnit>() is { isAlive: true } charge) charge.Die();
    }
}

/// <summary>Makes a one-piece unit a demolition charge: it bursts when it dies.</summary>
public class AOEHolder : Component
{
    public string aoeName = "AOE_Big";

    public AttackInfo attackInfo { get; private set; } = new();

    public void Init(Skill skill) => attackInfo = SkillAttackInfoLoader.LoadAttackInfo(skill);

    public void StartAOE()
    {
        var charge = Get<Unit>();
        BulletManager.CreateAOE(aoeName, Object.Position2, attackInfo, charge, charge.faction, charge.playerId);
    }
}
