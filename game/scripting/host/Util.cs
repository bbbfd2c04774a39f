using System.Net.NetworkInformation;
using System.Security.Cryptography;
using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;
using EngineLog = Lampwarden.Engine.Log;

namespace Lampwarden.Game;

/// <summary>Small helpers around scripts. Nothing uses it at present.</summary>
public static class Util
{
#pragma warning disable CS0618
    public static object[] CallMethod(string module, string func, params object[] args) =>
        TavoLuaManager.instance.CallFunction(module + "." + func, args);
#pragma warning restore CS0618

    // ---- numbers and texts ----

    public static int Int(object o) => Convert.ToInt32(o);
    public static long Long(object o) => Convert.ToInt64(o);
    public static float Float(object o) => (float)Math.Round(Convert.ToSingle(o), 2);

    public static int Random(int min, int max) => TavoRandom.Range(min, max);
    public static float Random(float min, float max) => TavoRandom.Range(min, max);

    /// <summary>The part of a name after its last "_".</summary>
    public static string Uid(string uid) => uid[(uid.LastIndexOf('_') + 1)..];

    /// <summary>Milliseconds since 1970.</summary>
    public static long GetTime() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public static string md5(string source) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(source)));

    public static string md5file(string file)
    {
        try
        {
            using var content = File.OpenRead(file);
            return Convert.ToHexStringLower(MD5.HashData(content));
        }
        catch (Exception error)
        {
            throw new Exception("md5file() fail, error:" + error.Message);
        }
    }

    // ---- objects ----

    public static SceneObject Child(SceneObject go, string subnode) => go.Find(subnode);
    public static SceneObject Peer(SceneObject go, string subnode) => go.Parent == null ? null : go.Parent.Find(subnode);

    public static T Get<T>(SceneObject go, string subnode) where T : class => go != null && go.Find(subnode) is { } found ? found.Get<T>() : null;
    public static T Get<T>(Component go, string subnode) where T : class => go.Object.Find(subnode).Get<T>();

    /// <summary>Adds a component in place of all of its class that were there.</summary>
    public static T Add<T>(SceneObject go) where T : Component, new()
    {
        if (go == null) return null;
        foreach (var old in go.Components.OfType<T>().ToArray()) old.Destroy();
        return go.Add<T>();
    }

    public static void ClearChild(SceneObject go)
    {
        if (go == null) return;
        foreach (var child in go.Children.Reverse()) child.Destroy();
    }

    // ---- machine ----

    public static void ClearMemory() => TavoResourceManager.instance.ClearMemory();
    public static string GetFileText(string path) => File.ReadAllText(path);
    public static bool NetAvailable => NetworkInterface.GetIsNetworkAvailable();

    public static bool IsWifi => NetworkInterface.GetAllNetworkInterfaces().Any(n =>
        n.OperationalStatus == OperationalStatus.Up && n.NetworkInterfaceType is NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet);

    public static string AppContentPath() => TavoURConfig.streamingAssetsPath;

    public static void Log(string str) => EngineLog.Info(str);
    public static void LogWarning(string str) => EngineLog.Warning(str);
    public static void LogError(string str) => EngineLog.Error(str);

    /// <summary>Answers that all is well: nothing has to be generated for scripts here.</summary>
    public static int CheckRuntimeFile() => 0;
    public static bool CheckEnvironment() => true;
}
