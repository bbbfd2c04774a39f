using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Gives an object the behaviour of a script class: its own new object of that class hears all that happens.</summary>
public class TavoLuaClassBridge : Component, ITouching
{
    /// <summary>The script file that is run before the class is looked for.</summary>
    public string luaFile = "";
    public string luaClassName = "";

    protected LuaTable tableObject;

    // The script's functions for every frame, looked up only once.
    protected LuaFunction funcUpdate, funcFixedUpdate, funcLateUpdate;
    FixedSteps steps;

    /// <summary>Binds the class, the first time; returns the object of the script, or null.</summary>
    public LuaTable LuaAwake(string className)
    {
        if (tableObject != null) return tableObject;
        if (TavoLuaManager.instance.lua.GetTable(className) is not { } type)
        {
            TavoLog.Warning("TavoLuaClassBridge: class no found, class=" + className);
            return null;
        }
        if (type.GetFunction("New") is not { } make)
        {
            TavoLog.Warning("TavoLuaClassBridge: New function no found, class=" + className);
            return null;
        }
        tableObject = make.Invoke<LuaTable>(type);
        Tell("Awake", Object);
        funcUpdate = tableObject?.GetFunction("Update");
        funcFixedUpdate = tableObject?.GetFunction("FixedUpdate");
        funcLateUpdate = tableObject?.GetFunction("LateUpdate");
        return tableObject;
    }

    protected void Tell(string method) => tableObject?.GetFunction(method)?.Call(tableObject);
    protected void Tell(string method, object argument) => tableObject?.GetFunction(method)?.Call(tableObject, argument);

    protected override void Created()
    {
        if (luaFile != "") TavoLuaManager.instance.DoFile(luaFile);
        if (luaClassName != "") LuaAwake(luaClassName);
    }

    protected override void Start() => Tell("Start");
    protected override void Enabled() => Tell("OnEnable");
    protected override void Disabled() => Tell("OnDisable");
    protected override void Quit() => Tell("OnApplicationQuit");
    protected override void Paused(bool isPaused) => Tell("OnApplicationPause", isPaused);

    protected override void Frame()
    {
        for (var due = steps.Due(); due > 0; due--) funcFixedUpdate?.Call(tableObject);
        funcUpdate?.Call(tableObject);
    }

    protected override void Late() => funcLateUpdate?.Call(tableObject);

    protected override void Destroyed()
    {
        Tell("OnDestroy");
        tableObject = null;
        funcUpdate = null;
        funcFixedUpdate = null;
        funcLateUpdate = null;
    }

    // Scripts distinguish collisions from triggers, which only report touches. Here every touch counts as both.
    void ITouching.Touched(Hit hit)
    {
        Tell("OnCollisionEnter2D", hit);
        Tell("OnTriggerEnter2D", hit.Collider);
    }

    void ITouching.StillTouching(Collider other)
    {
        Tell("OnCollisionStay2D", other);
        Tell("OnTriggerStay2D", other);
    }

    void ITouching.Parted(Collider other)
    {
        Tell("OnCollisionExit2D", other);
        Tell("OnTriggerExit2D", other);
    }
}
