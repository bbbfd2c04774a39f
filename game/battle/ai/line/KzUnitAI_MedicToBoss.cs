using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Trails a boss. The medic's skill heals only the one that <see cref="SetBoss"/> named; any other is just followed.</summary>
public class KzUnitAI_MedicToBoss : KzUnitAI
{
    const float trail = 500, lookEvery = 0.5f;

    Unit boss;
    SkillMedicLinkToBoss skill;
    float timer;

    bool hasBoss => boss != null && boss.isAlive;

    protected override void OnInit()
    {
        boss = null;
        timer = 0;
        skill = unit.skillList.Get("MedicLinkToBoss") as SkillMedicLinkToBoss;
    }

    public void SetBoss(Unit boss)
    {
        this.boss = boss;
        if (skill != null) skill.boss = boss;
    }

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        FindBoss();
        if (IsInEntryZone()) Advance();    // behind the shield of its turret nobody could hurt it
        else if (hasBoss) HaltOrAdvance(Past(boss.position.Y) >= -trail);
        else if (FindUnit(attackDistance)) Advance();    // with nobody left to heal, it throws itself at the enemy
        else
        {
            FindStation();
            unit.Halt();
        }
        return true;
    }

    void FindBoss()
    {
        timer -= Clock.Delta;
        if (timer > 0) return;
        timer = lookEvery;
        if (hasBoss && !IsFartherThan(boss, skill?.radius ?? 0)) return;
        foreach (var friend in UnitManager.GetUnits(player))
            if (friend.isAlive && friend.unitName != unit.unitName && KzUtils.IsBoss(friend)) boss = friend;
    }
}
