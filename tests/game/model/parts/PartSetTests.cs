using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class PartSetTests : IClassFixture<Drydock>
{
    static readonly InfoPartSet info = new()
    {
        name = "Choir",
        totalCount = 4,
        charList =
        [
            new() { name = CharType.HpAddPercent, valueBase = 5, valueLevelUp = 0.5f, count = 2 },
            new() { name = CharType.WeaponAttackAddPercent, valueBase = 10, count = 2, scope = CharScope.Global },
            new() { name = CharType.WeaponCritProbAdd, valueBase = 30, count = 2, scope = CharScope.DirectedChild },
            new() { name = CharType.DefenceAdd, valueBase = 20, count = 4, scope = CharScope.Global },
        ],
    };

    // Bonuses from two members on; one copy more of a member adds none, only its better star counts.
    [Theory]
    [InlineData("T_Hull", "a3", "", "")]
    [InlineData("T_Hull", "a3 a5", "", "")]
    [InlineData("T_Hull", "a3 b4 a1", "HpAddPercent 8.5", "")]
    [InlineData("T_Gun", "a3 b4", "", "WeaponAttackAddPercent 10")]
    [InlineData("T_Hull", "a0 b0 c0", "HpAddPercent 5", "")]
    [InlineData("T_Hull", "a0 b0 c0 d0", "HpAddPercent 5", "DefenceAdd 20")]
    public void Members_unlock_bonuses_by_their_number(string partName, string members, string self, string global)
    {
        var set = new PartSetChar(info, PartQuality.Set8, null, 0);
        foreach (var member in members.Split(' ')) set.Add(member[..1], member[1] - '0');
        var part = Shipyard.OnShelf(partName);
        Assert.Equal((self, global), (Loaded(set.LoadSelf), Loaded(set.LoadGlobal)));
        part.Object.Destroy();

        string Loaded(Action<Part, CharacteristicsList> load)
        {
            var list = new CharacteristicsList(part);
            load(part, list);
            return string.Join(", ", list.charList.Select(c => $"{c.type} {c.valueFloat}"));
        }
    }

    [Fact]
    public void The_panel_shows_what_is_reached()
    {
        var set = new PartSetChar(info, PartQuality.Set8, "a", 3);
        var hull = Shipyard.OnShelf("T_Hull");
        var panel = new PartShowContentCollector();
        set.ToInfoText(hull, panel);
        set.Add("b", 4);
        set.ToInfoText(hull, panel);
        Assert.Equal([0, 0, 0, 0], panel.charList[0].partSetCharState);
        Assert.Equal([2, 1, 1, 0], panel.charList[1].partSetCharState);
        Assert.Equal((2, 4, 7), (panel.charList[1].partSetCountInstall, panel.charList[1].partSetCountTotal, panel.charList[1].partSetTotalStar));
        Assert.EndsWith(" 1/4</color>", panel.charList[0].TitleTextString());
        Assert.EndsWith(" 2/4 7 stars</color>", panel.charList[1].TitleTextString());
        hull.Object.Destroy();
    }

    [Fact]
    public void An_unknown_set_gives_nothing()
    {
        var list = new PartSetCharList();
        list.Add("Quire", "a", PartQuality.Set8, 1);
        Assert.Null(list.Get("Quire"));
    }
}
