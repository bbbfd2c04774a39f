namespace Lampwarden.Game;

/// <summary>Launches smaller ships while it attacks, as often as its skill allows. Without such a skill it is a plain pilot.</summary>
public class KzUnitAI_Summoner : KzUnitAI
{
    public SkillSummonUnit skill;

    public override void Init(Unit enemyBase, int player, int chl, Unit summoner = null)
    {
        base.Init(enemyBase, player, chl, summoner);
        skill = unit.skillList.GetLike("Summon") as SkillSummonUnit;
    }

    protected virtual void _Summon()
    {
        if (unit.isAlive) skill?.Summon();
    }

    protected override void OnAttack(Unit target)
    {
        _Summon();
        base.OnAttack(target);
    }
}
