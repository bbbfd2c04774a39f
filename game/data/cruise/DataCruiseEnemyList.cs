using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The enemies that wait for the player's cruise fleets.</summary>
public class DataCruiseEnemyList : IPulledData, ISettledData
{
    public const string dataTarget = "cruiseEnemies";

    /// <summary>By the id of the fleet, which begins at 1.</summary>
    readonly NumberedList<DataCruiseEnemy> _list = [null];
    public bool init;

    public void FillData(ITavoRequest request) => FillData(request.dataRsp);

    public void FillData(Json data)
    {
        if (!data.Has(dataTarget)) return;
        _list.Clear();
        _list.Reach(0);
        if (KzWorldData.FillEach(data, dataTarget, "DataCruiseEnemyList.FillData", entry =>
        {
            var enemy = new DataCruiseEnemy(entry);
            _list.Put(enemy.id, enemy);
        })) init = true;
    }

    /// <summary>The enemy of a fleet. There is always a record, though it may stand for nobody.</summary>
    public DataCruiseEnemy Get(int id)
    {
        if (_list.At(id) == null) _list.Put(id, new DataCruiseEnemy(id));
        return _list[id];
    }

    public void DTRL_OnEvent_SettleStart()
    {
        foreach (var enemy in _list) enemy?.DTRL_OnEvent_SettleStart();
    }
}
