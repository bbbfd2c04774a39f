namespace Lampwarden.Game;

/// <summary>What a mission's tower stands on. It does nothing but report its death.</summary>
public class KzUnitAI_TowerBase : KzUnitAI
{
    // Its health bar is not that of a ship. It comes once the tower's base knows its side.
    public override void CreateHpBar() { }

    public void Init(int player, int chl, Action callOnDead)
    {
        TakePost(player, chl, 0);
        CreateHullBar();
        unit.onDie += _ => callOnDead?.Invoke();
    }

    protected override void Think()
    {
        if (KzBattle.isGameStop) unit.Halt();
    }
}
