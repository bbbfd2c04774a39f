namespace Lampwarden.Game;

/// <summary>What scripted skills and buffs share: how a table asks for one, and how its script object is made.</summary>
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
