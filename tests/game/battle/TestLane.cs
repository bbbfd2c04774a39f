using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>
/// A battlefield without a window or a mission: real units, two bases, and time that passes only when the test says so.
/// Friends are side 0 and look up, foes look down. A unit's lane follows from its x: -800, 0 or 800.
/// </summary>
sealed partial class TestLane : IDisposable
{
    public const float FrameTime = 1 / 60f;

    /// <summary>A ship that has neither shield, plate nor skill.</summary>
    public const string PlainShip = "Human_Cruiser";

    sealed class Host : Component;

    public readonly PlayerData[] Players = [NewPlayer(0, KzConst.playerFaction), NewPlayer(1, KzConst.alienFaction)];

    /// <summary>The bases by side; they are there only in a lane battle.</summary>
    public readonly BaseHull[] Bases = new BaseHull[2];

    /// <param name="state">Any other kind of battle has one wide lane, and bases that cannot be hit.</param>
    /// <param name="turret">What stands on all six bases.</param>
    public TestLane(GameState state = GameState.BattleKz, string turret = "")
    {
        Tables.Load();
        TavoRandom.Rewind();
        KzBattle.Clear();
        Common.InitScene(state, "KzBattle");
        (KzBattle.player0, KzBattle.player1, KzBattle.players) = (Players[0], Players[1], Players);
        KzBattle.monoInstance = new SceneObject("TestLane").Add<Host>();
        KzBattle.gameMode = KzGameMode.Mission;
        if (state != GameState.BattleKz)
        {
            KzBattle.InitBattleCruise([EmptyBase(0), EmptyBase(1)], LaneList.ForBothSides(1));
            return;
        }
        foreach (var player in Players)
        {
            Bases[player.playerId] = new SceneObject("Base").Add<BaseHull>();
            Bases[player.playerId].Init(player, "Human_Base", 1, 0, turret, 1, 0);
        }
        KzBattle.InitBattleKz(Bases, LaneList.ForBothSides(KzConst.battleKzMoveChannelCount), [[], []]);
    }

    static PlayerData NewPlayer(int side, int faction)
    {
        var player = new PlayerData();
        player.LoadDefaultComputer(side, faction);
        player.customUnits = new();
        return player;
    }

    Unit EmptyBase(int side)
    {
        var unit = new SceneObject().Add<EmptyUnit>();
        unit.Init(Players[side], "EmptyBase");
        unit.ResetPosition(new Vector2(0, side == 0 ? -KzConst.battleCruiseBasePosY : KzConst.battleCruiseBasePosY), 0);
        return unit;
    }

    public void Dispose()
    {
        UnitManager.Clear();
        KzBattle.EndGame();
        Common.InitScene(GameState.Lobby, "KzLobby");
    }

    // ---- ships that lie still and hold their fire; their skills and buffs work ----

    public SimpleUnit Friend(string name = PlainShip, float x = 0, float y = 0, int level = 1) => Moored(0, name, x, y, level);
    public SimpleUnit Foe(string name = PlainShip, float x = 0, float y = 300, int level = 1) => Moored(1, name, x, y, level);

    /// <summary>A plain ship with that hull and no defence.</summary>
    public SimpleUnit Friend(int hp, int? curHp = null, float x = 0, float y = 0) => WithHull(Friend(PlainShip, x, y), hp, curHp);
    public SimpleUnit Foe(int hp, int? curHp = null, float x = 0, float y = 300) => WithHull(Foe(PlainShip, x, y), hp, curHp);

    SimpleUnit Moored(int side, string name, float x, float y, int level)
    {
        var unit = UnitManager.CreateSimpleUnit(Players[side], name, level, 0, false);
        Place(unit, x, y, nameof(KzUnitAI), KzUnitAI.Stop);
        return unit;
    }

    static SimpleUnit WithHull(SimpleUnit unit, int hp, int? curHp)
    {
        unit.hp = hp;
        unit.curHp = curHp ?? hp;
        unit.defence = 0;
        unit.hpRps = 0;
        return unit;
    }

    // ---- ships that fly and fight ----

    /// <param name="ai">None for the pilot that its config names.</param>
    public SimpleUnit Launch(int side, string name = PlainShip, float x = 0, float y = 0, string ai = null, int command = KzUnitAI.KzMove)
    {
        var unit = UnitManager.CreateSimpleUnit(Players[side], name, 1, 0, false);
        Place(unit, x, y, ai ?? KzUnitConfigDefine.Get(name)?.ai ?? nameof(KzUnitAI), command);
        return unit;
    }

    /// <summary>A ready-made ship of parts.</summary>
    public PrefabUnit Flagship(int side, string name = "Human_S0206", float x = 0, float y = 0, string ai = "KzUnitAI_Super",
        int command = KzUnitAI.KzMove)
    {
        var unit = UnitManager.CreatePrefabUnit(Players[side], name, 1, 0, false);
        Place(unit, x, y, ai, command);
        return unit;
    }

    /// <summary>Puts any unit into the battle, as the scenes do. Unless it has an entry run to make, it is valid at once.</summary>
    public KzUnitAI Place(Unit unit, float x, float y, string ai, params int[] commands)
    {
        var side = unit.playerId;
        var lane = KzBattle.isBattleKz ? Math.Clamp(Maths.Round(x / 800) + 1, 0, 2) : 0;
        unit.ResetPosition(new Vector2(x, y), side == 0 ? 0 : 180);
        var pilot = KzUnitAI.Create(unit, ai);
        pilot.Init(KzBattle.GetBase(1 - side, lane), side, lane);
        foreach (var command in commands) pilot.PushCmd(command);
        pilot.isEntered = commands is not [KzUnitAI.KzEnter or KzUnitAI.KzCruiseEnter or KzUnitAI.KzMovieEnter, ..];
        if (pilot.isEntered) unit.Valid();
        KzBattle.AddUnit(unit, pilot);
        return pilot;
    }

    /// <summary>A ship that another one has launched.</summary>
    public Unit Summon(Unit summoner, string name, float x, float y) =>
        KzBattle.CreateUnitSummon(summoner, name, new Vector2(x, y), summoner.rotateZ);

    /// <summary>Replaces what a unit's pilot was told: <c>Order(ship, KzUnitAI.Hold)</c> lets a moored ship shoot.</summary>
    public static void Order(Unit unit, int command)
    {
        var pilot = unit.Get<KzUnitAI>();
        pilot.EndCmd();
        pilot.ClearCmd();
        pilot.PushCmd(command);
    }

    // ---- time ----

    public void Frame(float time = FrameTime)
    {
        KzBattle.gameTimer += time;
        for (var side = 0; side < 2; side++)
        {
            foreach (var lane in KzBattle.chlUnits[side])
            {
                LaneList.RemoveGone(lane, side, nameof(TestLane));
                LaneList.Sort(lane, side);
            }
        }
        GameLoop.Step(time);
    }

    public void Step(float seconds)
    {
        for (var frames = Maths.Round(seconds / FrameTime); frames > 0; frames--) Frame();
    }

    /// <summary>Plays until the condition holds, and returns how long that took. The test fails when it takes too long.</summary>
    public float Until(Func<bool> isSo, float atMost = 30)
    {
        var frames = 0;
        for (; !isSo(); frames++)
        {
            Assert.True(frames * FrameTime < atMost, $"Still not so after {atMost} s.");
            Frame();
        }
        return frames * FrameTime;
    }

    /// <summary>Destroys a unit and waits until its pool hands it out again.</summary>
    public void Bury(Unit unit)
    {
        unit.curHp = 0;
        Until(() => unit.isFree);
        Step(3.1f);
    }
}
