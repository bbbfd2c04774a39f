using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A panel that hears messages, from its registration to its end.</summary>
public class TavoView : Component, ITavoView
{
    public virtual void OnMessage(ITavoMessage message) { }

    protected void RegisterMessage(List<string> messages) => this.Listen(messages);
    protected void RegisterMessage(string[] messages) => this.Listen(messages);
    protected void RemoveMessage(List<string> messages) => this.StopListening(messages);
}

/// <summary>An object of a script class that hears messages.</summary>
public class TavoLuaClassUIView : TavoLuaClassBridge, ITavoView
{
    public virtual void OnMessage(ITavoMessage message) => Tell("OnMessage", message);

    public void RegisterMessage(List<string> messages) => this.Listen(messages);
    public void RemoveMessage(List<string> messages) => this.StopListening(messages);
}

/// <summary>A script module that hears messages.</summary>
public class TavoLuaModuleUIView : TavoLuaModuleBridge, ITavoView
{
    public virtual void OnMessage(ITavoMessage message) => TavoLuaManager.instance.Call(luaModule + ".OnMessage", message);

    public void RegisterMessage(List<string> messages) => this.Listen(messages);
    public void RemoveMessage(List<string> messages) => this.StopListening(messages);
}

static class Listening
{
    public static void Listen(this ITavoView view, IReadOnlyCollection<string> names)
    {
        if (names is { Count: > 0 }) TavoController.instance.RegisterViewCommand(view, [.. names]);
    }

    public static void StopListening(this ITavoView view, IReadOnlyCollection<string> names)
    {
        if (names is { Count: > 0 }) TavoController.instance.RemoveViewCommand(view, [.. names]);
    }
}
