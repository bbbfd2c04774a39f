using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Gives an object the behaviour of a script module: functions that all its objects share.</summary>
public class TavoLuaModuleBridge : Component
{
    /// <summary>The script file that is run before the module is looked for.</summary>
    public string luaFile = "";
    public string luaModule = "";

    protected LuaFunction funcUpdate;

    /// <summary>Binds the module, by default the one called like the object; returns what its "New" makes, or null.</summary>
    public LuaTable LuaAwake(string moduleName)
    {
        luaModule = string.IsNullOrEmpty(moduleName) ? Name : moduleName;
        funcUpdate = Function("Update");
        Function("Awake")?.Call(Object);
        return Function("New")?.Invoke<LuaTable>();
    }

    LuaFunction Function(string name) => TavoLuaManager.instance.GetFunction(luaModule + "." + name);

    protected override void Created()
    {
        if (luaFile != "") TavoLuaManager.instance.DoFile(luaFile);
        if (luaModule != "") LuaAwake(luaModule);
    }

    protected override void Start() => Function("Start")?.Call();
    protected override void Frame() => funcUpdate?.Call();
    protected override void Destroyed() => Function("OnDestroy")?.Call();
}
