using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class GameClientTests : IDisposable
{
    readonly LiveGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_guest_signs_in_and_the_server_knows_him()
    {
        game.Login();
        Assert.StartsWith("Player", KzWorldData.user.nickName);
        Assert.True(TavoNetworkTime.isStateOK);
        var request = game.Answered(GameClient.ANRequestManager.Add("user.online", GameClient.GenReqJson(), null, null));
        Assert.Equal((RspState.RspSucc, 0), (request.rspState, request.rspCode));
    }

    [Fact]
    public void A_lost_connection_comes_back_with_a_new_login()
    {
        game.Login();
        var token = KzWorldData.user.token;
        GameClient.IOClient.Close();
        LiveGame.Until(() => GameClient.loginState == LoginState.Error, "the loss is seen");
        Assert.Equal(ErrorHandlingType.AutoRelogin, GameClient.errorHandlingType);
        game.Connect();
        LiveGame.Until(() => GameClient.isLoginOK, "it has logged in again");
        Assert.NotEqual(token, KzWorldData.user.token);
    }
}
