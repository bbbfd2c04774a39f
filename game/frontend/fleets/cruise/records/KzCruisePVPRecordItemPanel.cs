using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A battle against another player: how it ended, the rival's fleet, and the player's own.</summary>
public class KzCruisePVPRecordItemPanel : Component
{
    public KzCruiseFleetInfoPanel panelFleetInfo;
    public KzCruiseFleetOppInfoPanel panelOppFleetInfo;
    public SceneObject goWinBackground, goLoseBackground;
    public Text textOccasion;

    /// <summary>Stands in for a fleet of which the record knows nothing.</summary>
    public SceneObject goOppUnknown;

    /// <summary>Deletes the record. Only rows of the record window have this button.</summary>
    public Button buttonDelete;

    KzCruiseEnemyInfo rival;

    public void Init(DataCruisePVPRecord pvpRecord)
    {
        Free();
        rival = KzCruiseEnemyInfo.OfPlayer(pvpRecord.oppPVPFleetData);
        panelOppFleetInfo.Object.IsOn = rival != null;
        goOppUnknown.IsOn = rival == null;
        if (rival != null) panelOppFleetInfo.Init(rival.fleetId, rival.player);
        panelFleetInfo.Init(pvpRecord.myFleetId, KzWorldData.player);

        goWinBackground.IsOn = pvpRecord.isWin;
        goLoseBackground.IsOn = !pvpRecord.isWin;
        var duration = KzUtils.DurationApproximate(TavoNetworkTime.time.Since(pvpRecord.time));
        textOccasion.Content = TavoLocalization.FormatUIType("CruisePVPRecord", pvpRecord.isOffenceOrDefence ? "Offence" : "Defence", duration);
    }

    protected override void Destroyed() => Free();

    /// <summary>Gives up the hidden models of the other player's ships.</summary>
    public void Free()
    {
        rival?.player.ClearSourceList();
        rival = null;
    }
}

/// <summary>An attack on the player's fleet, with what a defence has earned.</summary>
public class KzCruisePVPNoticeItemPanel : KzCruisePVPRecordItemPanel
{
    public SceneObject goRewardPanel;
    public RewardGridListPanel panelRewardGridList;

    /// <param name="reward">None after a defeat.</param>
    public void Init(DataCruisePVPRecord pvpRecord, IReward reward)
    {
        Init(pvpRecord);
        goRewardPanel.IsOn = pvpRecord.isWin;
        panelRewardGridList.Show(reward == null ? [] : [reward]);
    }
}
