namespace Lampwarden.Game;

/// <summary>The gun on a base. It fights like a tower, but stands in no lane's list and never counts as a boss.</summary>
public class KzUnitAI_Turret : KzUnitAI_Tower
{
    protected override bool isBoss => false;

    public override float attackDistance => _weapon == null ? 0 : base.attackDistance;
}
