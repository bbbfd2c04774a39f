using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// The end of a battle of two fleets. The server counts one without a result as lost, so a result that has not reached it is sent again.
/// </summary>
public abstract class FleetResultUI : BattleResultUI
{
    protected abstract string enemyName { get; }

    /// <summary>What <see cref="PrepareData"/> has sent.</summary>
    protected abstract TavoRequest result { get; }

    /// <summary>How the player's fleet has come out of it, by its record.</summary>
    protected abstract int playState { get; }

    public override void Init(KzGameMode mode, int missionId, int diffcult)
    {
        base.Init(mode, missionId, diffcult);
        textMission.Content += " · " + enemyName;
    }

    /// <summary>Sends the result.</summary>
    public abstract void PrepareData();

    /// <summary>Waits for the answer, and shows what the battle has brought or that the answer did not come.</summary>
    protected abstract void Present();

    /// <summary>The answer was lost, but a new login has told how the server has booked the battle.</summary>
    protected virtual void OnToldByLogin() { }

    /// <summary>The server pays nothing for the battle.</summary>
    protected virtual void OnDoubted() { }

    public void Show()
    {
        Present();
        Run(SeeItThrough());
    }

    IEnumerator SeeItThrough()
    {
        yield return Answers.Await(result);
        if (result.isRspOK) yield break;
        if (result.rspCode == RspCode.Doubted)
        {
            OnDoubted();    // and it would be so again
            yield break;
        }
        yield return Wait.Until(() => !GameClient.isLoginOK);
        yield return Wait.Until(() => GameClient.isLoginOK);
        if (playState is KzBattleResult.Win or KzBattleResult.Lose)
        {
            OnToldByLogin();
            yield break;
        }
        PrepareData();
        Show();
    }
}
