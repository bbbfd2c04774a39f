using Lampwarden.Game;
using Lampwarden.Server;

namespace Lampwarden.Tests.Campaign;

// A cruise, from its page.
public sealed partial class WholeGame
{
    /// <summary>The enemies that the cruise script knows, the weakest first.</summary>
    public static readonly (KzCruiseMode Kind, string Name)[] CruiseEnemies =
    [
        (KzCruiseMode.Guerrilla, "Wreckers"), (KzCruiseMode.Guerrilla, "NightMarket"),
        (KzCruiseMode.Normal, "TollLine"), (KzCruiseMode.Normal, "Hymn"),
        (KzCruiseMode.Boss, "TollLine"), (KzCruiseMode.Boss, "Hymn"),
    ];

    public static KzBattleCruiseMain BattleAtSea => KzBattleCruiseMain.instance;
    public static KzCruiseFleetMainViewPanel CruiseView => (KzCruiseFleetMainViewPanel)KzCruisePage.instance.panelMainView;
    public static DataCruiseFleet FleetAtSea => KzWorldData.cruiseFleets.Get(1);

    /// <summary>Opens the page. The expected player of that level has had the best flagship and four squadrons at sea for a while.</summary>
    public void Cruise(int playerLevel, int battles, Action<Player> change = null)
    {
        Change(player =>
        {
            ExpectedPlayer.BecomeAtLevel(player, playerLevel);
            PutToSea(player, battles);
            change?.Invoke(player);
        });
        Open(KzCruisePage.pageName);
    }

    /// <summary>The best flagship and four squadrons set out, with that many battles before them.</summary>
    public void PutToSea(Player player, int battles)
    {
        const string fourthSquadron = "Human_Flash";
        player.ShipTypes.Find(type => type.Name == fourthSquadron).Level = player.Base.Level;
        var (light, middle, heavy) = (player.FleetInUse.Units[0], player.FleetInUse.Units[1], player.FleetInUse.Units[2]);
        player.CruiseEnemies.Clear();
        player.CruiseFleets.Clear();
        player.CruiseFleets.Add(new()
        {
            Id = 1, Level = 1, Battles = battles, SailTime = Server.Live.Now, RefreshTime = Server.Live.Now,
            CustomUnits = [player.FleetInUse.CustomUnits[0], 0, 0, 0, 0], Units = ["", heavy, light, fourthSquadron, middle],
        });
    }

    /// <summary>Sends enemies away until such a one is shown.</summary>
    public void Meet(KzCruiseMode kind, string name = null)
    {
        while (true)
        {
            AwaitEnemy();
            if (CruiseView.enemyInfo.mode == kind && (name == null || CruiseView.enemyInfo.nameKey == name)) return;
            FleetAtSea.nextModeSuggest = kind;
            FleetAtSea.cruiseEnemy.DTRL_Clear(FleetAtSea);
            Until(() => CruiseView.enemyInfo == null, "the enemy has gone");
        }
    }

    public void AwaitEnemy() => Until(() => CruiseView.enemyInfo != null && isQuiet, "an enemy is shown");

    /// <summary>Starts the battle from the page, and goes up to the first frame of the fight.</summary>
    public void StartCruiseBattle(int seed = 1)
    {
        ClickWhenReady(CruiseView.buttonBattle);
        AwaitBattle(seed);
    }

    /// <param name="step">From 1: one of <see cref="CruiseEnemies"/>.</param>
    public void EnterCruise(int step, int playerLevel, int seed = 1)
    {
        Cruise(playerLevel, battles: 1);
        Meet(CruiseEnemies[step - 1].Kind, CruiseEnemies[step - 1].Name);
        StartCruiseBattle(seed);
    }
}
