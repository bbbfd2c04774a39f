namespace Lampwarden.Game;

/// <summary>The end of a battle of two fleets. It names the enemy below the battle.</summary>
public abstract class FleetResultUI : BattleResultUI
{
    protected abstract string enemyName { get; }

    public override void Init(KzGameMode mode, int missionId, int diffcult)
    {
        base.Init(mode, missionId, diffcult);
        textMission.Content += "\n" + enemyName;
    }

    /// <summary>Sends the result.</summary>
    public abstract void PrepareData();

    public abstract void Show();
}
