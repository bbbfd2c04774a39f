using System.Collections;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// Reinforcements in a breakthrough, once the march has got to a certain point:
/// <c>kind, ship, count, seconds to the first wave, interval, waves (0 for one, below 0 without end)</c>.
/// </summary>
[Fields("ship whole number number whole")]
public abstract class SimpleMissionWaves : MissionEvent
{
    const float shipGap = 0.1f;

    public DataGenericUnit info;
    public int count;
    public readonly Rhythm rhythm = new();

    protected abstract bool hasBegun { get; }

    public override void OnStartSimple(KzMissionSimpleList.Mission mission, string paramStr)
    {
        var line = new EventLine(paramStr);
        info = new DataGenericUnit(line.Text(1), mission.level, mission.star);
        count = line.Int(2);
        rhythm.delay = line.Float(3);
        rhythm.interval = line.Float(4);
        rhythm.maxWave = line.Int(5);
        if (rhythm.maxWave == 0) rhythm.maxWave = 1;
        KzBattle.monoInstance.Run(GenWave());
    }

    IEnumerator GenWave()
    {
        while (!hasBegun) yield return null;
        yield return rhythm.Repeat(() => KzBattle.monoInstance.Run(BuildGroup()));
    }

    IEnumerator BuildGroup()
    {
        for (var i = 0; i < count; i++)
        {
            KzBattleSimpleMain.instance.CreateEnemyUnit(info, false, 0);
            yield return Wait.Seconds(shipGap);
        }
    }
}

public class MESWaveBoss : SimpleMissionWaves
{
    protected override bool hasBegun => KzBattleSimpleMain.instance.enemyBossActive;
}

public class MESWaveTime : SimpleMissionWaves
{
    protected override bool hasBegun => KzBattleSimpleMain.instance.isMainUnitStart;
}
