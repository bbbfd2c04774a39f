using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(modes): derives from BattleMain.
public class KzBattleSimpleMain : Component
{
    public static KzBattleSimpleMain instance;

    public new void Quit() { }

    public bool enemyBossActive, isMainUnitStart;

    public Unit CreateEnemyUnit(DataGenericUnit info, bool specifyPosY, float posY) => null;
}
