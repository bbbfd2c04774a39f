using Lampwarden.Engine;

namespace Lampwarden.Tests.Game;

public sealed class TalentMarkTests : IDisposable
{
    readonly TestLobby lobby = new();

    public void Dispose() => lobby.Dispose();

    void ExpectMark(string mark, bool isOn) => lobby.Until(() => Scene.Find(mark) != null == isOn, $"{mark}: {isOn}");

    [Fact]
    public void Unspent_talents_are_marked_on_every_button_that_leads_to_them()
    {
        lobby.Change(player => (player.Base.Level, player.Account.Money) = (9, 0));    // what could be unlocked is marked as well
        ExpectMark("MainLabels/Fleet/ToDo", false);

        lobby.Change(player => player.Base.Level = 10);
        ExpectMark("MainLabels/Fleet/ToDo", true);
        ExpectMark("MainLabels/Shop/ToDo", false);
        lobby.Tap("MainLabels/Fleet");
        ExpectMark("Buttons/FleetInUse/ToDo/Point", true);
    }
}
