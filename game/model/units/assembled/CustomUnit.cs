namespace Lampwarden.Game;

/// <summary>A ship that a player has designed. What is changed here goes into its record, and to the server with the next push.</summary>
public class CustomUnit : AssembleUnit
{
    public int customUnitId;
    public string nickName;
    public DataCustomUnit dataCustomUnit;

    public override int score => dataCustomUnit.GetScore(player);

    public void Init(PlayerData player, int id, bool useAttackDistance2, UnitHideFlag unitHideFlag)
    {
        unitClass = UnitClass.Custom;
        this.player = player;
        Object.Name = unitName = "Loading_" + id;
        customUnitId = id;
        dataCustomUnit = player.customUnits.Get(id);
        if (dataCustomUnit == null) return;
        nickName = dataCustomUnit.nickName;
        _Init(dataCustomUnit, useAttackDistance2, unitHideFlag);
        if (partError && !isError && player.playerType == PlayerType.MainUser) MendDesign();
    }

    // Takes out what can never fit. A part that merely failed to load stays, since it may be back after the next update.
    void MendDesign()
    {
        var misfits = dataCustomUnit.slots.FindAll(CanNeverFit);
        if (misfits.Count == 0) return;
        foreach (var misfit in misfits)
        {
            dataCustomUnit.slots.Remove(misfit);
            if (player.parts.all.TryGetValue(misfit.id, out var part)) part.installOn = 0;    // back in the warehouse
        }
        dataCustomUnit.DP_DirtySlot();
        player.customUnits.LazyPush();
    }

    bool CanNeverFit(SSlot entry)
    {
        if (!player.parts.all.TryGetValue(entry.id, out var part)) return true;
        if (PartDefine.GetType(part.name) == PartType.Error) return false;
        return rootPart.Object.Find(entry.name) is { } place && place.Get<Slot>() is { } slot && slot.slotEnable != part.sub;
    }

    protected override void CalStatPoint()
    {
        base.CalStatPoint();
        var isOverspent = statPointGrowth != null && statPointGrowth.freeLeft < 0;
        if (!isOverspent || playerId > 0) return;
        ResetStatPoint(null);
        base.CalStatPoint();
    }

    public void SaveSlots()
    {
        rootPart.SaveSlots(dataCustomUnit);
        dataCustomUnit.DP_DirtySlot();
    }

    public void SetNickName(string name)
    {
        dataCustomUnit.nickName = nickName = name;
        dataCustomUnit.DP_DirtyName();
    }

    /// <summary>Moves a stat point. The caller recalculates.</summary>
    public void AddStatPoint(int index, int change)
    {
        dataCustomUnit.spAdds[index] += change;
        dataCustomUnit.DP_DirtySpAdd();
    }

    /// <param name="amount">What it costs, if anything.</param>
    public TavoRequest ResetStatPoint(IAmountChange amount) => DataAPI.CustomUnits_ResetSPAdd(dataCustomUnit, amount);
}
