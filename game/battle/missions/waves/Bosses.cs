using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Waves of up to four bosses of the line's first ship. The next wave waits until no enemy boss lives, whoever has sent it.</summary>
public abstract class BossWaves : MEWaves
{
    const float breathTime = 0.5f;

    // Where the bosses of a group stand: beside the middle of the lane, and behind the start line.
    protected abstract Vector2[] three { get; }
    protected abstract Vector2[] four { get; }

    Vector2[] places => count[0] switch
    {
        <= 1 => [new(0, 0)],
        2 => [new(-200, 0), new(200, 0)],
        3 => three,
        4 => four,
        _ => [],
    };

    /// <summary>Counts only the bosses that will really come; waves without end cannot all be beaten, and count as none.</summary>
    public override int GetBossCount() => Math.Max(rhythm.maxWave, 0) * places.Length * (genInAll ? Kz2BattleMain.chlCount : 1);

    protected override IEnumerator GenWave() => rhythm.Repeat(SendWave, AwaitNext);

    void SendWave()
    {
        BuildWave();
        if (showMsg) TavoMsgScrollManager.ShowSceneMsgWithKey("EventBoss");
    }

    IEnumerator AwaitNext()
    {
        yield return Wait.Seconds(rhythm.interval);
        while (KzBattle.statistics.enemy1BossAlive > 0) yield return null;
        yield return Wait.Seconds(breathTime);
    }

    protected override void _BuildGroup(int chl)
    {
        if (Kz2BattleMain.instance == null) return;
        foreach (var place in places) SendBoss(chl, place);
    }

    protected virtual void SendBoss(int chl, Vector2 place) => Kz2BattleMain.instance.CreateUnitME(1, info[0], chl, place.X, place.Y, true);

    /// <summary>The enemy's turrets cannot be hurt while a boss lives.</summary>
    protected static void GuardTurrets()
    {
        if (Kz2BattleMain.instance != null) Kz2BattleMain.instance.eventTurretShieldLock = KzBattle.statistics.enemy1BossAlive != 0;
    }
}

public class MEBoss : BossWaves
{
    protected override Vector2[] three => [new(-250, 0), new(0, -250), new(250, 0)];
    protected override Vector2[] four => [new(-150, 0), new(150, 0), new(-300, -300), new(300, -300)];
    protected override int[] LaneOrder() => [1, 0, 2];

    public override void OnUpdate() => GuardTurrets();
}

/// <summary>Lesser bosses, who do not guard the turrets.</summary>
public class MEBossMini : BossWaves
{
    protected override Vector2[] three => [new(-300, 0), new(0, -350), new(300, 0)];
    protected override Vector2[] four => [new(-150, 0), new(150, 0), new(-350, -350), new(350, -350)];
}

/// <summary>A boss that comes alone has a medic, the line's second ship, in each of the outer lanes.</summary>
public class MEBossSpecial : BossWaves
{
    protected override Vector2[] three => [new(-250, 0), new(0, 0), new(250, 0)];
    protected override Vector2[] four => [new(-150, 0), new(150, 0), new(-300, -200), new(300, -200)];

    public override void OnUpdate() => GuardTurrets();

    protected override void SendBoss(int chl, Vector2 place)
    {
        var boss = Kz2BattleMain.instance.CreateUnitME(1, info[0], chl, place.X, place.Y, false);
        if (boss == null || count[0] > 1) return;
        SendMedic(0, boss);
        SendMedic(2, boss);
    }

    void SendMedic(int lane, Unit boss)
    {
        var medic = Kz2BattleMain.instance.CreateUnit(1, info[1], lane, 0, true, 0, true);
        if (medic != null) KzUnitAI.Create<KzUnitAI_MedicToBoss>(medic).SetBoss(boss);
    }
}
