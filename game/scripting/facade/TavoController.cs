using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Does something when a message of its name comes. A new object is made for each message.</summary>
public interface ITavoCommand
{
    void Execute(ITavoMessage message);
}

/// <summary>Hears messages as long as it lives.</summary>
public interface ITavoView
{
    void OnMessage(ITavoMessage message);
}

/// <summary>A command that does nothing by itself. Nothing uses it at present.</summary>
public class TavoControllerCommand : ITavoCommand
{
    public virtual void Execute(ITavoMessage message) { }
}

public interface ITavoController
{
    void RegisterCommand(string messageName, Type commandType);
    void RegisterViewCommand(ITavoView view, string[] commandNames);
    void ExecuteCommand(ITavoMessage message);
    void RemoveCommand(string messageName);
    void RemoveViewCommand(ITavoView view, string[] commandNames);
    bool HasCommand(string messageName);
}

/// <summary>Brings each message to the command of its name or, where there is none, to all views that listen to it.</summary>
public class TavoController : ITavoController
{
    protected Dictionary<string, Type> m_commandMap;
    protected List<(ITavoView View, List<string> Names)> m_viewCmdMap;
    protected readonly object m_syncRoot = new();

    protected static ITavoController m_instance;
    protected static readonly object m_staticSyncRoot = new();

    protected TavoController() => InitializeController();

    public static ITavoController instance
    {
        get
        {
            lock (m_staticSyncRoot) return m_instance ??= new TavoController();
        }
    }

    protected virtual void InitializeController()
    {
        m_commandMap = [];
        m_viewCmdMap = [];
    }

    // Hands a message on. The lock is open by then, since whoever gets the message may register, remove and send, too.
    public virtual void ExecuteCommand(ITavoMessage message)
    {
        Type command;
        ITavoView[] views;
        lock (m_syncRoot)
        {
            m_commandMap.TryGetValue(message.name, out command);
            views = command != null ? [] : [.. m_viewCmdMap.Where(v => v.Names.Contains(message.name)).Select(v => v.View)];
        }
        if (command != null) (Activator.CreateInstance(command) as ITavoCommand)?.Execute(message);
        foreach (var view in views)
            if (Mortal.Alive(view)) view.OnMessage(message);
    }

    public virtual void RegisterCommand(string messageName, Type commandType)
    {
        lock (m_syncRoot) m_commandMap[messageName] = commandType;
    }

    public virtual void RegisterViewCommand(ITavoView view, string[] commandNames)
    {
        lock (m_syncRoot)
        {
            m_viewCmdMap.RemoveAll(v => !Mortal.Alive(v.View));
            if (NamesOf(view) is not { } names) m_viewCmdMap.Add((view, [.. commandNames]));
            else foreach (var name in commandNames)
                if (!names.Contains(name)) names.Add(name);
        }
    }

    public virtual bool HasCommand(string messageName)
    {
        lock (m_syncRoot) return m_commandMap.ContainsKey(messageName);
    }

    public virtual void RemoveCommand(string messageName)
    {
        lock (m_syncRoot) m_commandMap.Remove(messageName);
    }

    public virtual void RemoveViewCommand(ITavoView view, string[] commandNames)
    {
        lock (m_syncRoot)
            foreach (var name in commandNames) NamesOf(view)?.Remove(name);
    }

    List<string> NamesOf(ITavoView view) => m_viewCmdMap.Find(v => ReferenceEquals(v.View, view)).Names;
}
