using System.Collections;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// Ships that come again and again. By itself it only reads the line that formations and bosses share:
/// <c>kind, ships (A/B), counts (6/3), offset, lane | yes (all) | no (any), interval, delay, waves, message (yes | no), R | F</c>.
/// "R" makes interval and delay up to two seconds longer.
/// </summary>
[Fields("ships counts number lane number number whole any any")]
public class MEWaves : MissionEvent
{
    protected const int anyLane = -1;
    const float jitter = 2;

    public readonly List<DataGenericUnit> info = [];
    public readonly Rhythm rhythm = new();
    public int[] count;
    public float offsetX;
    public bool genInAll, showMsg = true;
    public int genChl = anyLane;

    public override void OnStart(KzMissionList.Mission mission, string paramStr)
    {
        var line = new EventLine(paramStr);
        info.AddRange(line.Texts(1).Select(name => new DataGenericUnit(name, mission.level, mission.star)));
        count = line.Ints(2);
        offsetX = line.Float(3);
        genInAll = line.Text(4) == "yes";
        if (line.Text(4) is not ("yes" or "no")) genChl = line.Int(4);
        if (genChl is < anyLane or >= Kz2BattleMain.chlCount) throw new FormatException($"There is no lane {genChl}.");
        rhythm.Read(line, 5);
        showMsg = line.Text(8) != "no";
        if (line.Text(9) == "R")
        {
            rhythm.interval += TavoRandom.Range(0, jitter);
            rhythm.delay += TavoRandom.Range(0, jitter);
        }
        KzBattle.monoInstance.Run(GenWave());
    }

    protected virtual IEnumerator GenWave()
    {
        yield return null;
    }

    protected virtual void _BuildGroup(int chl) { }

    /// <summary>The order in which a wave fills all three lanes. Near the enemy's cap, the first are served first.</summary>
    protected virtual int[] LaneOrder() => [0, 1, 2];

    protected void BuildWave()
    {
        int[] lanes = genInAll ? LaneOrder() : [genChl == anyLane ? TavoRandom.Range(0, Kz2BattleMain.chlCount) : genChl];
        foreach (var lane in lanes) _BuildGroup(lane);
    }
}

/// <summary>Waves whose groups have a shape. A kind says how one group comes into a lane.</summary>
public abstract class Formation : MEWaves
{
    const float laneWidth = 2 * KzConst.battleKzmoveChannelHalfWidth;

    /// <summary>What is announced after every wave but the last.</summary>
    protected abstract string messageKey { get; }

    protected abstract IEnumerator _CreateUnit(int chl);

    protected override void _BuildGroup(int chl) => KzBattle.monoInstance.Run(_CreateUnit(chl));

    protected override IEnumerator GenWave() => rhythm.Repeat(BuildWave, () =>
    {
        if (showMsg) TavoMsgScrollManager.ShowSceneMsgWithKey(messageKey);
        return Wait.Seconds(rhythm.interval);
    });

    // Where the i-th ship of a row stands, from the middle outwards.

    /// <summary>An even row leans to the right: 0, +s, -s, +2s.</summary>
    public static float CentreFirst(int i, int rowLength) => laneWidth / rowLength * (i % 2 == 1 ? (i + 1) / 2 : -(i / 2));

    /// <summary>An even row has no ship in the middle: -s/2, +s/2, -3s/2, +3s/2.</summary>
    public static float Balanced(int i, int rowLength)
    {
        if (rowLength % 2 == 1) return CentreFirst(i, rowLength);
        var step = laneWidth / (rowLength + 1);
        return i % 2 == 1 ? step * i / 2 : -step * (i + 1) / 2;
    }
}
