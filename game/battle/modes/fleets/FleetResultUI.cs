namespace Lampwarden.Game;

/// <summary>The end of a battle of two fleets.</summary>
public abstract class FleetResultUI : BattleResultUI
{
    protected abstract string enemyName { get; }

    public override void Init(KzGameMode mode, int missionId, int diffcult)
    {
        base.Init(mode, missionId, diffcult);
        textMission.Content += " · " + enemyName;
    }

    /// <summary>Sends the result.</summary>
    public abstract void PrepareData();

    /// <summary>Waits for the answer, and shows what the battle has brought.</summary>
    public abstract void Show();
}
