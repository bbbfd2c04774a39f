using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The computer that plays the enemy's side, with a purse that only notes what it buys.</summary>
public sealed class OpponentTests : IDisposable
{
    sealed class Purse : Kz2PlayerBuilding
    {
        public readonly List<(string Ship, int Lane)> Bought = [];

        protected override Unit Spawn(Purchase order, bool isFirst)
        {
            Bought.Add((unitInfos[order.Slot].name, order.Lane));
            return null;
        }
    }

    readonly TestLane lane = new();
    readonly Purse purse = new();

    public void Dispose() => lane.Dispose();

    Kz3PlayerAI Opponent(int points, BaseSkill skill = null, params string[] roster)
    {
        foreach (var ship in roster) purse.AddUnitInfo(new DataGenericUnit(ship, 1, 0));
        purse.Init(1, points, 0.5f, 30, 0, skill, 0.5f);
        return new Kz3PlayerAI(purse, skill, new AIPreference { cheatLevel = -1 });
    }

    // Posts plain ships, worth 3 each.
    void Post(int side, int way, int count, float y)
    {
        for (var i = 0; i < count; i++) lane.Launch(side, x: KzConst.battleKzmoveChannelPosX[way], y: y, command: KzUnitAI.Stop);
    }

    static void Decide(Kz3PlayerAI opponent)
    {
        opponent.inOpenGambit = false;
        opponent.analysisTimer = 0;
        opponent.rushTimer = 999;
        opponent.randomTimer = 999;
        opponent.OnUpdate();
    }

    [Theory]
    [InlineData(2, 0, 900, true)]
    [InlineData(2, 0, 700, false)]    // not yet near
    [InlineData(1, 0, 1500, false)]    // a single ship is left to the turret
    [InlineData(5, 3, 900, true)]
    [InlineData(6, 4, 900, false)]    // nearly even
    public void A_lane_is_in_danger_when_a_stronger_fleet_nears_the_base(int players, int own, float y, bool isInDanger)
    {
        Post(0, 2, players, y);
        Post(1, 2, own, 1800);
        var analysis = new Kz3Analysis();
        analysis.Analysis(KzBattle.chlUnits[1], KzBattle.chlUnits[0]);
        Assert.Equal(isInDanger ? [2] : [], analysis.riskChl);
        Assert.Equal((2, 2, 2), (analysis.leastAdv, analysis.mostEnemyPoint, analysis.mostEnemyPointDiff));
    }

    [Theory]
    [InlineData(4, new int[0])]    // too little to matter, and the time for a last effort has not come
    [InlineData(9, new[] { 0 })]
    [InlineData(15, new[] { 0, 2 })]
    public void What_it_has_goes_to_the_worst_threat_first(int points, int[] lanes)
    {
        Post(0, 0, 3, 1500);
        Post(0, 2, 3, 1500);
        Post(1, 2, 1, 1900);
        Decide(Opponent(points, null, "Alien_Fighter"));
        lane.Step(1.9f);    // the opening would begin at 2
        Assert.Equal(lanes, purse.Bought.Select(ship => ship.Lane).Distinct().Order());
    }

    [Fact]
    public void A_large_group_gets_two_supporters_and_shares_the_rest_among_the_fighting_roles()
    {
        Opponent(30, null, "Alien_Medic", "Alien_Flash", "Alien_SmallTank").BuildGroup(14, 1);
        lane.Step(1.9f);
        var counts = purse.Bought.CountBy(ship => ship.Ship).ToDictionary();
        Assert.Equal(2, counts["Alien_Medic"]);
        Assert.InRange(counts["Alien_SmallTank"], 2, 4);
    }

    [Theory]
    [InlineData(19, 7, true, false)]    // too early
    [InlineData(21, 7, true, true)]
    [InlineData(21, 3, true, false)]    // it has no line worth helping
    [InlineData(21, 7, false, false)]    // a cast that fails costs nothing
    public void It_casts_at_the_players_strongest_lane_when_it_is_losing_a_full_field(float time, int own, bool isEnabled, bool casts)
    {
        for (var way = 0; way < 3; way++)
        {
            Post(1, way, own, 1500);
            Post(0, way, way == 2 ? 9 : 7, -1500);
        }
        var station = (SimpleUnit)KzBattle.GetBase(1, 1);
        var table = new SkillInfo("BaseBigBomb", new VirtualPartProperty(1, 0), 0, 0, -1, "");
        var skill = (BaseSkill)SkillFactory.Create(table, station, station.part, false);
        (skill.playerId, skill.enable, KzBattle.gameTimer) = (1, isEnabled, time);
        Decide(Opponent(0, skill));
        Assert.Equal(casts ? (SkillState.Casting, 30 - skill.skillPoint) : (SkillState.Ready, 30), (skill.GetSkillState(), purse.skillPoint));
        if (casts) Assert.Equal(2, skill.castChannel);
    }
}
