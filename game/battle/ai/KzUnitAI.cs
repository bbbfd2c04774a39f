using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The pilot of a unit: a queue of commands, of which the first decides in every frame where the unit flies and what it
/// shoots at. The commands are in KzUnitAI.Commands.cs and KzUnitAI.Entries.cs, its eyes in KzUnitAI.Targets.cs.
/// Other kinds of pilots derive from it, and are named in the units' configs.
/// </summary>
[Order(-20)]
public partial class KzUnitAI : Component
{
    public const int InvalidCmd = 0, KzMove = 0, Hold = 1, Stop = 2, KzEnter = 3, FreeAttack = 4;
    public const int KzSimpleEnter = 31, KzMovieEnter = 41, KzCruiseEnter = 51, KzCruiseWaitStart = 52;

    /// <summary>
    /// One command in a pilot's queue. Only scripts give it a target or a time; the game's own commands have just a type.
    /// </summary>
    public class Cmd(int cmdType, float duration)
    {
        public int cmdType = cmdType;
        public Unit tragetUnit;
        public Vector2 targetPos;
        public float duration = duration, timer = duration;

        /// <summary>Lets some time pass. True while the command may go on.</summary>
        public bool timesUp(float time) => duration <= 0 || (timer -= time) > 0;
    }

    /// <summary>One frame of a command. False ends it.</summary>
    public delegate bool CmdUpdate(Cmd cmd, bool isFirstFrame);

    static readonly Cmd holding = new(Hold, 0);

    public Unit unit;
    public Unit summonerUnit;

    /// <summary>Its side, 0 or 1, and its lane, -1 for none.</summary>
    public int player, channel;
    public bool isOtherUnit;

    /// <summary>Whether the unit's entry run is over.</summary>
    public bool isEntered = true;

    /// <summary>What the unit counts towards its side's points on the field; -1 for bosses and flagships, which do not count.</summary>
    public int buildPoint;

    // Marks for scripts to read; the game itself never asks for them.
    public bool specialMoveMode, isMiniUnit, outOfBattleField;

    /// <summary>Where the advance ends in a cruise battle.</summary>
    public float cruiseMoveEnd;

    /// <summary>Where the advance ends in all other battles: at the line of the enemy's base. Its sign says which way is forward.</summary>
    protected float moveEndPosY;
    protected float randomFactor;
    protected Unit enemyBase;
    protected SimpleUnitTurret enemyTurret;

    /// <summary>The unit's weapon; none on a ship of parts, whose guns look after themselves.</summary>
    protected Weapon _weapon;

    readonly Dictionary<int, CmdUpdate> m_CmdList = [];
    readonly Queue<Cmd> m_CmdQueue = [];
    bool m_CmdChange = true;
    bool isCountedAsBoss, isInBossMusic, hasFailed;
    SceneObject hpBar;

    // ---- making ----

    /// <summary>The unit's pilot: of that class or, after "Lua_", of that script; the plain one when there is neither.</summary>
    public static KzUnitAI Create(Unit unit, string aiName)
    {
        if (aiName.StartsWith(ScriptedKind.Prefix, StringComparison.Ordinal)) return CreateScripted(unit, aiName);
        if (Registry<KzUnitAI>.Has(aiName)) return Create(unit, Registry<KzUnitAI>.Find(aiName));
        TavoLog.Warning($"Create KzUnitAI fail : {aiName}:there is no such class");
        return Create<KzUnitAI>(unit);
    }

    public static T Create<T>(Unit unit) where T : KzUnitAI => (T)Create(unit, typeof(T));

    /// <summary>A unit has one pilot. The one of its last life stays if it is of this class, and is replaced otherwise.</summary>
    public static KzUnitAI Create(Unit unit, Type type)
    {
        if (unit.Get<KzUnitAI>() is { } former)
        {
            if (former.GetType() == type) return former;
            former.Destroy();
        }
        return (KzUnitAI)unit.Object.Add(type);
    }

    static KzUnitAI CreateScripted(Unit unit, string aiName)
    {
        var className = aiName[ScriptedKind.Prefix.Length..];
        if (unit.Get<KzUnitAILua>() is { } former && former.className != className) former.Destroy();
        try
        {
            var ai = Create<KzUnitAILua>(unit);
            ai.LuaAwake(className);
            return ai;
        }
        catch (Exception error)
        {
            TavoLog.Warning($"Create KzUnitAI(lua) fail : {aiName}:{error.Message}");
            return Create<KzUnitAI>(unit);
        }
    }

    protected override void Created()
    {
        unit = Get<Unit>();
        if (unit is SimpleUnit simple) _weapon = simple.weapon;
        RegCmd(KzMove, CmdUpdate_KzMove);
        RegCmd(Hold, CmdUpdate_Hold);
        RegCmd(Stop, CmdUpdate_Stop);
        RegCmd(KzEnter, CmdUpdate_KzEnter);
        RegCmd(FreeAttack, CmdUpdate_FreeAttack);
        RegCmd(KzCruiseEnter, CmdUpdate_KzCruiseEnter);
        RegCmd(KzCruiseWaitStart, CmdUpdate_KzCruiseWaitStart);
        RegCmd(KzMovieEnter, CmdUpdate_KzMovieEnter);
        RegCmd(KzSimpleEnter, CmdUpdate_KzSimpleEnter);
        CreateHpBar();
    }

