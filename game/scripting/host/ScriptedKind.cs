namespace Lampwarden.Game;

/// <summary>A table may name a script in place of a class of the game: "Lua_Frost" means the script's class Frost.</summary>
static class ScriptedKind
{
    public const string Prefix = "Lua_";

    /// <summary>Runs the class's file and asks it for a new object; null when the script gives none.</summary>
    public static LuaTable New(string folder, string className)
    {
        TavoLuaManager.instance.DoFile($"{folder}/{className}");
        return TavoLuaManager.instance.CreateLuaObject(className);
    }
}
