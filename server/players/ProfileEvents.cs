using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Server;

/// <summary>How players present themselves.</summary>
static class ProfileEvents
{
    [Event("user.nickNameModify", Needs = Needs.Login)]
    static void Rename(Request request)
    {
        // The name gets one spelling, because a letter with its accent can be one sign or two, and looks the same.
        var store = request.Store;
        var id = request.PlayerId;
        var name = UnicodeSpelling.Shortest(request.Read<string>("nickName"));
        if (store.Value<int>($"SELECT nickNameModifyCount FROM players WHERE id = {id}") < 1) throw new Refusal("The name was changed too often.");
        if (!request.Server.WordFilter.IsNickName(name)) throw new Refusal("Not a name for a player.");
        if (LookalikeNames.Owner(store, name, id) != null)
            throw new Refusal("Somebody has that name.", RspCode.UserError_NickNameUsed);
        store.Run($"UPDATE players SET nickName = {name}, nickNameModifyCount = nickNameModifyCount - 1 WHERE id = {id}");
    }

    [Event("user.avatarModify", Needs = Needs.Login)]
    static void ChangePicture(Request request)
    {
        var avatar = request.Read<string>("avatar");
        if (!ConfigUserAvatar._.avatars.Exists(a => a.name == avatar)) throw new Refusal("There is no such picture.");
        request.Store.Run($"UPDATE players SET avatar = {avatar} WHERE id = {request.PlayerId}");
    }
}
