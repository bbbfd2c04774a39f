using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Once less than "restorePercent" of the hull is left, mends "hpRecoverPercent" of it in steps over the cast.</summary>
public class SkillPartRestoreHpModule : Skill
{
    const float RECOVER_CIRCLE = 0.25f;
    const string announcement = "PartRestoreHpModuleStart";

    float hpRecoverPercent, restorePercent, timer;
    int restoreHp, recoverOneCircle;

    protected override void OnNew()
    {
        hpRecoverPercent = attr.Get("hpRecoverPercent");
        restorePercent = attr.Get("restorePercent");
        autoCast = false;
    }

    protected override void OnInit()
    {
        restoreHp = (int)(restorePercent * unit.hp * 0.01f);
        recoverOneCircle = (int)(hpRecoverPercent * unit.hp * 0.01f / duration * RECOVER_CIRCLE);
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if (IsReady && unit.curHp < restoreHp) Cast();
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
        UnitPop.HullGain(unit, Points.Refill(ref unit.curHp, unit.hp, recoverOneCircle), height: 2, crit: true);
        return true;
    }

    protected override void OnEndCast() => Announce();

    void Announce()
    {
        if (unit.isAlive) UnitPop.Good(unit, announcement);
    }
}
