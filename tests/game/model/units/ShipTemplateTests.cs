using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class ShipTemplateTests(Drydock dock) : IClassFixture<Drydock>
{
    void Write()
    {
        dock.Add("Define/CustomUnitTemplate/T_Gift", """
            <Unit><Root name="MF_Warden"/>
            <Group><Slot name="T_Gun" slotName="L1"/></Group><Slot name="T_Nothing" slotName="L2"/>
            <Slot name="T_Design" slotName="H1" fromTemplate="yes"/></Unit>
            """);
        dock.Add("Define/CustomUnitTemplate/T_Ghost",
            """<Unit><Meta quality="3"/><Root name="T_Nothing"/><Slot name="T_Gun" slotName="L1"/></Unit>""");
        dock.Add("Define/PartTemplate", """<TavoXmlDictionary_Item><Item name="T_Design" n="T_Cannon" q="3"/></TavoXmlDictionary_Item>""");
        Assert.True(CustomUnitTemplateDefine.Init() & InfoPartTemplate.Init());
        (KzWorldData.parts, KzWorldData.customUnits) = (new(), new());
    }

    [Fact]
    public void A_gift_arrives_with_its_parts()
    {
        Write();
        using var log = new LogWatch();
        var ship = CustomUnitTemplateDefine.CreateUnit("T_Gift", out var parts);
        Assert.Contains(log.Lines, l => l.Contains("part is invalid,create fail:T_Nothing"));
        Assert.Equal(["MF_Warden 1", "T_Gun 1", "T_Cannon 1"], parts.Select(p => $"{p.name} {p.installOn}"));
        Assert.Equal((1, 1, "Old Promise"), (ship.id, ship.rootId, ship.nickName));
        Assert.Equal(["L1 2", "H1 3"], ship.slots.Select(s => $"{s.name} {s.id}"));
        Assert.Equal(3, parts[2].quality);
    }

    [Fact]
    public void A_ship_without_a_hull_is_never_given()
    {
        Write();
        using var log = new LogWatch();
        Assert.Null(CustomUnitTemplateDefine.CreateUnit("T_Ghost", out var parts));
        Assert.True(parts is null or { Count: 0 });
        Assert.Empty(KzWorldData.parts.all);
        Assert.Equal((3, PartDefine.GetDefaultQuality("MF_Warden")),
            (CustomUnitTemplateDefine.GetQuality("T_Ghost"), CustomUnitTemplateDefine.GetQuality("T_Gift")));
    }

    [Fact]
    public void Its_description_names_hull_and_parts()
    {
        Write();
        using var log = new LogWatch();
        var text = CustomUnitTemplateDefine.GetDescText("T_Gift");
        Assert.Equal("Flagship \"Old Promise\"", CustomUnitTemplateDefine.GetNameText("T_Gift"));
        Assert.Contains(">Warden</color>", text);
        Assert.Contains($"<color=#{TavoColor.ColorToHexStr(PartQuality.GetColor(3))}>", text);
        Assert.Equal("", CustomUnitTemplateDefine.GetDescText("T_None"));
    }

    [Fact]
    public void Ready_made_ships_grow_as_one()
    {
        dock.Add("Define/PrefabUnit/T_Boss",
            """<Unit><Root name="T_Hull" quality="2"/><Slot name="T_Gun" slotName="L1" quality="9"/><Slot name="T_None" slotName="L2"/></Unit>""");
        Assert.True(PrefabUnitDefine.Init());
        using var log = new LogWatch();
        var player = new PlayerData { parts = new(), prefabUnits = new() };
        var ship = PrefabUnitDefine.CreateUnitAndParts(player, "T_Boss", 30, 4);
        Assert.Equal(["T_Hull 30 4 99999", "T_Gun 30 4 99999"], player.parts.all.Values.Select(p => $"{p.name} {p.level} {p.star} {p.installOn}"));
        Assert.Equal((2, 0, 1, 1), (player.parts.Get(1).quality, player.parts.Get(2).quality, ship.rootId, ship.slots.Count));
        Assert.Null(PrefabUnitDefine.CreateUnitAndParts(player, "T_Bus", 30, 4));
    }
}
