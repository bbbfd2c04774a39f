using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <param name="way">The unit's lane.</param>
public delegate void KzUnitCreatedDelegate(Unit unit, int way);

/// <summary>
/// The battle that is on, of whatever kind. Side 0 is the player and flies up, side 1 the enemy; the middle line is y = 0.
/// Units come and go in KzBattle.Units.cs; what they leave behind is in loot/KzBattle.Drops.cs.
/// </summary>
public static partial class KzBattle
{
    public const int noWinner = -1;

    public static PlayerData player0, player1;
    public static PlayerData[] players;

    /// <summary>The owner of what belongs to neither side.</summary>
    public static PlayerData playerNone;

    /// <summary>The scene script: tasks that run on it end with the battle.</summary>
    public static Component monoInstance;

    /// <summary>Casts the skills of the environment.</summary>
    public static EmptyUnit envUnit;
    public static Part envPart;

    /// <summary>Holds the boxes of loot.</summary>
    public static SceneObject miscNode;

    // The bases, by side, then by lane.
    public static Unit[][] baseUnits = new Unit[2][];
    public static int midUnitIdx;
    public static SimpleUnitTurret[][] baseTurrets = new SimpleUnitTurret[2][];

    /// <summary>The pilots who keep to no lane, by side. Only the lane battle has them.</summary>
    public static TavoLinkedList<KzUnitAI>[] otherUnits;

    /// <summary>The pilots in the lanes, by side and lane, the foremost first.</summary>
    public static TavoLinkedList<KzUnitAI>[][] chlUnits;

    /// <summary>The pilots whose units were found freed while still in a lane, by side.</summary>
    public static TavoLinkedList<KzUnitAI>[] errorUnits;

    public static KzBattleLoot loot;
    public static KzBattleStatistics statistics;

    public static float battleFieldMaxHalfY, battleFieldMaxHalfX, battleFieldHalfY, battleFieldHalfX;

    public static int missionId { get; set; }
    public static int diffcult { get; set; }
    public static KzGameMode gameMode { get; set; }

    /// <summary>The time limit in seconds.</summary>
    public static int gameTime { get; set; }

    /// <summary>The seconds that have passed.</summary>
    public static float gameTimer { get; set; }
    public static int winner { get; set; } = noWinner;

    public static bool multiChannel { get; private set; }
    public static bool hasTurret { get; private set; }

    /// <summary>Whether the result is shown, or the player is leaving.</summary>
    public static bool isGameEnd { get; private set; }

    /// <summary>Whether the battle is decided: nothing acts or is launched any more.</summary>
    public static bool isGameStop { get; internal set; }
    public static bool isGamePause { get; private set; }

    /// <summary>Whether the battle is fought in three lanes.</summary>
    public static bool isBattleKz { get; internal set; }
    public static bool inBattle { get; private set; }

    /// <summary>Called with the number of enemy bosses that have come so far.</summary>
    public static Action<int> onEnemy1BossCreate;

    /// <summary>Nothing calls it at present.</summary>
    public static Action<int> onEnemy1BossDead;
    public static KzUnitCreatedDelegate onUnitCreatedPlayer0, onUnitCreatedEnemy1;

    // A counter for scripts that report by themselves; the game never reads it.
    public static int autoReportCount;
    public static float autoReportTime;

    /// <summary>Every battle scene begins with this.</summary>
    public static void Clear()
    {
        monoInstance = null;
        envUnit = null;
        envPart = null;
        chlUnits = null;
        loot = null;
        statistics = null;
        baseUnits = new Unit[2][];
        baseTurrets = new SimpleUnitTurret[2][];
        missionId = 0;
        diffcult = 0;
        gameMode = KzGameMode._None;
        gameTime = 0;
        gameTimer = 0;
        winner = noWinner;
        multiChannel = hasTurret = isGameStop = isBattleKz = false;
        onEnemy1BossCreate = onEnemy1BossDead = null;
        onUnitCreatedPlayer0 = onUnitCreatedEnemy1 = null;
    }

    // ---- the kinds of battle ----

    public static void InitBattleKz(BaseHull[] baseHulls, TavoLinkedList<KzUnitAI>[][] chlUnits, TavoLinkedList<KzUnitAI>[] otherUnits)
    {
        Begin(hasThreeLanes: true, chlUnits, otherUnits);
        SetField(KzConst.battleFieldHalfX, KzConst.battleFieldHalfY, KzConst.battleFieldMaxHalfX, KzConst.battleFieldMaxHalfY);
        for (var side = 0; side < 2; side++)
        {
            baseUnits[side] = [.. baseHulls[side].unitBase];
            baseTurrets[side] = [.. baseHulls[side].unitBase.Select(laneBase => laneBase.turret)];
        }
    }

