using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The first hit is dodged and opens a phase in which all are; explosions shorten it. A time of ordinary dodging follows,
/// then the next hit opens the next phase. With an "allDodgeTime" of 0 there is no such phase, only ordinary dodging.
/// </summary>
public class BuffDodge : Buff
{
    enum State { Ready, InAllDodge, Cooldown }

    float allDodgeTime, cdTime, allDodgeReduce, timer;
    State state;

    protected override void OnInit()
    {
        damageByEffect = true;
        allDodgeTime = Attr("allDodgeTime", 1);
        if (srcSkill?.attr.info.GetBool("useUnitDodgeAdd", true) ?? true) allDodgeTime *= 1 + unitOn.dodge * 0.01f;
        cdTime = Attr("cdTime", 1);
        allDodgeReduce = Attr("allDodgeReduce", 0.33f);
        Enter(allDodgeTime > 0 ? State.Ready : State.Cooldown);
    }

    void Enter(State next)
    {
        state = next;
        timer = 0;
    }

    protected override void OnUpdate()
    {
        if (state == State.Ready || allDodgeTime <= 0) return;
        timer += Clock.Delta;
        if (state == State.InAllDodge && timer > allDodgeTime) Enter(State.Cooldown);
        else if (state == State.Cooldown && timer > cdTime) Enter(State.Ready);
    }

    public override bool OnAttackBy(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, IDamageSource damageSource)
    {
        if (info.dodgeIgnore) return false;
        if (state == State.Cooldown && !AttackCalc.DodgeTest(unitOn, info, target, 1)) return false;

        if (state == State.Ready) Enter(State.InAllDodge);
        else if (state == State.InAllDodge && (info.damageType & DamageType.Explosive) != 0) timer += allDodgeReduce;
        BattleTextPopManager.DrawGoodState(TavoLocalization.GetScene("Dodge"), unitOn.playerId, new Vector3(target.point, 0), false);
        return true;
    }
}
