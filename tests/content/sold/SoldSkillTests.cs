using Lampwarden.Engine;
using Lampwarden.Game;
using Lampwarden.Tests.Game;

namespace Lampwarden.Tests.Content;

/// <summary>The skills that players pay for with a ship or a module act in battles.</summary>
public sealed class SoldSkillTests
{
    static IEnumerable<string> modules => PartDefine.Names.Where(name => PartDefine.GetSub(name) == PartSub.ModuleSkill);

    readonly List<string> useless = [];

    public SoldSkillTests() => Tables.Load();

    void Tell() => Assert.True(useless.Count == 0, "These do nothing in a battle:\n" + string.Join("\n", useless));

    [Fact]
    public void Every_trait_of_a_ship_acts()
    {
        foreach (var (ship, entry) in InfoGenericUnitResearch.researchDict)
        {
            if (entry.genericType != GenericType.Unit) continue;
            if (SimpleUnitDefine.GetFixSkillListNode(ship) is not { } traits) continue;
            var (blows, course) = (Blows(), new Lazy<List<double>>(() => [.. Skirmish.Course(Build)]));
            foreach (var trait in traits.Children.ToArray())
            {
                traits.Remove(trait);
                // Most change single hits. The others take a battle to see.
                if (Blows().SequenceEqual(blows) && !Differs(trait)) useless.Add($"{trait.Find("name").Text} of {ship}");
                traits.Add(trait);
            }

            Unit Build(PlayerData player) => UnitManager.CreateSimpleUnit(player, ship, 1, 0, false);

            double[] Blows()
            {
                using var trial = new Trial();
                return trial.Once(UnitManager.CreateSimpleUnitNoReg(trial.Player, ship, 1, 0, UnitHideFlag.Normal), skillsToo: false);
            }

            bool Differs(XmlNode trait)
            {
                var without = Skirmish.Course(Build).ToList();
                traits.Add(trait);
                var differs = Skirmish.Differs(without, Build);
                traits.Remove(trait);
                return differs;
            }
        }
        Tell();
    }

    [Fact]
    public void Every_skill_module_acts()
    {
        var none = Course();
        foreach (var module in modules)
            if (Course(module).SequenceEqual(none)) useless.Add(module);
        Tell();

        static List<double> Course(params string[] modules) => [.. Skirmish.Course(player =>
            UnitManager.CreateCustomUnit(player, Flagships.WithModules(player, modules), false))];
    }

    [Fact]
    public void Two_modules_with_one_skill_are_two_skills()
    {
        using var trial = new Trial();
        foreach (var module in modules)
        {
            var ship = UnitManager.CreateCustomUnitNoReg(trial.Player, Flagships.WithModules(trial.Player, module, module), UnitHideFlag.Normal);
            if (ship.skillList.Count() != 2) useless.Add($"a second {module}");
        }
        Tell();
    }
}
