using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>The captain, back in a mission for one of its stars, who cares for nothing else but winning.</summary>
public class StarHunter : Captain
{
    public MissionQuestType Star { get; set; }

    bool HoldsTurrets => Star == MissionQuestType.TurretLive;
    bool Hurries => Star == MissionQuestType.WinInTime;

    // To save the turrets, attacks are met in the open. In a hurry they may come close.
    protected override float HomeLine => HoldsTurrets ? -300 : Hurries ? -1400 : base.HomeLine;
    protected override float TurretWorth => HoldsTurrets ? 4 : Hurries ? 20 : base.TurretWorth;

    // By now the captain has learned which lane is best.
    protected override float Promise(int lane) => base.Promise(lane) + (lane == MendingLane ? 5 : 0);

    // The dearer the ships, the fewer there are to lose.
    protected override float Merit(Kz2BattleUnitButton button, int lane) =>
        base.Merit(button, lane) + (Star == MissionQuestType.PlayerShipDead ? Purse.PriceOf(button.unitIdx) / 3f : 0);

    // A base would not outlast its first turret for long, so two of them are brought down together.
    protected override int ChoosePush(int lane) => Star == MissionQuestType.EnemyTurretKill
        ? lanes.OrderBy(TurretLeft).Take(2).MaxBy(one => TurretLeft(one) * 30 + Strength(1, one) - Strength(0, one))
        : base.ChoosePush(lane);

    static float TurretLeft(int lane) => Turret(1, lane) is { } turret ? (float)turret.curHp / turret.hp : -10;
}