    /// <summary>For cruise battles, five against five and drills: the widest field.</summary>
    public static void InitBattleCruise(Unit[] baseUnits, TavoLinkedList<KzUnitAI>[][] chlUnits)
    {
        BeginSingleLane(baseUnits, chlUnits);
        SetField(KzConst.battleP5v5FieldHalfX, KzConst.battleP5v5FieldHalfY,
            KzConst.battleP5v5FieldMaxHalfX, KzConst.battleP5v5FieldMaxHalfY);
    }

    /// <summary>Nothing uses it at present; five against five calls <see cref="InitBattleCruise"/>.</summary>
    public static void InitBattleP5v5(Unit[] baseUnits, TavoLinkedList<KzUnitAI>[][] chlUnits)
    {
        BeginSingleLane(baseUnits, chlUnits);
        SetField(KzConst.battleCruiseFieldHalfX, KzConst.battleCruiseFieldHalfY,
            KzConst.battleCruiseFieldMaxHalfX, KzConst.battleCruiseFieldMaxHalfY);
    }

    public static void InitSimple(Unit[] baseUnits, TavoLinkedList<KzUnitAI>[][] chlUnits)
    {
        BeginSingleLane(baseUnits, chlUnits);
        SetField(KzConst.battleSimpleFieldHalfX, KzConst.battleSimpleFieldHalfY,
            KzConst.battleSimpleFieldMaxHalfX, KzConst.battleSimpleFieldMaxHalfY);
    }

    static void BeginSingleLane(Unit[] bases, TavoLinkedList<KzUnitAI>[][] lanes)
    {
        Begin(hasThreeLanes: false, lanes, null);
        baseUnits = [[bases[0]], [bases[1]]];
        baseTurrets = [[null], [null]];
    }

    static void Begin(bool hasThreeLanes, TavoLinkedList<KzUnitAI>[][] lanes, TavoLinkedList<KzUnitAI>[] offLane)
    {
        inBattle = true;
        autoReportCount = 0;
        autoReportTime = -1;
        isGameEnd = isGamePause = false;
        multiChannel = hasTurret = isBattleKz = hasThreeLanes;
        midUnitIdx = hasThreeLanes ? 1 : 0;
        chlUnits = lanes;
        otherUnits = offLane;
        errorUnits = [[], []];
        loot = new KzBattleLoot(hasThreeLanes);
        statistics = new KzBattleStatistics();

        playerNone = new PlayerData();
        playerNone.LoadNone();
        envUnit = new SceneObject { Position2 = new Vector2(KzConst.battleFaraway) }.Add<EmptyUnit>();
        envUnit.Init(playerNone, "Env");
        envPart = envUnit.Get<Part>();
        miscNode = new SceneObject("Misc");
        KzAudioPlayer.BossClear();
    }

    static void SetField(float halfX, float halfY, float maxHalfX, float maxHalfY)
    {
        battleFieldHalfX = halfX;
        battleFieldHalfY = halfY;
        battleFieldMaxHalfX = maxHalfX;
        battleFieldMaxHalfY = maxHalfY;
    }

    // ---- its course ----

    public static void StopGame() => isGameStop = true;

    public static void EndGame()
    {
        isGameEnd = true;
        inBattle = false;
    }

    public static void PauseGame(bool pause) => isGamePause = pause;

    public static void Enemy1BossCreate()
    {
        statistics.enemy1BossCreated++;
        statistics.enemy1BossAlive++;
        onEnemy1BossCreate?.Invoke(statistics.enemy1BossCreated);
    }

    public static void Enemy1BossDead()
    {
        statistics.enemy1BossAlive--;
        statistics.enemy1BossDead++;
    }

    // ---- the field ----

    public static Unit GetBase(int playerId, int channel) => baseUnits[playerId][channel];
    public static Unit GetBase(int playerId) => GetBase(playerId, midUnitIdx);
    public static Part GetBasePart(int playerId, int channel) => GetBase(playerId, channel).Get<Part>();
    public static Part GetBasePart(int playerId) => GetBasePart(playerId, midUnitIdx);
    public static SimpleUnitTurret GetBaseTurret(int playerId, int channel) => baseTurrets[playerId][channel];

    public static bool IsOutOfBattleField(Vector2 pos, float add) => MathF.Abs(pos.X) > battleFieldHalfX + add || IsOutOfBattleFieldY(pos.Y, add);
    public static bool IsOutOfBattleFieldY(float y, float add) => MathF.Abs(y) > battleFieldHalfY + add;

    public static bool IsOutOfBattleFieldMax(Vector2 pos, float add) =>
        MathF.Abs(pos.X) > battleFieldMaxHalfX + add || IsOutOfBattleFieldYMax(pos.Y, add);
    public static bool IsOutOfBattleFieldYMax(float y, float add) => MathF.Abs(y) > battleFieldMaxHalfY + add;

    public static float GetChannelPosX(int channel) => isBattleKz ? KzConst.battleKzmoveChannelPosX[channel] : 0;
    public static float GetChannelHalfWidth() => isBattleKz ? KzConst.battleKzmoveChannelHalfWidth : 0;
}
