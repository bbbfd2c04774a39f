using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A ready-made ship under a fixed name.</summary>
public class PrefabUnit : AssembleUnit
{
    public string prefabUnitName = "";

    public override int score => dataAssembleUnit?.GetScore(player) ?? 0;

    /// <param name="level">Below 1, or with a star below 0, the ship is as the player's record has it.</param>
    public void Init(PlayerData player, string prefabUnitName, int level, int star, bool useAttackDistance2, UnitHideFlag hiddenFlag)
    {
        unitClass = UnitClass.Prefab;
        this.player = player;
        this.prefabUnitName = prefabUnitName;
        Object.Name = unitName = "Loading_" + prefabUnitName;
        if (player.prefabUnits.GetOrCreate(player, prefabUnitName, level, star) is not { } data) return;
        _Init(data, useAttackDistance2, hiddenFlag);
        if (level < 1 || star < 0 || (level, star) == (data.level, data.star)) return;

        TavoLog.Warning("当前在一个player中，prefabUnit的等级和星级应该是唯一的");
        SetUseAttackDistance2(useAttackDistance2, false);
        SetLevel(level, star, true);
        Init();
    }
}
