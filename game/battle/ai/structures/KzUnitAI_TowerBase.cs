namespace Lampwarden.Game;

/// <summary>What a mission's towers stand for. It does nothing but tell of its death.</summary>
public class KzUnitAI_TowerBase : KzUnitAI
{
    // A tower's base gets another health bar than ships have, once it knows its side.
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
