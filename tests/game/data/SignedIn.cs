using System.Reflection;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>
/// A player whom the game believes to be logged in. There is no server and no frame passes, so what the game wants to tell
/// waits in the queue and can be read there.
/// </summary>
public abstract class SignedIn : Records
{
    protected SignedIn()
    {
        typeof(GameClient).GetField("_loginState", BindingFlags.Instance | BindingFlags.NonPublic)!
            .SetValue(GameClient.gameObject.Get<GameClient>(), LoginState.OK);
        KzWorldData.items.FillData(
            Reply($"\"playerItems\":[{string.Join(',', InfoPlayerItem.itemDictById.Keys.Select(id => $$"""{"id":{{id}},"a":0}"""))}]"));
        KzWorldData.states.FillData(
            Reply($"\"playerStates\":[{string.Join(',', InfoPlayerState.stateDictById.Keys.Select(id => $$"""{"id":{{id}},"i":0,"s":""}"""))}]"));
        KzWorldData.isDataOK = true;
        GameClient.ANRequestManager.Add("first", new Json(), null, null);    // on its way for ever, the others wait behind it
        log.Lines.Clear();
    }

    /// <summary>What was said since the last look, each with the records of this name.</summary>
    protected static string Said(string records = "")
    {
        var queue = GameClient.ANRequestManager.requestQueue;
        var said = string.Join(' ', queue.Select(request => request.eventName + request.dataReq.Find(records)));
        queue.Clear();
        return said;
    }

    protected static void Set(string state, string text) => KzWorldData.states.Get(state).valueStr = text;
}