    public virtual void CreateHpBar()
    {
        if (hpBar != null) return;
        if (unit.isAssemblyUnit) NewHpBar<UnitHpBarAdvCustom>("UnitHpBarAdvCustom").Init(unit);
        else if (unit.isVeryLarge || unit.unitSize == UnitSize.Large && KzUtils.IsBoss(unit)) NewHpBar<UnitHpBarAdv>("UnitHpBarAdv").Init(unit);
        else NewHpBar<UnitHpBarSimpleAdv>("UnitHpBarSimple").Init(unit);
    }

    /// <summary>What stands still has a bar for its hull alone.</summary>
    protected void CreateHullBar()
    {
        if (hpBar == null) NewHpBar<UnitHpBarNoShield>("UnitHpBarNoShield").Init(unit, player);
    }

    T NewHpBar<T>(string template) where T : Component
    {
        hpBar = Resources.Load<Template>("Prefab/HpBar/" + template).Copy();
        return hpBar.Get<T>();
    }

    protected override void Destroyed()
    {
        if (hpBar != null) hpBar.Destroy();
    }

    /// <summary>At the start of every life. Whoever calls it gives the first commands.</summary>
    public virtual void Init(Unit enemyBase, int player, int chl, Unit summoner = null)
    {
        summonerUnit = summoner;
        this.enemyBase = enemyBase;
        enemyTurret = KzBattle.hasTurret && enemyBase is SimpleUnitBase station ? station.turret : null;
        TakePost(player, chl, enemyBase.Object.Position2.Y);
        randomFactor = TavoRandom.Range(0f, 1f);
        OnInit();
    }

    /// <summary>Gives the pilot its side, lane and destination for a new life, and forgets the last one.</summary>
    protected void TakePost(int side, int lane, float endLine)
    {
        player = side;
        unit.channel = channel = lane;
        isOtherUnit = lane == -1;
        moveEndPosY = endLine;
        cruiseMoveEnd = endLine > 0 ? KzConst.battleCruiseEndPosY : -KzConst.battleCruiseEndPosY;
        ClearCmd();
        m_CmdChange = true;
        m_AttackTargetUnit = null;
        _detectTimer = 0;
        hasFailed = false;
    }

    protected virtual void OnInit() { }

    // ---- bosses: the battle counts them, and the music changes while one lives ----

    protected virtual bool isBoss => KzUtils.IsBoss(unit);
    protected virtual bool hasBossMusic => KzBattle.gameMode is not (KzGameMode.Tutorial or KzGameMode.Movie);

    protected override void Enabled()
    {
        isCountedAsBoss = isBoss;
        isInBossMusic = isCountedAsBoss && hasBossMusic;
        if (isInBossMusic) KzAudioPlayer.BossIn();
        if (isCountedAsBoss) KzBattle.Enemy1BossCreate();
    }

    protected override void Disabled()
    {
        if (isInBossMusic) KzAudioPlayer.BossOut();
        if (isCountedAsBoss) KzBattle.Enemy1BossDead();
    }

    // ---- the queue ----

    public void RegCmd(int cmd, CmdUpdate handler) => m_CmdList[cmd] = handler;
    public void PushCmd(int cmd, float duration = 0) => m_CmdQueue.Enqueue(new Cmd(cmd, duration));
    public void PushCmd(int cmd, Vector2 targetPos, float duration) => m_CmdQueue.Enqueue(new Cmd(cmd, duration) { targetPos = targetPos });
    public void PushCmd(int cmd, Unit target) => m_CmdQueue.Enqueue(new Cmd(cmd, 0) { tragetUnit = target });
    public void ClearCmd() => m_CmdQueue.Clear();

    public void EndCmd()
    {
        if (m_CmdQueue.TryDequeue(out _)) m_CmdChange = true;
    }

    /// <summary>An empty queue looks like <see cref="KzMove"/>; the cruise battle counts on that.</summary>
    public int PeekCmd() => m_CmdQueue.TryPeek(out var cmd) ? cmd.cmdType : InvalidCmd;

    protected sealed override void Frame()
    {
        if (Common.pause) return;
        _detectTimer = MathF.Max(0, _detectTimer - Clock.Delta);
        try { Think(); }
        catch (Exception error) when (!hasFailed)
        {
            hasFailed = true;
            TavoLog.Exception(error, $"{GetType().Name} of {unit.unitName} in lane {channel} failed, call skipped");
        }
        catch (Exception)
        {
            // A pilot's failure is logged once in each life of its unit; the next frame tries again.
        }
    }

    /// <summary>One frame of the first command. Without any, the unit stays and fights what comes near.</summary>
    protected virtual void Think()
    {
        var isFirstFrame = m_CmdChange;
        m_CmdChange = false;
        if (!m_CmdQueue.TryPeek(out var cmd)) CmdUpdate_Hold(holding, isFirstFrame);
        else if (!m_CmdList[cmd.cmdType](cmd, isFirstFrame)) EndCmd();
    }
}
