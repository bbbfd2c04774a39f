using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// The game's long-lived managers by name, and the way to send messages. The managers are components of one object that
/// outlives every scene.
/// </summary>
public class TavoFacade
{
    const string nodeName = "FrameworkManager";

    static SceneObject m_ManagerNode;
    static readonly Dictionary<string, object> m_Managers = [];
    protected static TavoFacade _instance;
    protected ITavoController _controller;

    public TavoFacade() => InitFramework();

    /// <summary>The facade that was made last, or null.</summary>
    public static TavoFacade instance => _instance;
    public static TavoFacade Init() => _instance = new TavoFacade();
    public ITavoController controller => _controller;

    protected virtual void InitFramework() => _controller ??= TavoController.instance;

    public static SceneObject managerNode
    {
        get
        {
            if (m_ManagerNode != null) return m_ManagerNode;
            m_ManagerNode = Scene.Find(nodeName);
            if (m_ManagerNode == null) m_ManagerNode = new SceneObject(nodeName);
            Scene.Keep(m_ManagerNode);
            return m_ManagerNode;
        }
    }

    // ---- messages ----

    public virtual void RegisterCommand(string commandName, Type commandType) => controller.RegisterCommand(commandName, commandType);
    public virtual void RemoveCommand(string commandName) => controller.RemoveCommand(commandName);
    public virtual bool HasCommand(string commandName) => controller.HasCommand(commandName);

    public void RegisterMultiCommand(Type commandType, params string[] commandNames)
    {
        foreach (var name in commandNames) RegisterCommand(name, commandType);
    }

    public void RemoveMultiCommand(params string[] commandNames)
    {
        foreach (var name in commandNames) RemoveCommand(name);
    }

    public void SendMessageCommand(string message, object body = null) =>
        controller.ExecuteCommand(body is Json json ? new TavoJSONMessage(message, json) : new TavoMessage(message, body));

    // ---- managers ----

    // The living manager of that name. One that was destroyed makes room for another.
    static object Find(string typeName) => m_Managers.TryGetValue(typeName, out var manager) && Mortal.Alive(manager) ? manager : null;

    /// <summary>Stores a manager under a name. Of two with one name the first stays.</summary>
    public void AddManager(string typeName, object obj)
    {
        if (Find(typeName) == null) m_Managers[typeName] = obj;
    }

    /// <summary>The manager of that name; a new one when there is none.</summary>
    public T AddManager<T>(string typeName) where T : Component, new()
    {
        if (Find(typeName) is { } known) return (T)known;
        var made = managerNode.Add<T>();
        m_Managers[typeName] = made;
        return made;
    }

    public T GetManager<T>(string typeName) where T : class => (T)Find(typeName);
    public bool HasManager(string typeName) => Find(typeName) != null;

    public void RemoveManager(string typeName)
    {
        if (m_Managers.Remove(typeName, out var manager) && manager is Component component) component.Destroy();
    }
}

/// <summary>The facade of this game.</summary>
public class AppFacade : TavoFacade
{
    public static class ManagerName
    {
        public const string Lua = "LuaManager";
        public const string Timer = "TimeManager";
        public const string Sound = "SoundManager";
        public const string UIView = "UIViewManager";
        public const string Network = "NetworkManager";
        public const string Resource = "ResourceManager";
        public const string AssetBundle = "AssetBundleManager";
        public const string Thread = "ThreadManager";
        public const string ObjectPool = "ObjectPoolManager";
        public const string EventReceiver = "EventReceiver";
        public const string OnlineSystem = "OnlineSystem";
    }

    public static new AppFacade instance => (AppFacade)_instance;

    public static new AppFacade Init()
    {
        _instance ??= new AppFacade();
        return instance;
    }

    public void StartUp() { }
    public static TavoLuaUIViewManager GetUIViewManager() => instance.GetManager<TavoLuaUIViewManager>(ManagerName.UIView);
}

/// <summary>Settings of the framework. Nothing uses them at present.</summary>
public static class AppConst
{
    public const int TimerInterval = 1;
    public const int GameFrameRate = 30;
    public const bool LuaBundleMode = true;
    public const bool LuaByteMode = false;

    public static string UserId = "";
    public static int SocketPort;
    public static string SocketAddress = "";
}
