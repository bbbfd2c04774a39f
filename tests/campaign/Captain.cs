using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>
/// Commands a lane battle as a sensible person would: meets a threat at the gates, otherwise saves up and pushes one lane, picks
/// the ships that beat what is in sight, and uses flagship, commander and skill when they are ready. Does only what the
/// display's buttons allow, and throws no dice.
/// </summary>
public class Captain : Component
{
    /// <summary>Nobody drags ships faster than this.</summary>
    const float SecondsBetweenOrders = 1.5f;

    /// <summary>Points to gather for a push: single ships die alone.</summary>
    const int PushSize = 6;

    /// <summary>The build points of ships that fill a lane: behind them the next ones only queue.</summary>
    const int FullLane = 45;

    /// <summary>
    /// The right-hand lane, in which the ships of whoever holds it are mended. The captain hunts there first, but does not plan to hold it.
    /// </summary>
    protected const int MendingLane = 2;

    const int MiddleLane = 1;

    protected static readonly int[] lanes = [MiddleLane, 0, 2];

    /// <summary>How many percent more the captain's ships withstand and strike. It stands for what a better player would make of them.</summary>
    public static int Skill { get; set; }

    readonly int[] pointsSpent = new int[4];
    float nextOrder;
    int pushLane = MiddleLane;

    /// <summary>An enemy that comes nearer to the base than this threatens it.</summary>
    protected virtual float HomeLine => -800;

    /// <summary>Build points of attackers that are left to a turret.</summary>
    protected virtual float TurretWorth => 10;

    protected static Kz2BattleMain Battle => Kz2BattleMain.instance;
    protected static Kz2PlayerBuilding Purse => Battle.player0Building;
    protected static Kz2BattleUnitButton[] Buttons => Battle.uiPlay.buttonUnits;
    protected static Kz2BattleUnitButton[] ShipButtons => [.. Buttons.Where(button => !button.isSkillUnit && !button.disable)];

    /// <summary>Puts a captain into the battle that is loaded, for as long as that lasts.</summary>
    public static T Board<T>() where T : Captain, new() => Battle.Object.GetOrAdd<T>();

    protected override void Created()
    {
        if (Skill != 0) KzBattle.onUnitCreatedPlayer0 += (ship, _) => Lead(ship);
    }

    static void Lead(Unit ship)
    {
        ship.curHp = ship.hp += ship.hp * Skill / 100;
        Buff.CreateAndAdd<WellLed>(ship, null, "WellLed");
    }

    sealed class WellLed : StatBuff
    {
        protected override void Measure() => attackPercent = Skill;
    }

    protected override void Frame()
    {
        if (!Battle.initBattleOK || KzBattle.isGameStop || KzBattle.gameTimer < nextOrder) return;
        if (GiveOrder()) nextOrder = KzBattle.gameTimer + SecondsBetweenOrders;
        else nextOrder = KzBattle.gameTimer + SecondsBetweenOrders / 3;
    }

    /// <returns>False when there was nothing to do.</returns>
    protected virtual bool GiveOrder()
    {
        pushLane = ChoosePush(pushLane);
        pushLane = LaneWith(pilot => pilot is KzUnitAI_MedicToBoss) ?? LaneWith(pilot => KzUtils.IsBoss(pilot.unit)) ??
            LaneWith(pilot => pilot is KzUnitAI_TowerBase) ?? pushLane;
        var threatened = lanes.Where(lane => !IsRace && Threat(lane) > 0).OrderByDescending(Threat).Cast<int?>().FirstOrDefault();
        var lane = threatened ?? pushLane;
        return CastSkill() || SendFlagship(pushLane) || SendCommander(pushLane) || SendShips(lane, isUrgent: threatened != null);
    }

    // The captain stays with a push for as long as one of its ships lives, and more can get to the front.
    protected virtual int ChoosePush(int lane) =>
        Ships(0, lane).Any() && !IsFull(lane) ? lane : lanes.MaxBy(one => (!IsFull(one), Promise(one)));

    // ---- what the captain sees ----

    /// <summary>Against pirates there is no time to defend, and the outer lanes are faster.</summary>
    static bool IsRace => KzBattle.gameMode == KzGameMode.Pirate;

    static IEnumerable<Unit> Ships(int side, int lane) => KzBattle.chlUnits[side][lane].Select(ai => ai.unit);

    static float Strength(Unit ship) => (KzUnitConfigDefine.Get(ship.unitName)?.strength ?? 15) * ship.curHp / ship.hp;
    protected static float Strength(int side, int lane) => Ships(side, lane).Sum(Strength);
    static bool IsFull(int lane) => Ships(0, lane).Where(ship => ship is SimpleUnit).Sum(Strength) >= FullLane;
    static bool HasTurret(int side, int lane) => Turret(side, lane) != null;

