namespace Lampwarden.Game;

/// <summary>One of five flagships against five. It fights from as far as its longest gun reaches.</summary>
public class KzUnitAI_SuperP5v5 : KzUnitAI_Flagship
{
    const int frontRowSlots = 3;

    /// <summary>Its place in the fleet, 0 to 4; set before <see cref="KzUnitAI.Init"/>.</summary>
    public int arraySlotIndex;

    float _attackDistance = -1;

    public override float attackDistance => _attackDistance >= 0 ? _attackDistance : _attackDistance = BestDistance();

    protected override float keepRange => attackDistance + 200;
    protected override bool isEnemyThinnedOut => false;
    protected override float cruiseEnterOffset => KzConst.battleP5v5EnterOffset;

    protected override void OnInit()
    {
        base.OnInit();
        _attackDistance = -1;
    }

    float BestDistance()
    {
        float best = arraySlotIndex < frontRowSlots ? 800 : 1400;
        if (unit is not AssembleUnit ship) return best;
        foreach (var part in ship.allParts)
            if (part.partImp is Weapon weapon) best = MathF.Max(best, weapon.fireDistance - unit.boundRadius - 100);
        return best;
    }

    public override Unit FindTargetUnit(float distance) => UnitManager.GetNearestUnit(unit, 1 - player, distance, false);

    /// <summary>It stays in formation while it can shoot from there.</summary>
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!FindPrey(attackDistance)) return false;
        OnAttack(m_AttackTargetUnit);
        return true;
    }
}
