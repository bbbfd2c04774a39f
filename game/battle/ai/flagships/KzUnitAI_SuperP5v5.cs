namespace Lampwarden.Game;

/// <summary>One of five flagships against five. It fights from as far as its longest gun reaches.</summary>
public class KzUnitAI_SuperP5v5 : KzUnitAI_Flagship
{
    /// <summary>Its place in the fleet, 0 to 5.</summary>
    public int arraySlotIndex;

    public override float attackDistance => MathF.Max(DataP5v5Fleet.IsBackRow(arraySlotIndex) ? 1400 : 800, longestGun - unit.boundRadius - 100);

    protected override float keepRange => attackDistance + 200;
    protected override bool isEnemyThinnedOut => false;
    protected override float cruiseEnterOffset => KzConst.battleP5v5EnterOffset;

    public override Unit FindTargetUnit(float distance) => UnitManager.GetNearestUnit(unit, 1 - player, distance, false);

    /// <summary>It stays in formation while it can shoot from there.</summary>
    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame)
    {
        if (!FindPrey(attackDistance)) return false;
        OnAttack(m_AttackTargetUnit);
        return true;
    }
}
