using System.Xml.Serialization;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A part that nobody owns yet, as rewards, mails, templates and daily offers carry it: in XML, in JSON, or in one line.
/// </summary>
[XmlRoot("PartData"), XmlType("PartData")]
public class InfoPartData
{
    public const int AFFIX_MAX_COUNT = 8;

    [XmlAttribute, Names(typeof(PartDefine))] public string n = "";
    [XmlAttribute] public int q, i, l = 1, s, p;
    [XmlAttribute, Names(typeof(InfoAffix))] public string a1, a2, a3, a4, a5, a6, a7, a8;

    public InfoPartData() { }

    public InfoPartData(DataPart part)
    {
        n = part.name;
        q = part.quality;
        i = part.ilvl;
        l = part.level;
        s = part.star;
        p = part.potential;
        SetAffixes(part.affixIds);
    }

    public InfoPartData(Json partData)
    {
        n = partData["n"].Text;
        q = partData["q"].Int;
        i = partData["i"].Int;
        l = partData["l"].Int;
        s = partData["s"].Int;
        p = partData["p"].Int;
        SetAffixes(Enumerable.Range(1, AFFIX_MAX_COUNT).Select(k => TavoJSONObjectReader.ReadStr(partData, "a" + k, "")));
    }

    /// <summary>Name, quality, item level, level, star, potential and all affixes: "Hull|2|35|1|0|3|AB12CD34".</summary>
    public InfoPartData(string simpleString)
    {
        var fields = simpleString.Split('|');
        n = fields[0];
        q = TavoStrReader.ReadInt(fields[1], 0);
        i = TavoStrReader.ReadInt(fields[2], 0);
        l = TavoStrReader.ReadInt(fields[3], 0);
        s = TavoStrReader.ReadInt(fields[4], 0);
        p = TavoStrReader.ReadInt(fields[5], 0);
        SetAffixes(InfoAffix.SplitIds(fields[6]));
    }

    public string ToSimpleString(bool containId) => $"{n}|{q}|{i}|{l}|{s}|{p}|{string.Concat(Affixes)}";

    string[] Affixes => [a1, a2, a3, a4, a5, a6, a7, a8];

    void SetAffixes(IEnumerable<string> ids)
    {
        var eight = ids.Take(AFFIX_MAX_COUNT).ToArray();
        Array.Resize(ref eight, AFFIX_MAX_COUNT);
        a1 = eight[0];
        a2 = eight[1];
        a3 = eight[2];
        a4 = eight[3];
        a5 = eight[4];
        a6 = eight[5];
        a7 = eight[6];
        a8 = eight[7];
    }

    /// <summary>The part as a record. Affixes that do not fit it are left out.</summary>
    public DataPart Create()
    {
        var part = new DataPart { quality = q, name = n, level = l, star = s };
        part.CalcMemoryData();
        part.potential = p < 0 ? ConfigPartRandom.ProtentialStandard() : p;
        part.ilvl = q >= PartQuality.Rare5 ? 0 : i < 0 ? ConfigPartRandom.IlvlMax(q) : i;
        foreach (var id in Affixes)
            if (!string.IsNullOrEmpty(id) && InfoAffix.Check(id, part)) part.affixIds.Add(id);
        part.CalcMemoryData();    // the affixes make it worth more
        return part;
    }
}

/// <summary>A part that is given away under a name, always the same.</summary>
[XmlRoot("Item"), XmlType("Item")]
public class InfoPartTemplate : InfoPartData
{
    [XmlAttribute("name")] public string templateName = "";
    [XmlAttribute] public float w;

    static TavoXmlDictionary_Item<InfoPartTemplate> _partTemplates = [];

    public static IReadOnlyCollection<string> Names => _partTemplates.Keys;
    public static bool Init() =>
        TableFile.LoadEntries<TavoXmlDictionary_Item<InfoPartTemplate>>(nameof(InfoPartTemplate), "PartTemplate", t => _partTemplates = t);
    public static InfoPartTemplate Get(string name) => _partTemplates.GetValueOrDefault(name);
    public static DataPart CreatePartData(string name) => Get(name)?.Create();
}
