/*
 * Checks the small value types that tables are read into: ranges, growing values, loosely typed
 * fields, weighted rows, keyed lists, a saved enum and values that know whether they changed.
 * Values are built in code or read from XML strings through Read, and one test sends lists through
 * a file and back. Results are compared as plain numbers, texts or tuples. The class has no
 * fields, so each test stands alone.
 */
using System.Text;
using System.Xml.Serialization;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Tests.Framework;

public class XmlValueTests
{
    /// <summary>
    /// "List" takes the place of a file name and heads the complaints about the string, as in
    /// "List:1", where 1 is the line.
    /// </summary>
    static T Read<T>(string xml) where T : class, new() =>
        TavoXmlSerialize.Deserialize<T>("List", Encoding.UTF8.GetBytes(xml), false, TavoFile.EncryptionMode.None);

    /// <summary>
    /// An align of 0 leaves the numbers as they are. Otherwise they are cut toward zero to a
    /// multiple: -7 with step 5 becomes -5, where rounding down would give -10, so a result may lie
    /// outside min and max.
    /// </summary>
    [Theory]
    [InlineData(3, 3, 0, new[] { 3 })]
    [InlineData(0, 10, 5, new[] { 0, 5, 10 })]
    [InlineData(-7, -7, 5, new[] { -5 })]
    public void Whole_ranges_reach_their_top_and_keep_their_step(int min, int max, int align, int[] expected)
    {
        var range = new TavoXmlRangeInt { min = min, max = max, align = align };
        // The draws are random, so 300 are taken: a number that comes once in eleven draws is then
        // practically sure to appear. Sorting makes the order of the draws irrelevant.
        Assert.Equal(expected, Enumerable.Range(0, 300).Select(_ => range.randomValue).Distinct().Order());
    }

    [Fact]
    public void Growing_ranges_step_by_their_own_or_their_maximums_step()
    {
        var five = new TavoXmlValueGrowthInt { basic = 5 };
        // Only one draw is compared, so this holds only if 6 cannot come out of the range from 5
        // to 6.
        Assert.Equal(5, new TavoXmlValueGrowthRangeInt { min = five, max = five with { basic = 6 } }.Get(1, 1));
        // Only the maximum names a step here, and it still turns 17 into 15.
        Assert.Equal(15, new TavoXmlValueGrowthRangeInt { min = five with { basic = 17 }, max = five with { basic = 18, align = 5 } }.Get(1, 1));

        var value = new TavoXmlValueGrowthFloat { basic = 17.5f, align = 5 };
        var range = new TavoXmlValueGrowthRangeFloat { min = value, max = value };
        // Without a formula the step is not applied: 17.5 stays, and GetInt cuts it to 17. Naming
        // a GrowthFormula applies the step of 5 and gives 15.
        Assert.Equal(17.5f, range.Get(1f, 1f));
        Assert.Equal(17, range.GetInt(1, 1));
        Assert.Equal(15, range.Get(GrowthFormula.Normal, 1f, 1f));
        Assert.Equal(15, range.GetInit(GrowthFormula.Normal, 1, 1));
        Assert.Equal(0, new TavoXmlValueGrowthFloat { basic = -0.5f }.GetInt(1, 1));
    }

    [Fact]
    public void A_field_reads_as_what_its_reader_wants()
    {
        // With arguments of 1 the results are plain sums: 2 + 3 + 4 = 9 for two arguments, 2 + 3 =
        // 5 for one, where c does not count.
        Assert.Equal((9f, 5f), (new TavoXmlLinearCompute { a = 2, b = 3, c = 4 }.Get(1, 1), new TavoXmlLinearCompute { a = 2, b = 3, c = 4 }.Get(1)));
        var field = new TavoXmlField { value = "soon" };
        // Text that is no number or date throws nothing; each reader gets its own empty value.
        Assert.Equal((0, 0f, TavoDateTime.NO_INIT_DATETIME), (field.integer, field.number, field.dateTime));
        field.number = 2.5f;
        Assert.Equal(("2.5", 2.5f), (field.value, field.number));
        int typed = new TavoXmlField<int>(4);
        Assert.Equal(4, typed);
    }

