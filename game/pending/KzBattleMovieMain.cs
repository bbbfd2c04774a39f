using Lampwarden.Engine;

namespace Lampwarden.Game;

// PENDING(modes): derives from BattleMain.
public class KzBattleMovieMain : Component
{
    public static KzBattleMovieMain instance;

    public new void Quit() { }

    public Unit CreateUnit(int playerId, DataGenericUnit info, float offsetX, float offsetY, float delayEnter) => null;
    public Unit CreatePrefabUnit(int playerId, DataGenericUnit info, float xoffset, float yOffset, float delayEnter) => null;
    public Unit CreateUnitNoBattle(int playerId, DataGenericUnit info, float offsetX, float offsetY) => null;
    public Unit CreatePrefabUnitNoBattle(int playerId, DataGenericUnit info, float xoffset, float yOffset) => null;
}
