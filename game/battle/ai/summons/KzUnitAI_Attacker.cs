using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// An escort that fades in beside its summoner, and can hardly be hurt until it is all there. No ship flies with this pilot at
/// present.
/// </summary>
public abstract class KzUnitAI_Attacker : KzUnitAI_Summoned
{
    const int ghostDefence = 999999;
    const float fadeSeconds = 0.5f, stationSlack = 100;

    float stationOffset, fadeLeft;
    SpriteRenderer sprite;

    /// <summary>Whether the escort keeps the distance from its summoner at which it came out, instead of advancing by itself.</summary>
    protected abstract bool keepsStation { get; }

    protected override void OnInit()
    {
        stationOffset = summonerUnit != null ? y - summonerUnit.position.Y : 0;
        sprite = Get<SpriteRenderer>();
        FadeTo(fadeSeconds);
    }

    protected override void Disabled()
    {
        base.Disabled();
        FadeTo(0);
    }

    protected override void Think()
    {
        if (fadeLeft > 0) FadeTo(MathF.Max(0, fadeLeft - Clock.Delta));
        base.Think();
    }

    void FadeTo(float secondsLeft)
    {
        if (fadeLeft > 0) unit.defenceBuffAdd -= ghostDefence;
        fadeLeft = secondsLeft;
        if (fadeLeft > 0) unit.defenceBuffAdd += ghostDefence;
        if (sprite != null) sprite.Color = sprite.Color.WithAlpha(1 - fadeLeft / fadeSeconds);
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!keepsStation) return base.CmdUpdate_KzMove(cmd, isFirstFrame);
        var lead = Past(_summoner.unit.position.Y + stationOffset);
        var isOnStation = MathF.Abs(lead) <= stationSlack;
        unit.engine.moveSpeedBuffAdd = isOnStation ? _summoner.unit.engine.moveSpeed - unit.engine.moveSpeed : 0;
        if (lead <= stationSlack)
        {
            Advance();
            CeaseFire();
            return true;
        }
        var hasTarget = FindAnythingInReach();
        if (hasTarget) unit.targetLocked = m_AttackTargetUnit;
        else unit.FaceTo(new Vector3(0, forward, 1));
        return StandAndFire(hasTarget);
    }
}

/// <summary>An escort that stays with its summoner for as long as the summoner lives. No ship flies with this pilot at present.</summary>
public class KzUnitAI_Attacker1 : KzUnitAI_Attacker
{
    protected override bool keepsStation => hasLivingSummoner;
}

/// <summary>An escort that goes its own way at once. No ship flies with this pilot at present.</summary>
public class KzUnitAI_Attacker2 : KzUnitAI_Attacker
{
    protected override bool keepsStation => false;
}

/// <summary>An escort that is let loose whenever its boss fights. No ship flies with this pilot at present.</summary>
public class KzUnitAI_Attacker3 : KzUnitAI_Attacker
{
    protected override bool keepsStation => hasSummoner && _summoner is not KzUnitAI_BossH2 { summonEnable: true };
}
