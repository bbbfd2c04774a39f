using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Keeps a "buff" on friends, whatever the cast state. A buff is renewed only under the name of its skill; under another name
/// it runs out and is given anew.
/// </summary>
public class SkillAuraBuff : Skill
{
    const float repeatInterval = 0.2f;

    public string buffName;
    float auraRadius, repeatTimer;
    AuraAreaType auraAreaType;
    bool includeSelf;

    protected override void OnNew()
    {
        buffName = attr.info.GetStr("buff", "");
        auraRadius = attr.info.GetFloat("auraRadius", 0);
        auraAreaType = attr.info.GetEnum("auraAreaType", AuraAreaType.Channel);
        includeSelf = attr.info.GetBool("includeSelf", false);
    }

    protected override void OnInit() => repeatTimer = 0;
    protected override void OnStartCast() { }

    public override void OnUpdate()
    {
        base.OnUpdate();
        if ((repeatTimer -= Clock.Delta) > 0) return;
        repeatTimer = repeatInterval;

        if (auraAreaType == AuraAreaType.Channel)
        {
            foreach (var friend in FriendsInLane) Serve(friend);
            return;
        }
        foreach (var friend in UnitManager.GetUnits(unit.playerId))
            if (friend != null && friend.isAlive && (auraAreaType == AuraAreaType.All || IsWithin(auraRadius, friend))) Serve(friend);
    }

    void Serve(Unit friend)
    {
        if (includeSelf || friend != unit) Buff.Give(friend, this, buffName);
    }
}

/// <summary>An aura with an attack for its buff to use. No ship has this skill at present.</summary>
public class SkillAuraBuffAttackInfo : SkillAuraBuff
{
    public AttackInfo attackInfo;
    public string bulletName;

    protected override void OnNew()
    {
        base.OnNew();
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        bulletName = attr.info.GetStr("bullet", "");
    }

    protected override void OnBuffChange() => SkillAttackInfoLoader.ApplyBuffs(attackInfo, unit);
}
