using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// What its lane gives a ship. The outer lanes are faster for everybody. The ships of a lane's owner hit harder in it; in the
/// right-hand lane they also crit more often and mend.
/// </summary>
public class BuffKzBattleChannelCapture : Buff
{
    const int notOwned = -1, middleLane = 1, mendingLane = 2;
    const float outerLaneSpeed = 0.3f, mendInterval = 0.1f;

    /// <summary>By side and lane: the capture level at which the side owns the lane.</summary>
    static readonly int[][] capture = [[notOwned, notOwned, notOwned], [notOwned, notOwned, notOwned]];

    KzUnitAI ai;
    int speedAdd;
    float timer;

    public static float GetPercentAdd(int captureLevel) => 10 + 5 * captureLevel;

    /// <summary>Called by the battle in every frame, after the captures are decided.</summary>
    public static void OnMainUpdate()
    {
        var lanes = Kz2BattleMain.instance.channelCaptures;
        var hasChanged = false;
        for (var lane = 0; lane < lanes.Length; lane++) hasChanged |= Note(lane, lanes[lane].curOwn, lanes[lane].captureLevel);
        if (hasChanged) RefreshBuff();
    }

    /// <summary>Notes who owns a lane. True when this is news.</summary>
    internal static bool Note(int lane, Kz2ChannelCapture.Own owner, int level)
    {
        var before = (capture[0][lane], capture[1][lane]);
        capture[0][lane] = owner == Kz2ChannelCapture.Own.Player ? level : notOwned;
        capture[1][lane] = owner == Kz2ChannelCapture.Own.Enemy ? level : notOwned;
        return before != (capture[0][lane], capture[1][lane]);
    }

    /// <summary>Lets every weapon of both sides compute its attack anew.</summary>
    public static void RefreshBuff()
    {
        for (var side = 0; side < capture.Length; side++)
            foreach (var unit in UnitManager.GetUnits(side))
                if (unit != null) unit.buffList.Refresh();
    }

    /// <summary>The percentage by which the lane strengthens the unit; 0 in a lane that its side does not own.</summary>
    float Percent => capture[unitOn.playerId][ai.channel] is var level and not notOwned ? GetPercentAdd(level) : 0;

    protected override void OnInit()
    {
        ai = unitOn.Get<KzUnitAI>();
        timer = mendInterval;
    }

    protected override void OnStart()
    {
        speedAdd = ai.channel == middleLane ? 0 : (int)MathF.Ceiling(outerLaneSpeed * unitOn.engine.moveSpeed);
        unitOn.engine.moveSpeedBuffAdd += speedAdd;
    }

    protected override void OnCancel() => unitOn.engine.moveSpeedBuffAdd -= speedAdd;

    public override void OnCalcAttackInfo(AttackInfo orignInfo, AttackInfo buffedInfo)
    {
        buffedInfo.attack += Points.PercentUp(Percent, orignInfo.attack);
        if (ai.channel != mendingLane || buffedInfo.fCritProb >= AttackCalc.critProbMaxLimit) return;
        buffedInfo.fCritProb = Math.Min(buffedInfo.fCritProb + Percent / 2, AttackCalc.critProbMaxLimit);
    }

    protected override void OnUpdate()
    {
        if (ai.channel != mendingLane || Percent == 0 || (timer -= Clock.Delta) > 0) return;
        timer += mendInterval;
        Points.Refill(ref unitOn.curHp, unitOn.hp, (int)MathF.Ceiling(Percent * mendInterval * (unitOn.curHp / 100)));
    }
}
