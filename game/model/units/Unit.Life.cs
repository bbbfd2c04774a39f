using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

public delegate void UnitDieDelegate(Unit unit);

// Borning until it has entered the field, Valid while it fights, Dying for a moment, then Free until the pool hands it out again.
public abstract partial class Unit
{
    const float dyingSeconds = 0.25f;

    public UnitState state;

    /// <summary>Counts its returns from the pool. Whoever acts on a unit later checks that this is still the same.</summary>
    public int life { get; private set; }

    /// <summary>When the unit died and when it was freed, in game time.</summary>
    public float dieTime, freeTime = -1;

    /// <summary>Called when the unit dies. The listeners are dropped when it is freed.</summary>
    public UnitDieDelegate onDie;

    /// <summary>Whether the unit belongs to no pool and is destroyed when it is freed.</summary>
    public bool unmanager;

    /// <summary>The unit's size before a jump shrank it.</summary>
    public Vector2 orignScale = Vector2.One;

    // Its places in the registry's lists, kept from life to life.
    internal LinkedListNode<Unit> nodeInAll, nodeInSide;

    public bool isValid => state == UnitState.Valid;
    public bool isAlive => state == UnitState.Valid && curHp > 0;
    public bool isDie => state is UnitState.Dying or UnitState.Free;
    public bool isFree => state == UnitState.Free;

    // ---- birth ----

    /// <summary>The last step of every kind's own initialisation.</summary>
    public virtual void Init()
    {
        useAttackDistance2 = false;
        outOfBattleField = false;
        state = UnitState.Borning;
        channel = -1;
    }

    /// <summary>Makes a unit from the pool as good as new.</summary>
    public virtual void Reinit()
    {
        life++;
        buffList.Free();
        defenceBuffAdd = 0;
        hpRpsBuffAdd = 0;
        dodgeBuffAdd = 0;
        engine.moveSpeedBuffAdd = 0;
        engine.accelerationBuffAdd = 0;
        curHp = hp;
        m_RTimer = 0;
        unitTakeDamage.Clear();
        StopSmoke();
        if (mainFrame != null) mainFrame.Reinit();
        if (model != null) model.Init();
        if (shield != null) shield.Reinit();
        foreach (var plate in armors)
            if (plate != null) plate.Reinit();
        skillList.Init();
        Init();
    }

    /// <summary>Called when the unit has entered the field: from now on it fights and can be hit.</summary>
    public void Valid()
    {
        if (state != UnitState.Borning) return;
        state = UnitState.Valid;
        buffList.StartOnValid();
    }

    protected override void Enabled()
    {
        targetLocked = null;
        NotePlace();
    }

    protected override void Start() => NotePlace();

    // ---- every frame ----

    protected override void Frame()
    {
        if (Common.pause) return;
        if (state == UnitState.Dying && Clock.Now >= dieTime + dyingSeconds) Free();
        else if (unitClass == UnitClass.Empty || Common.isInBattle) Step();
    }

    protected virtual void Step()
    {
        NotePlace();
        if (isValid && curHp < 1 && unitClass != UnitClass.Empty) Die();
        if (!isAlive) return;
        skillList.Update();
        buffList.Update();
        if (isAlive) Regenerate();    // its own skill or a drain may just have finished it
    }

    // ---- the end ----

    /// <summary>Ends the unit's life. Nothing happens while a buff keeps it alive.</summary>
    public void Die()
    {
        if (isDie || buffList.OnDyingCheck()) return;
        state = UnitState.Dying;
        dieTime = Clock.Now;
        curHp = 0;
        UnitManager.Die(this);
        Explode();
        buffList.OnDie();
        onDie?.Invoke(this);
        if (Get<KzItemDropper>() is { } dropper) dropper.Drop();
        if (!leavesWreck) Free();
    }

    protected virtual void Explode() { }

    /// <summary>Whether the unit stays in sight for a moment after its death.</summary>
    protected virtual bool leavesWreck => true;

    /// <summary>Takes the unit off the field. It rests for a while before its next life, so that shots in flight lose it first.</summary>
    public void Free()
    {
        if (isFree) return;
        EndLife();
        UnitManager.Free(this);
    }

    /// <summary>Takes the unit off the field like <see cref="Free"/>, but without the rest.</summary>
    public void ForceFree()
    {
        if (isFree) return;
        EndLife();
        UnitManager.ForceFree(this);
    }

    protected virtual void EndLife()
    {
        if (inTelport)
        {
            Tween.Kill(Object);
            Object.LocalScale = orignScale;
            inTelport = false;
        }
        state = UnitState.Free;
        freeTime = Clock.Now;
        curHp = 0;
        onDie = null;
        channel = -1;
        if (model != null) model.Free();
        skillList.Free();
        buffList.Free();
        unitTakeDamage.Clear();
    }

    /// <summary>Takes the unit away for good: it does not come back from the pool.</summary>
    public void Delete()
    {
        Free();
        hp = 0;
        defence = 0;
        level = 1;
        star = 0;
        Object.Destroy();
    }

    protected override void Destroyed()
    {
        UnitManager.Unregister(this);
        skillList.Delete();
    }
}
