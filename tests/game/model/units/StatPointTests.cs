using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;
using static Lampwarden.Game.StatGainType;

namespace Lampwarden.Tests.Game;

public sealed class StatPointTests : IDisposable
{
    readonly ContentFolder content = new(onTop: true);
    readonly StatPoint points = new();

    public StatPointTests()
    {
        content.Write("Data/Define/StatGain.xml", """
            <StatGainList>
              <StatGain><Item type="Hp" percent="2" fix="10"/><Item type="Defence" fix="5"/></StatGain>
              <StatGain><Item type="Attack" percent="1" fix="99"/><Item type="AttackKinetic" percent="0.5"/></StatGain>
              <StatGain><Item type="AttackQuantum" percent="10"/></StatGain><StatGain/><StatGain/>
            </StatGainList>
            """);
        Tables.Load();
        InfoStatGain.Init();
        int[] spent = [3, 10, 1];
        spent.CopyTo(points.statPoints, 0);
    }

    public void Dispose()
    {
        content.Dispose();
        InfoStatGain.Init();
    }

    [Theory]
    [InlineData(Hp, 90)]
    [InlineData(Defence, 0)]    // a fixed amount counts only beside a percentage
    [InlineData(ShieldHp, 0)]
    public void What_a_value_of_1000_gains(StatGainType type, int gain) => Assert.Equal(gain, points.GetGainInt(1000, type));

    [Theory]
    [InlineData(DamageType.Energy, 20)]
    [InlineData(DamageType.Kinetic | DamageType.AntiLight, 30)]
    [InlineData(DamageType.Kinetic | DamageType.Quantum, 51)]
    public void An_attack_gains_by_its_kinds_and_never_a_fixed_amount(DamageType type, int gain) =>
        Assert.Equal(gain, points.GetAttackGain(205, type));

    [Fact]
    public void A_stat_tells_what_one_point_gives_and_what_all_give()
    {
        var (hull, defence) = (TavoLocalization.Get("StatGain", "Hp"), TavoLocalization.Get("StatGain", "Defence"));
        Assert.Equal($"{hull} +2% +10\n{defence} +5", points.GetGainTextPerPoint(StatPoint.Stat1));
        Assert.Equal($"{hull} +6% +30\n{defence} +15", points.GetGainTextTotal(StatPoint.Stat1));
    }

    [Fact]
    public void Points_grow_with_the_level_and_the_free_ones_can_be_overspent()
    {
        content.Write("Points.xml",
            """<StatPoint><Stat base="5" levelUp="1"/><Free levelUp="2"/><Stat base="3"/><Stat levelUp="4"/></StatPoint>""");
        var growth = new StatPointGrowth();
        growth.Load(Resources.Load<XmlNode>("Points"), level: 11);
        growth.freeAddStatPoints[1] = 21;
        Assert.Equal(["15", "24", "40", "0", "0"], Enumerable.Range(0, StatPoint.statCount).Select(growth.ToValueText));
        Assert.Equal(-1, growth.freeLeft);
    }
}