    /// <summary>
    /// Expected values read weight:id. A row of -1 is open and takes 100 less the others: 100 - 30
    /// - 20 = 50 for row 2. Of two open rows only the last counts, and a row of 0 drops out.
    /// </summary>
    [Theory]
    [InlineData(new[] { 30f, 20, -1 }, "20:1 30:0 50:2")]
    [InlineData(new[] { 30f, 20 }, "20:1 30:0")]
    [InlineData(new[] { 100f }, "100:0")]
    [InlineData(new[] { -1f, 10, -1 }, "10:1 90:2")]
    [InlineData(new[] { 70f, 50, -1 }, "50:1 70:0 -20:2")]    // too much: the rest becomes the default
    [InlineData(new[] { 0f, 40 }, "40:1")]
    public void The_last_open_row_takes_what_the_others_leave(float[] percents, string expected)
    {
        var rows = percents.Select((p, i) => new TavoXmlProb<int> { type = i, prob = p }).ToArray();
        // The result is read from the lines of Debug after the first one, so a change to its
        // wording breaks this test.
        var lines = TavoXmlProb<int>.CreateWeightEvent(rows).Debug().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1);
        Assert.Equal(expected, string.Join(' ', lines.Select(l => l.Split("weight=")[1] + ":" + l.Split("id=")[1].Split(',')[0])));
    }

    [XmlRoot("Entry")]
    public class Entry
    {
        [XmlAttribute] public string name;
        [XmlAttribute] public int id;
        [XmlAttribute] public int size;
    }

    [Fact]
    public void Keyed_lists_read_their_entries()
    {
        Assert.Equal(3, Read<TavoXmlDictionary_ContentInt>("<TavoXmlDictionary_ContentInt><A>3</A><B/></TavoXmlDictionary_ContentInt>")["A"]);
        Assert.Equal("x", Read<TavoXmlDictionary_Value>("<TavoXmlDictionary_Value><A value='x'/></TavoXmlDictionary_Value>")["A"]);

        // The first two elements drop out, one for lack of a name, the other for its tag.
        var pairs = Read<TavoXmlDictionary_ItemValue>("""
            <TavoXmlDictionary_ItemValue>
              <Item value="lost"/><Other name="o"/><Item name="a" value="1"/><Item name="b" value="2"></Item><Item name="c"/>
            </TavoXmlDictionary_ItemValue>
            """);
        Assert.Equal(["a=1", "b=2"], pairs.Select(p => $"{p.Key}={p.Value}"));    // an end tag ends the list

        // Here an end tag does not stop the reading, and entries nested in another element count
        // too.
        var entries = Read<TavoXmlDictionary_Item<Entry>>("""
            <TavoXmlDictionary_Item><Entry name="a" size="1"></Entry><Group><Entry name="b" size="2"/></Group></TavoXmlDictionary_Item>
            """);
        Assert.Equal([1, 2], entries.Values.Select(e => e.size));
    }

    [Fact]
    public void Keyed_lists_read_what_they_have_written()
    {
        using var folder = new TempFolder();
        Keeps(new TavoXmlDictionary_Content { ["A"] = "x", ["B"] = "" });
        Keeps(new TavoXmlDictionary_ContentInt { ["A"] = -3 });
        Keeps(new TavoXmlDictionary_Value { ["A"] = "x", ["B"] = null });
        // A key with a space works because it is written as an attribute; no element could bear
        // that name.
        Keeps(new TavoXmlDictionary_ItemValue { ["a b"] = "x", ["c"] = null });
        Keeps(new TavoXmlDictionary_ItemValueInt { ["a"] = 5 });

        var ships = new TavoXmlDictionary_Id_Item<Entry> { [5] = new Entry { id = 5, size = 2 } };
        // Entry has no equality of its own, so a field is compared instead of the whole list.
        Assert.Equal(2, Again(ships)[5].size);

        void Keeps<T>(T list) where T : class, new() => Assert.Equal(list, Again(list));

        T Again<T>(T list) where T : class, new()
        {
            TavoXmlSerialize.Serialize(list, folder.Path + "/list.xml", TavoFile.EncryptionMode.None);
            return TavoXmlSerialize.Deserialize<T>(folder.Path + "/list.xml", false, TavoFile.EncryptionMode.None);
        }
    }

    [Fact]
    public void A_key_stands_once()
    {
        using var log = new LogWatch();
        // A doubled name costs the whole list, which comes back as null. With ids, below, the
        // first entry stays, the second is reported, and the entry with id 0 is left out.
        Assert.Null(Read<TavoXmlDictionary_Item<Entry>>("<TavoXmlDictionary_Item><Entry name='a'/><Entry name='a'/></TavoXmlDictionary_Item>"));
        Assert.Contains("List:1  \"a\" stands here a second time.", string.Concat(log.All));

        var byId = new TavoXmlDictionary_Id_Item<Entry>();
        byId.ReadXml(XmlNode.Parse("<L><Entry id='5' size='1'/><Entry id='5' size='2'/><Entry id='0'/></L>", "L"), new());
        Assert.Equal([1], byId.Values.Select(e => e.size));
        Assert.Equal("Error: duplicated key :5", log.All[1]);
    }

    [Fact]
    public void A_numbered_enum_is_saved_without_its_name()
    {
        var node = new XmlNode("Kind");
        new SerizlizableMultipleValueEnum<LogType>(LogType.Warning).WriteXml(node);
        // The number is saved and not the word, so giving a member another number changes what old
        // data means.
        Assert.Equal("2", node.Child("EnumValue/int").Text);

        var read = new SerizlizableMultipleValueEnum<LogType>(LogType.Assert);
        // A node without a value leaves the enum as it was; of several values the last one wins.
        read.ReadXml(new XmlNode("Kind"), new());
        Assert.Equal(LogType.Assert, read.EnumValue);
        read.ReadXml(XmlNode.Parse("<Kind><EnumValue><int>1</int></EnumValue><EnumValue><int>4</int></EnumValue></Kind>", "K"), new());
        Assert.Equal(LogType.Exception, read.EnumValue);
    }

    [Fact]
    public void A_value_knows_whether_it_has_changed()
    {
        var crew = new TavoDataValue<int>(3) { value = 4 };
        // old keeps 3 until Save accepts the new value, while setting init replaces both at once.
        Assert.Equal((true, 3, 4), (crew.isChange, crew.old, (int)crew));
        crew.Save();
        Assert.False(crew.isChange);
        crew.init = 7;
        Assert.Equal((false, 7, 7), (crew.isChange, crew.old, crew.value));
    }
}
