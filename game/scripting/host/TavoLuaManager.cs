using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The game's scripts: starts them with the game, and runs what others name: files, functions, objects of script classes.
/// An error in a script reaches whoever called it.
/// </summary>
[Order(-200)]
public class TavoLuaManager : Component
{
    const string mainFile = "Main/Main";

    readonly HashSet<string> _doFileList = [];

    public static TavoLuaManager instance { get; private set; }
    public bool init { get; private set; }
    public LuaState lua { get; private set; }
    public TavoLuaLoader loader { get; private set; }
    public LuaLooper loop { get; private set; }

    protected override void Created() => instance = this;

    public void Init()
    {
        loader = new TavoLuaLoader();
        lua = new LuaState(loader, this);
        loop = Object.Add<LuaLooper>();
        loop.Begin(lua);
        DoFile(mainFile);
        Call("Main");
        init = true;
    }

    /// <summary>Another way to begin, for tools: the file "Main" alone.</summary>
    public void StartMain()
    {
        DoFile("Main");
        lua.GetFunction("Main", complain: true)?.Call();
    }

    public void Close()
    {
        StopAll();    // coroutines that wait
        if (loop != null) loop.Destroy();
        lua = null;
        loader = null;
        init = false;
        _doFileList.Clear();
    }

    /// <summary>Runs a file, the first time that it is asked for.</summary>
    public void DoFile(string filename)
    {
        if (_doFileList.Contains(filename)) return;
        lua.DoFile(filename);
        _doFileList.Add(filename);
    }

    public bool CheckFile(string filename)
    {
        if (loader.HasFile(filename)) return true;
        TavoLog.Error("LuaManager.CheckFile: check fail, no file found :" + filename);
        return false;
    }

    /// <summary>A global function, or one of a module ("PlayerItemUse.PartChest_Use"); null when the scripts have none.</summary>
    public LuaFunction GetFunction(string funcName) => lua.GetFunction(funcName);

    // Calls a function of the scripts; one that they do not define is skipped.
    public void Call(string funcName) => GetFunction(funcName)?.Call();
    public void Call<T>(string funcName, T arg) => GetFunction(funcName)?.Call(arg);
    public T Invoke<T>(string funcName) => GetFunction(funcName) is { } function ? function.Invoke<T>() : default;

    [Obsolete("Call and Invoke say what they take and give.")]
    public object[] CallFunction(string funcName, params object[] args) => lua.GetFunction(funcName, complain: true)?.InvokeAll(args);

    /// <summary>A new object of a script class, or null.</summary>
    public LuaTable CreateLuaObject(string clazz) =>
        lua.GetTable(clazz) is { } type && type.GetFunction("New") is { } make ? make.Invoke<LuaTable>(type) : null;

    public void LuaGC() => lua?.Collect();
}
