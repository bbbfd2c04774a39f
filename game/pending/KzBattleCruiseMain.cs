using System.Numerics;

namespace Lampwarden.Game;

public class KzBattleCruiseMain
{
    public static KzBattleCruiseMain instance { get; set; }
    public void Quit() { }
    public void CreateCustomUnit(int playerId, int faction, int customUnitId, Vector3 pos) { }
    public void CreatePrefabUnit(int playerId, int faction, DataGenericUnit info, Vector3 pos) { }
    public void CreateUnit(int playerId, int faction, DataGenericUnit info, Vector3 pos) { }
}
