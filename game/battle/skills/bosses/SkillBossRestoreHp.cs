namespace Lampwarden.Game;

/// <summary>Below a third of its hull the boss glows and mends "hpRecoverPercent" of it over the cast.</summary>
[GivesBuffs(typeof(BuffBossRestoreHp))]
public class SkillBossRestoreHp : Skill
{
    const float threshold = 0.33f, glowFade = 0.25f;

    UnitGlow glow;
    Buff repair;

    protected override void OnNew() { }
    protected override void OnInit() => glow = unit.Get<UnitGlow>();

    public override void OnUpdate()
    {
        if (IsReady && unit.curHp < unit.hp * threshold) Cast();
        StepStates();
    }

    protected override void OnStartCast()
    {
        if (glow != null) glow.GlowStart(glowFade, duration - glowFade);
        repair = Buff.CreateAndAdd<BuffBossRestoreHp>(unit, this, "BossRestoreHp");
    }

    protected override void OnEndCast()
    {
        if (glow != null) glow.GlowEnd(glowFade);
        unit.buffList.CancelBuff(repair);
        repair = null;
    }
}
