using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Server;

public class NameTests
{
    [Theory]
    [InlineData("Marian", 0)]
    [InlineData("Мария", 0)]
    [InlineData("灯塔守望者", 0)]
    [InlineData("MARA", RspCode.UserError_NickNameUsed)]
    [InlineData("Mаrа", RspCode.UserError_NickNameUsed)]              // with two Cyrillic letters
    [InlineData("Zoe\u0301", RspCode.UserError_NickNameUsed)]         // the accent is a sign of its own
    [InlineData("MiIa", RspCode.UserError_NickNameUsed)]              // with a capital i for the l
    [InlineData("Ma\u200Bra", RspCode.ClientError)]
    [InlineData("\uE000\uE001", RspCode.ClientError)]                 // two empty boxes
    [InlineData("M", RspCode.ClientError)]
    [InlineData("ThisNameHasNoEndAtAll", RspCode.ClientError)]
    [InlineData("<b>Mia", RspCode.ClientError)]
    [InlineData("Bullshit", RspCode.ClientError)]
    public async Task Nobody_takes_a_name_that_looks_like_anothers_or_cannot_be_read(string name, int code)
    {
        await using var server = await TestServer.Start();
        foreach (var known in new[] { "Mara", "Zoé", "Mila" })
        {
            using var other = await server.Guest(known);
            Assert.Equal(0, await Rename(other, known));
        }
        using var game = await server.Guest();
        Assert.Equal(code, await Rename(game, name));
        Assert.Equal(code == 0 ? RspCode.ClientError : 0, await Rename(game, "Another"));    // one change is free, and there is no other
    }

    [Fact]
    public async Task A_player_shows_a_face_that_all_games_have()
    {
        await using var server = await TestServer.Start();
        using var game = await server.Guest();
        Assert.Equal(0, await game.Code("user.avatarModify", new Json { { "avatar", ConfigUserAvatar._.avatars[0].name } }));
        Assert.Equal(RspCode.ClientError, await game.Code("user.avatarModify", new Json { { "avatar", "Nobody" } }));
    }

    static Task<int> Rename(RawGame game, string name) => game.Code("user.nickNameModify", new Json { { "nickName", name } });
}
