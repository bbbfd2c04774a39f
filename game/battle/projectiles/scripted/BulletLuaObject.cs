namespace Lampwarden.Game;

/// <summary>A projectile that carries a script.</summary>
public interface IBulletLua
{
    void LuaAwake(BulletLuaObject luaObj);
}

/// <summary>
/// The script behind a controller "Lua_Name": an object of the class Name from the file Bullet/Name. Each of its functions
/// may be missing, and gets the carrier as its first argument.
/// </summary>
public class BulletLuaObject
{
    public readonly string clazz;

    /// <summary>Null when the script could not be made, and once its carrier is gone.</summary>
    public LuaTable tableObject;

    /// <summary>The class of the carrier that the script wants.</summary>
    public readonly string bridge = nameof(BulletBaseLua);

    /// <summary>Whether a missile does its own work before the script's function.</summary>
    public readonly bool callBaseUpdate = true, callBaseSelfDestory = true, callBaseOnCollisionEnter2D = true;
    public readonly LuaFunction funcUpdate, funcOnFree, funcOnNew, funcOnInit, funcOnCollisionEnter2D, funcSelfDestory, funcFindTarget;

    public BulletLuaObject(string clazz)
    {
        this.clazz = clazz;
        var scripts = TavoLuaManager.instance;
        if (scripts.CheckFile("Bullet/" + clazz)) scripts.DoFile("Bullet/" + clazz);
        if ((tableObject = scripts.CreateLuaObject(clazz)) is not { } table) return;
        funcUpdate = table.GetFunction("Update");
        funcOnFree = table.GetFunction("OnFree");
        funcOnInit = table.GetFunction("OnInit");
        funcOnNew = table.GetFunction("OnNew");
        funcOnCollisionEnter2D = table.GetFunction("OnCollisionEnter2D");
        funcSelfDestory = table.GetFunction("SelfDestory");
        funcFindTarget = table.GetFunction("FindTarget");
        bridge = table.GetText("bridge") ?? bridge;
        callBaseUpdate = table.GetBool("callBaseUpdate", true);
        callBaseSelfDestory = table.GetBool("callBaseSelfDestory", true);
        callBaseOnCollisionEnter2D = table.GetBool("callBaseOnCollisionEnter2D", true);
    }

    public void Call(LuaFunction function, params ReadOnlySpan<object> arguments)
    {
        if (tableObject != null) function?.Call([tableObject, .. arguments]);
    }

    public void Delete(Projectile carrier)
    {
        Call(tableObject?.GetFunction("OnDelete"), carrier);
        tableObject = null;
    }
}
