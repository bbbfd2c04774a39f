using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>A host that runs only the scripts that a test has written.</summary>
sealed class ScriptFolder : IDisposable
{
    readonly ContentFolder content = new();
    readonly bool modeBefore = TavoURConfig.devMode;
    readonly SceneObject node = new("scripts");

    public ScriptFolder(string main = "", params (string Name, string Text)[] others)
    {
        TavoURConfig.devMode = true;
        Write("Main/Main", main);
        foreach (var (name, text) in others) Write(name, text);
        Host = node.Add<TavoLuaManager>();
        Host.Init();
    }

    public TavoLuaManager Host { get; }

    public void Write(string name, string text) => content.Write($"Lua/{name}.lua", text);

    /// <summary>What an expression of the scripts comes to.</summary>
    public T Value<T>(string expression)
    {
        Write("Expression", $"function Answer() return {expression} end");
        Host.lua.DoFile("Expression");
        return Host.Invoke<T>("Answer");
    }

    public void Dispose()
    {
        node.Destroy();
        TavoURConfig.devMode = modeBefore;
        content.Dispose();
    }
}
