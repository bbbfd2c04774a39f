using Lampwarden.Framework;
using static Lampwarden.Game.LoadTaskSimpleUpdateSync;

namespace Lampwarden.Game;

public static partial class Common
{
    /// <summary>
    /// What a login does after the server has let the player in, in this order. It runs while the first scene still loads,
    /// and waits where it needs what that brings.
    /// </summary>
    public static void OnCreateLoginTask(LoadTaskQueue queue)
    {
        queue.AddTask(new LoadTaskSimpleUpdateSync("Wait for Info init", () => configLoaded ? State.Complete : State.Doing));
        DataAPI.CreateLoginTask(queue);
        queue.AddTask(new LoadTaskSimpleUpdateSync("KzWorldData.OnDataLoaded", () =>
            HasClientError("KzWorldData.OnDataLoaded") ? State.Error
            : !configLoaded || TavoLuaManager.instance is not { init: true } ? State.Doing
            : KzWorldData.OnDataLoaded(DataUser.instance.id) ? State.Complete
            : State.Error));
        queue.AddTask(OffersTask("ShopMain.UserObjectLoad", () => ShopMain.isResObjectLoaded, ShopMain.UserObjectLoad));
        queue.AddTask(OffersTask("ForgeMain.UserObjectLoad", () => ForgeMain.isResObjectLoaded, ForgeMain.UserObjectLoad));
        queue.AddTask(new LoadTaskSimpleSync("Player.LoadSourceList", LoadRoster));
        queue.AddTask(new LoadTaskAsync("Player.PrecreateUnits", KzWorldData.player.sourceMainPlayerList));
        queue.AddTask(new LoadTaskSimpleSync("User.DataComplete", () =>
        {
            UserAPI.DataComplete();
            return true;
        }));
        queue.AddTask(new LoadTaskSimpleSync("OnlineSystem.LoadBoot", () =>
        {
            OnlineSystem.LoadBoot();
            return true;
        }));
    }

    /// <summary>Shop and forge take the player's records as soon as their offers are made.</summary>
    static LoadTaskSimpleUpdateSync OffersTask(string name, Func<bool> isLoaded, Action takeRecords) => new(name, () =>
    {
        if (HasClientError(name)) return State.Error;
        if (!isLoaded()) return State.Doing;
        takeRecords();
        return State.Complete;
    });

    static bool LoadRoster()
    {
        if (HasClientError("Player.LoadSourceList")) return false;
        KzWorldData.player.LoadSourceList();
        return true;
    }

    // What was pulled could not be read, or contradicts itself: nothing may be built on it.
    static bool HasClientError(string task)
    {
        if (GameClient.isClientSideNoError) return false;
        TavoLog.Error($"LoginTask.{task}: client side error");
        return true;
    }
}
