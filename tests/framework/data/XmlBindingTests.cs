using System.Text;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;
using static Lampwarden.Framework.TavoFile;

namespace Lampwarden.Tests.Framework;

public class XmlBindingTests
{
    public enum Gun { Cannon, Laser }
    [Flags] public enum Damage { None, Kinetic = 512, Energy = 1024 }

    public class Named { [XmlAttribute] public string name = "?"; }

    [XmlType("Slot")]
    public class Mount : Named
    {
        [XmlAttribute] public Gun gun;
        [XmlAttribute("dmg")] public float damage = 5;
    }

    [XmlRoot("Ship")]
    public class Ship : Named
    {
        public int crew;
        public Mount[] mounts;
        [XmlArray("Decks"), XmlArrayItem("Deck")] public List<int> decks = [];
        [XmlElement("Tag")] public string[] tags;
        public TavoXmlValueGrowthInt price;
        public TavoXmlParam tuning;
        [XmlIgnore] public int derived = 7;
        public bool big { get; set; }
        public Damage immune;
        [XmlAttribute] public Color paint;
    }

    const string Frigate = """
        <Ship name="Frigate" paint="FF0000FF">
          <crew> 12 </crew>
          <mounts><Slot name="bow" gun="Laser" dmg="2.5"/><Slot/></mounts>
          <Decks><Deck>3</Deck><Deck>4</Deck></Decks>
          <Tag>fast</Tag><Tag>cheap</Tag>
          <price basic="100" addition1="20" formula="LevelUp"/>
          <tuning name="Aim" speed="1.5"/>
          <big>1</big>
          <immune>Kinetic Energy</immune>
          <derived>9</derived>
        </Ship>
        """;

    static T Read<T>(string xml, bool orNew = false) where T : class, new() =>
        TavoXmlSerialize.Deserialize<T>("Ships", Encoding.UTF8.GetBytes(xml), orNew, EncryptionMode.None);

    [Fact]
    public void Elements_and_attributes_fill_the_members_of_their_names()
    {
        var ship = Read<Ship>(Frigate);
        Assert.Equal(("Frigate", 12, true, Damage.Kinetic | Damage.Energy, 7), (ship.name, ship.crew, ship.big, ship.immune, ship.derived));
        Assert.Equal([("bow", Gun.Laser, 2.5f), ("?", Gun.Cannon, 5f)], ship.mounts.Select(m => (m.name, m.gun, m.damage)));
        Assert.Equal([3, 4], ship.decks);
        Assert.Equal(["fast", "cheap"], ship.tags);
        Assert.Equal(140, ship.price.Get(3, 0));
        Assert.Equal(("Aim", "Aim", 1.5f), (ship.tuning.name, ship.tuning["name"], ship.tuning.GetFloat("speed", 0)));
    }

    [Fact]
    public void What_is_saved_reads_back_the_same()
    {
        using var folder = new TempFolder();
        var file = Path.Combine(folder.Path, "ship.xml");
        TavoXmlSerialize.Serialize(Read<Ship>(Frigate), file, EncryptionMode.XOr);
        Assert.DoesNotContain("Frigate", File.ReadAllText(file));

        var ship = TavoXmlSerialize.Deserialize<Ship>(file, false, EncryptionMode.XOr);
        Assert.Equal(("Frigate", 12, Damage.Kinetic | Damage.Energy), (ship.name, ship.crew, ship.immune));
        Assert.Equal([Gun.Laser, Gun.Cannon], ship.mounts.Select(m => m.gun));
        Assert.Equal(140, ship.price.Get(3, 0));
        Assert.Equal(new Color(1, 0, 0), ship.paint);
        Assert.Empty(ship.tuning);    // parameters are never saved
    }

