using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Server;
using Lampwarden.Tests.Players;

namespace Lampwarden.Tests.Campaign;

// Five against five, as the veteran with six flagships.
public sealed partial class WholeGame
{
    Rival publisher;

    public static KzBattleP5v5Main Five => KzBattleP5v5Main.instance;
    public static KzP5v5FleetViewMainPanel FiveView => (KzP5v5FleetViewMainPanel)KzP5v5Page.instance.panelMainView;
    public static DataP5v5Fleet FiveFleet => KzWorldData.p5v5Fleets.Get(1);

    /// <summary>Opens the page, with a fleet that is not published yet.</summary>
    /// <param name="slots">By slot, which of the flagships stands there: 1 to 6, or 0.</param>
    public void MusterFlagships(params int[] slots)
    {
        var veteran = new Veteran();
        Change(player =>
        {
            if (player.CustomUnits.Count < DataP5v5Fleet.SlotCount) veteran.Become(Server.Live, player);
            player.P5v5Fleets[0].CustomUnits = [.. slots.Select(ship => ship == 0 ? 0 : player.CustomUnits[ship - 1].Id)];
            P5v5Events.Reset(player.P5v5Fleets[0]);
        });
        Open("P5v5");
    }

    public void PublishAllFlagships()
    {
        MusterFlagships(1, 2, 3, 4, 5, 6);
        Click(FiveView.buttonPublish);
        Until(() => isQuiet, "the fleet is published");
    }

    /// <summary>Another veteran publishes the same ships, with parts of that level.</summary>
    public Rival MeetPublisher(int partLevel)
    {
        if (publisher == null)
        {
            var past = new Veteran();
            publisher = Task.Run(() => Rival.Arrive(Server.Live, past)).Result;
            Task.Run(() => publisher.Publish(score: 1000)).Wait();
        }
        Server.Set(publisher.Id, player =>
        {
            foreach (var part in player.Parts) part.Level = partLevel;
        }).Wait();
        return publisher;
    }

    /// <summary>Starts the battle from the page, and goes up to the first frame of the fight.</summary>
    public void StartFive(int seed = 1)
    {
        ClickWhenReady(FiveView.buttonBattle);
        AwaitBattle(seed);
    }

    /// <param name="step">0 is the player's own image. From 1 to 5 the opponent's parts go from six levels below the player's to six above.</param>
    public void EnterFive(int step, int playerLevel, int seed)
    {
        const int ownPartsBehind = 5, evenStep = 3, levelsAStep = 3;
        if (step > 0) MeetPublisher(playerLevel - ownPartsBehind + (step - evenStep) * levelsAStep);
        PublishAllFlagships();
        StartFive(seed);
    }

    /// <summary>Lets the battle run to its end. Nobody commands in it.</summary>
    public static Outcome WatchFleets()
    {
        Run(float.MaxValue);
        return Ended(stars: KzBattle.winner == 0 ? 1 : 0);
    }

    // After a battle or a login the page looks at its fleet now and then, and shows its buttons when it has.
    void ClickWhenReady(TavoNetButton button)
    {
        Until(() => button.interactable && button.Object.IsActive, "the button can be pressed");
        Click(button);
    }

    public static void Click(Component button) => button.Get<Button>().OnPointerClick(new PointerEvent());
}