    /// <summary>The turret of a side in a lane; null when it has fallen.</summary>
    protected static Unit Turret(int side, int lane) =>
        KzBattle.GetBaseTurret(side, lane) is var turret && turret != null && turret.isAlive ? turret : null;

    // No turret falls while a boss or a watch tower stands, and no boss while it is being mended: so those are hunted first, one lane after another.
    int? LaneWith(Func<KzUnitAI, bool> isPrey) =>
        lanes.Prepend(pushLane).Prepend(MendingLane).Where(lane => !IsFull(lane) && KzBattle.chlUnits[1][lane].Any(isPrey))
            .Cast<int?>().FirstOrDefault();

    // What one of the enemy's ships is worth against one of the captain's: both hull and guns grow by a tenth a level.
    static float EnemyWorth => MathF.Pow((9f + Battle.mission.level) / (9f + KzWorldData.playerBase.level), 2);

    // How much stronger than the lane's defenders the enemies in it are, once they are near.
    float Threat(int lane)
    {
        var isNear = Ships(1, lane).Any(ship => ship.position.Y < HomeLine);
        return isNear ? Strength(1, lane) * 1.2f * EnemyWorth - Strength(0, lane) - (HasTurret(0, lane) ? TurretWorth : 0) : 0;
    }

    // How promising an attack in the lane is. Best is a lane whose turret is gone, then one where little is in the way.
    protected virtual float Promise(int lane) =>
        (HasTurret(1, lane) ? 0 : 20) + Strength(0, lane) - Strength(1, lane) / 2 + (IsRace && lane != MiddleLane ? 5 : 0);

    // ---- orders ----

    bool CastSkill() => CastSkill(lanes.MaxBy(one => (Threat(one) > 0, Strength(1, one))));

    protected static bool CastSkill(int lane)
    {
        var button = Battle.uiPlay.buttonSkill;
        if (!button.canCast || IsLocked(button) || Strength(1, lane) < 8) return false;
        button.skill.castChannel = lane;
        button.skill.castPosition = Ships(1, lane).Aggregate(Vector2.Zero, (sum, ship) => sum + ship.position) / Ships(1, lane).Count();
        return button.skill.Cast();
    }

    // A lesson keeps a button until it has explained it, and would wait for its first use after that.
    static bool IsLocked(LaunchButton button) => button.Get<CanvasGroup>() is var group && group != null && !group.CatchesHits;

    protected static bool SendFlagship(int lane)
    {
        var button = Battle.uiPlay.buttonCustomUnit;
        if (button.disable || IsLocked(button) || !Purse.CanCreateCustomUnit) return false;
        Purse.CreateCustomUnit(lane, KzBattle.GetChannelPosX(lane));
        return true;
    }

    protected static bool SendCommander(int lane) =>
        Array.Find(Buttons, button => button.isSkillUnit && button.CanBuild(1)) is { } commander && Launch(commander, lane, 1);

    bool SendShips(int lane, bool isUrgent)
    {
        var choices = ShipButtons;
        if (choices.Length == 0 || !isUrgent && Purse.point < PushSize) return false;

        var best = choices.MaxBy(button => Merit(button, lane));
        var count = Purse.MaxBuildCount(best.unitIdx);
        if (count == 0) return false;
        pointsSpent[best.unitIdx] += count * Purse.PriceOf(best.unitIdx);
        return Launch(best, lane, count);
    }

    // How well a ship does against what is in the lane; among equals, the one bought least.
    protected virtual float Merit(Kz2BattleUnitButton button, int lane)
    {
        var own = SimpleUnitDefine.GetDefenceType(button.unitName);
        var edge = Ships(1, lane).Sum(enemy => Strength(enemy) * Edge(own, enemy.defenceType)) / Math.Max(Strength(1, lane), 6);
        return edge - (float)pointsSpent[button.unitIdx] / Math.Max(pointsSpent.Sum(), 1);
    }

    static int Edge(DefenceType own, DefenceType enemy) => Beats(own, enemy) ? 1 : Beats(enemy, own) ? -1 : 0;

    public static bool Beats(DefenceType a, DefenceType b) => (a, b) is
        (DefenceType.Light, DefenceType.Heavy) or (DefenceType.Heavy, DefenceType.Middle) or (DefenceType.Middle, DefenceType.Light);

    protected static bool Launch(Kz2BattleUnitButton button, int lane, int count) => Purse.CreateUnit(button.unitIdx, lane, count, 0) > 0;
}
