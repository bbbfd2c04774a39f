using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Something that happened, by name, for whoever listens to that name.</summary>
public interface ITavoMessage
{
    string name { get; }
    object body { get; set; }
    string type { get; set; }
    string ToString();
}

public class TavoMessage(string name, object body, string type) : ITavoMessage
{
    readonly string m_name = name;
    string m_type = type;
    object m_body = body;

    public TavoMessage(string name) : this(name, null) { }
    public TavoMessage(string name, object body) : this(name, body, null) { }

    public override string ToString() => TavoMessageDefine.Describe(this);
    public virtual string name => m_name;
    public virtual object body { get => m_body; set => m_body = value; }
    public virtual string type { get => m_type; set => m_type = value; }
}

/// <summary>A message about a piece of JSON. Any other body is not taken.</summary>
public class TavoJSONMessage(string name, Json body, string type) : TavoJSONObject(body), ITavoMessage
{
    readonly string m_name = name;
    string m_type = type;

    public TavoJSONMessage(string name) : this(name, null) { }
    public TavoJSONMessage(string name, Json body) : this(name, body, null) { }

    public override string ToString() => TavoMessageDefine.Describe(this);
    public virtual string name => m_name;
    public virtual string type { get => m_type; set => m_type = value; }

    public virtual object body
    {
        get => json;
        set
        {
            if (value is Json given) json = given;
        }
    }
}

/// <summary>Names that belong to the framework. Senders choose all others: their class, a point, and the event.</summary>
public static class TavoMessageDefine
{
    public const string START_UP = "StartUp";
    public const string DISPATCH_MESSAGE = "DispatchMessage";
    public const string UPDATE_MESSAGE = "UpdateMessage";
    public const string UPDATE_EXTRACT = "UpdateExtract";
    public const string UPDATE_DOWNLOAD = "UpdateDownload";
    public const string UPDATE_PROGRESS = "UpdateProgress";

    internal static string Describe(ITavoMessage message) =>
        $"Notification Name: {message.name}\nBody:{message.body ?? "null"}\nType:{message.type ?? "null"}";
}
