using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public class KzBattleP5v5PlayUI : FleetBattlePlayUI
{
    protected override string FleetName(int side) => KzGlobalBattleP5v5.FleetNameOf(side);
}

/// <summary>The end of five against five. There is no loot to list, so the screen sends the result itself and says what it is worth.</summary>
public abstract class P5v5ResultUI(bool isWon) : FleetResultUI
{
    /// <summary>What the battle has brought; and in its place, why it has brought nothing.</summary>
    public SceneObject panelOutcome, panelFailure;

    [NotAuthored] public TavoRequest reqMissionComplete;

    readonly KzBattleRewardP5v5 battleReward = new();

    protected override string enemyName => KzGlobalBattleP5v5.FleetNameOf(1);

    public override void PrepareData() => reqMissionComplete = battleReward.MissionComplete(_mode, _missionId, _diffcult, isWon);

    /// <summary>A defeat is shown at once, a victory when the server has answered.</summary>
    public override void Show()
    {
        Cover();
        if (!isWon) Reveal();
        Run(FollowResult());
    }

    IEnumerator FollowResult()
    {
        yield return AwaitAnswer(reqMissionComplete);
        (panelOutcome.IsOn, panelFailure.IsOn) = (reqMissionComplete.isRspOK, !reqMissionComplete.isRspOK);
        Reveal();
    }

    protected override void Return() => KzBattleP5v5Main.ReturnToPage();
}

public class KzBattleP5v5WinUI() : P5v5ResultUI(isWon: true)
{
    const int tipCount = 20;

    public Text textWinPoints, textTips;

    /// <summary>What a victory in time has brought, and what is shown instead when the victory came too late.</summary>
    public SceneObject panelGain, panelTooLate;

    public override void Show()
    {
        textWinPoints.Content = TavoLocalization.FormatUIType("P5v5", "WinPoints", DataP5v5Fleet.WinPointsOfVictory);
        textTips.Content = TavoLocalization.GetScene("GrowthQuestHelp", "i" + Dice.Looks.Range(0, tipCount));
        base.Show();
    }

    protected override void Reveal()
    {
        panelTooLate.IsOn = reqMissionComplete.dataRsp.Find("result")?.Int == KzBattleResult.Lose;
        panelGain.IsOn = !panelTooLate.IsOn;
        base.Reveal();
    }
}

public class KzBattleP5v5LoseUI() : P5v5ResultUI(isWon: false);

/// <summary>Tells the server how five against five has ended.</summary>
public class KzBattleRewardP5v5
{
    public virtual TavoRequest MissionComplete(KzGameMode mode, int missionId, int diffcult, bool win)
    {
        var label = KzUtils.GetMissionStr(mode, diffcult, missionId);
        var fleet = KzGlobalBattleP5v5.FleetOf(0);
        var opponent = KzGlobalBattleP5v5.player1UserId;
        var opponentFleet = KzGlobalBattleP5v5.player1FleetId;
        var record = KzGlobalBattleP5v5.pvpRecordId;
        return win
            ? DataAPI.Mission_P5v5Complete(mode, missionId, diffcult, 1, label, fleet, opponent, opponentFleet, record)
            : DataAPI.Mission_P5v5Fail(mode, missionId, diffcult, 0, label, fleet, opponent, opponentFleet, record);
    }
}
