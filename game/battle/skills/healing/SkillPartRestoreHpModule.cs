using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Once less than "restorePercent" of the hull is left, mends "hpRecoverPercent" of it in steps over the cast.</summary>
public class SkillPartRestoreHpModule : Skill
{
    const float RECOVER_CIRCLE = 0.25f;
    const string announcement = "PartRestoreHpModuleStart";

    float hpRecoverPercent, restorePercent, timer;

    // Of the hull as it is now: a ship's skills are made while its numbers are still being summed.
    int RestoreBelow => (int)(restorePercent * unit.hp * 0.01f);
    int RecoverOneCircle => (int)(hpRecoverPercent * unit.hp * 0.01f / duration * RECOVER_CIRCLE);

    protected override void OnNew()
    {
        (hpRecoverPercent, restorePercent) = (attr.Get("hpRecoverPercent"), attr.Get("restorePercent"));
        autoCast = false;
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (IsReady && unit.curHp < RestoreBelow) Cast();
    }

    protected override void OnStartCast()
    {
        timer = RECOVER_CIRCLE / 2;
        Announce();
    }

    protected override bool OnCasting()
    {
        if ((timer -= Clock.Delta) >= 0) return true;
        timer += RECOVER_CIRCLE;
        UnitPop.HullGain(unit, Points.Refill(ref unit.curHp, unit.hp, RecoverOneCircle), height: 2, crit: true);
        return true;
    }

    protected override void OnEndCast() => Announce();

    void Announce()
    {
        if (unit.isAlive) UnitPop.Good(unit, announcement);
    }
}