    [Theory]
    [InlineData("<Ship><crew>many</crew><mounts><Slot gun='Lasser'/><Slot\n dmg='x'/></mounts></Ship>",
        "Ships:1  <crew> \"many\" is no whole number.", "Ships:1  gun: Gun \"Lasser\" is unknown. Did you mean \"Laser\"?",
        "dmg \"x\" is no number.")]
    [InlineData("<Boat/>", "Ships:1  <Boat> stands where <Ship> belongs.")]
    [InlineData("<Ship>\n<crew></Ship>", "failed: Ships:2  The 'crew' start tag")]
    [InlineData("", "Root element is missing")]
    public void All_mistakes_of_a_document_are_told_at_once(string xml, params string[] told)
    {
        using var log = new LogWatch();
        Assert.Null(Read<Ship>(xml));
        var line = Assert.Single(log.All);
        Assert.StartsWith("Error: [Ships] Deserialize from data-stream failed: ", line);
        foreach (var part in told) Assert.Contains(part, line);
        Assert.DoesNotContain("   at ", line);

        Assert.Equal(7, Read<Ship>(xml, orNew: true).derived);
        Assert.StartsWith("Log: [Ships] Deserialize from data-stream failed and create empty one: ", log.All[1]);
    }

    [Fact]
    public void The_review_names_what_nobody_reads()
    {
        XmlReview.Begin();
        var ship = Read<Ship>("<Ship nmae='A'>\n<tuning spede='2'/>\n<crow>3</crow></Ship>");
        ship.tuning.GetFloat("speed", 1);
        Assert.Equal([
            "Ships:1  \"nmae\" of <Ship> is read by nobody. Did you mean \"name\"?",
            "Ships:2  \"spede\" of <tuning> is read by nobody. Did you mean \"speed\"?",
            "Ships:3  <crow> in <Ship> is read by nobody. Did you mean \"crew\"?"], XmlReview.End().Lines);
    }

    [Fact]
    public void A_missing_file_is_an_empty_document_or_none()
    {
        Assert.Null(TavoXmlRead.ReadFile("/nowhere.xml", "", EncryptionMode.None));
        var document = TavoXmlRead.ReadFile("/nowhere.xml", "List", EncryptionMode.None);
        Assert.Equal(("List", 0), (document.Name, document.Children.Count));
    }

    static TavoXmlParam Param(string attributes)
    {
        var param = new TavoXmlParam();
        param.ReadXml(XmlNode.Parse($"<Param {attributes}/>", "Skill.xml"), new Mistakes());
        return param;
    }

    [Theory]
    [InlineData("true", true, true)]
    [InlineData("on", true, true)]
    [InlineData("1", true, true)]
    [InlineData("False", false, false)]
    [InlineData("-1", false, false)]
    [InlineData("3", false, true)]       // a number above 0 counts for an attribute only
    [InlineData("TRUE", false, null)]
    [InlineData("", false, null)]
    public void Yes_and_no_have_several_words(string text, bool asParameter, bool? asAttribute)
    {
        Assert.Equal(asParameter, Param($"v='{text}'").GetBool("v", true));
        var node = XmlNode.Parse($"<P v='{text}'/>", "Skill.xml");
        if (asAttribute is { } expected) Assert.Equal(expected, TavoXmlUtils.ReadAttrBool(node, "v", !expected));
        else Assert.Throws<FormatException>(() => TavoXmlUtils.ReadAttrBool(node, "v", true));
        Assert.True(Param("").GetBool("v", true) && TavoXmlUtils.ReadAttrBool(null, "v", true));
    }

    [Fact]
    public void Parameters_have_defaults_and_tell_what_is_wrong()
    {
        var param = Param("n=' -5 ' f='1.5e1' list='a,,b' none='' when='2024-02-03 04:05:06' dmg='Kinetic | Energy' gun='Laser' bad='1,5'");
        Assert.Equal((-5, 15f, 3), (param.GetInt("n", 0), param.GetFloat("f", 0), param.GetInt("absent", 3)));
        Assert.Equal(["a", "", "b"], param.GetStrList("list", ',', null));
        Assert.Equal(["x"], param.GetStrList("none", ',', ["x"]));
        Assert.Equal(new DateTime(2024, 2, 3, 4, 5, 6), param.GetDateTime("when", default));
        Assert.Equal(1536, (int)param.GetEnumCombin("dmg", Damage.None));
        Assert.Equal(Damage.Energy, param.GetEnumCombin("none", Damage.Energy));
        Assert.Equal(Gun.Laser, param.GetEnum("gun", Gun.Cannon));
        Assert.Throws<FormatException>(() => param.GetEnum("none", Gun.Cannon));
        Assert.Equal("Skill.xml:1  bad \"1,5\" is no number.", Assert.Throws<FormatException>(() => param.GetFloat("bad", 0)).Message);
    }
}
