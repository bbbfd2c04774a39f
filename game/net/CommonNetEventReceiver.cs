using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What the server says to everybody, for the marquee of the lobby.</summary>
public class Message_SystemBroadcast
{
    public string message;
}

/// <summary>Hears the server's common announcements and hands them on inside the game.</summary>
public class CommonNetEventReceiver : Component
{
    public const string MessageName_SystemBroadcast = "CommonNetEvent.SystemBroadcast";

    static CommonNetEventReceiver _instance;

    public static CommonNetEventReceiver instance => _instance != null ? _instance : Create(null);

    public static CommonNetEventReceiver Create(SceneObject attachTo) =>
        (attachTo != null ? attachTo : new SceneObject("EventReceiver")).Add<CommonNetEventReceiver>();

    protected override void Created() => _instance = this;

    public void InitNetwork() => GameClient.IOClient.RegisterEvent(NetEventName.SystemBroadcast, OnIOEvent);
    public void FreeNetwork() { }

    void OnIOEvent(SocketEvent e)
    {
        TavoLog.MDebug2("EventReceiver", $"OnIOEvent:{e.name}:{e.data}");
        TavoFacade.instance?.SendMessageCommand(MessageName_SystemBroadcast,
            new Message_SystemBroadcast { message = TavoJSONObjectReader.ReadStr(e.data, "message", "") });
    }
}
