using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A pilot written as a script class in "KzUnitAI/". Every function of it gets the script's object and this pilot;
/// where the script has none, the plain pilot acts.
/// </summary>
public class KzUnitAILua : KzUnitAI
{
    LuaTable tableObject;
    LuaFunction funcUpdate, funcOnInit, funcOnAttack, funcOnMoveTo, funcOnIdle;
    LuaFunction funcKzMove, funcHold, funcStop, funcKzEnter, funcFreeAttack, funcKzCruiseEnter, funcKzCruiseWaitStart, funcKzMovieEnter;

    public string className { get; private set; }

    /// <summary>Binds the class, the first time; returns the object of the script, or null.</summary>
    public LuaTable LuaAwake(string className)
    {
        if (tableObject != null) return tableObject;
        this.className = className;
        TavoLuaManager.instance.DoFile("KzUnitAI/" + className);
        if (TavoLuaManager.instance.lua.GetTable(className) is not { } type)
        {
            TavoLog.Warning("KzUnitAILua: class no found, class=" + className);
            return null;
        }
        if (type.GetFunction("New") is not { } make)
        {
            TavoLog.Warning("KzUnitAILua: New function no found, class=" + className);
            return null;
        }
        tableObject = make.Invoke<LuaTable>(type);
        Tell("Awake");
        funcUpdate = Function("Update");
        funcOnInit = Function("OnInit");
        funcOnAttack = Function("funcOnAttack");
        funcOnMoveTo = Function("funcOnMoveTo");
        funcOnIdle = Function("funcOnIdle");
        funcKzMove = Function("CmdUpdate_KzMove");
        funcHold = Function("CmdUpdate_Hold");
        funcStop = Function("CmdUpdate_Stop");
        funcKzEnter = Function("CmdUpdate_KzEnter");
        funcFreeAttack = Function("CmdUpdate_FreeAttack");
        funcKzCruiseEnter = Function("CmdUpdate_KzCruiseEnter");
        funcKzCruiseWaitStart = Function("CmdUpdate_KzCruiseWaitStart");
        funcKzMovieEnter = Function("CmdUpdate_KzMovieEnter");
        return tableObject;
    }

    LuaFunction Function(string name) => tableObject?.GetFunction(name);
    void Tell(string name) => Function(name)?.Call(tableObject, this);

    // ---- the script hears these after the plain pilot ----

    protected override void Start() => Tell("Start");
    protected override void OnInit() => funcOnInit?.Call(tableObject, this);

    protected override void Enabled()
    {
        base.Enabled();
        Tell("OnEnable");
    }

    protected override void Disabled()
    {
        base.Disabled();
        Tell("OnDisable");
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        Tell("OnDestroy");
    }

    protected override void Think()
    {
        base.Think();
        funcUpdate?.Call(tableObject, this);
    }

    // ---- and these instead of it ----

    protected override void OnAttack(Unit target)
    {
        if (funcOnAttack != null) funcOnAttack.Call(tableObject, this, target);
        else base.OnAttack(target);
    }

    protected override void OnMoveTo(Vector2 destPos)
    {
        if (funcOnMoveTo != null) funcOnMoveTo.Call(tableObject, this, destPos);
        else base.OnMoveTo(destPos);
    }

    protected override void OnIdle()
    {
        if (funcOnIdle != null) funcOnIdle.Call(tableObject, this);
        else base.OnIdle();
    }

    /// <summary>Whether the script keeps the command; null when the plain pilot is to decide.</summary>
    bool? Ask(LuaFunction command) => command?.Invoke<bool>(tableObject, this);

    protected override bool CmdUpdate_KzMove(Cmd cmd, bool isFirstFrame) => Ask(funcKzMove) ?? base.CmdUpdate_KzMove(cmd, isFirstFrame);
    protected override bool CmdUpdate_Hold(Cmd cmd, bool isFirstFrame) => Ask(funcHold) ?? base.CmdUpdate_Hold(cmd, isFirstFrame);
    protected override bool CmdUpdate_Stop(Cmd cmd, bool isFirstFrame) => Ask(funcStop) ?? base.CmdUpdate_Stop(cmd, isFirstFrame);
    protected override bool CmdUpdate_KzEnter(Cmd cmd, bool isFirstFrame) => Ask(funcKzEnter) ?? base.CmdUpdate_KzEnter(cmd, isFirstFrame);

    protected override bool CmdUpdate_FreeAttack(Cmd cmd, bool isFirstFrame) =>
        Ask(funcFreeAttack) ?? base.CmdUpdate_FreeAttack(cmd, isFirstFrame);

    protected override bool CmdUpdate_KzCruiseEnter(Cmd cmd, bool isFirstFrame) =>
        Ask(funcKzCruiseEnter) ?? base.CmdUpdate_KzCruiseEnter(cmd, isFirstFrame);

    protected override bool CmdUpdate_KzCruiseWaitStart(Cmd cmd, bool isFirstFrame) =>
        Ask(funcKzCruiseWaitStart) ?? base.CmdUpdate_KzCruiseWaitStart(cmd, isFirstFrame);

    protected override bool CmdUpdate_KzMovieEnter(Cmd cmd, bool isFirstFrame) =>
        Ask(funcKzMovieEnter) ?? base.CmdUpdate_KzMovieEnter(cmd, isFirstFrame);
}
