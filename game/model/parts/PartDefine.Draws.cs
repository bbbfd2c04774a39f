using System.Text;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Draw = Lampwarden.Framework.TavoConditionalWeightEvent<string, float>;

namespace Lampwarden.Game;

/// <summary>What random parts are drawn from: names with their weights and the content level that each asks for.</summary>
public static partial class PartDefine
{
    const int firstSpecialQuality = PartQuality.Rare5, specialQualityCount = 5;

    sealed class DrawSet
    {
        public readonly Dictionary<PartType, Draw> types = [];
        public readonly Dictionary<PartSub, Draw> subs = [];
        public readonly Dictionary<PartRType, Draw> rTypes = [];
        public readonly Draw all = new();
    }

    // The draw tables: qualities 0 to 4 share one, each higher one has its own.
    static DrawSet random = new();
    static DrawSet[] special = [];

    static void ClearDraws()
    {
        random = new DrawSet();
        special = new DrawSet[specialQualityCount];
        for (var i = 0; i < special.Length; i++) special[i] = new DrawSet();
    }

    static DrawSet SetOf(int quality) => quality < firstSpecialQuality ? random : special[quality - firstSpecialQuality];

    static void AddDraws(string name, XmlNode doc)
    {
        try
        {
            var weight = KzUtils.ReadAttrFloat(doc, "weight", 1);
            var type = KzUtils.ReadAttrEnum(doc, "type", PartType.MainFrame);
            var sub = KzUtils.ReadAttrEnum(doc, "sub", PartSub._Error);
            var set = SetOf(KzUtils.ReadAttrInt(doc, "quality", 0));
            var cLevel = (float)KzUtils.ReadAttrInt(doc, "cLevelRequire", -1);
            var rType = PartRTypeHelper.SubToRandomType(sub);
            if (weight <= 0.00001f || type == PartType.MainFrame) return;

            Draw[] tables = [In(set.types, type), In(set.subs, sub), In(set.rTypes, rType), set.all];
            foreach (var table in tables) table.AddEvent(name, cLevel, weight);
        }
        catch (Exception error)
        {
            TavoLog.Error($"Load {name} failed{error.Message}");
        }

        static Draw In<K>(Dictionary<K, Draw> tables, K key) => tables.TryGetValue(key, out var table) ? table : tables[key] = new Draw();
    }

    public static Dictionary<PartType, Draw> GetWEType(int q) => SetOf(q).types;
    public static Dictionary<PartSub, Draw> GetWESub(int q) => SetOf(q).subs;
    public static Dictionary<PartRType, Draw> GetWERType(int q) => SetOf(q).rTypes;
    public static Draw GetWEAll(int q) => SetOf(q).all;

    /// <summary>Writes every draw table into the log.</summary>
    public static void _Debug()
    {
        Write("weTypeRandom:\n", "type=", random.types);
        Write("weSubRandom:\n", "sub=", random.subs);
        Write("weRTypeRandom:\n", "rType=", random.rTypes);
        TavoLog.Info("weAllRandom:\n" + random.all.Debug());
        for (var i = 0; i < special.Length; i++) Write($"weTypeSpecial[{i}]:\n", "type=", special[i].types);
        for (var i = 0; i < special.Length; i++)
        {
            Write($"weSubSpecial[{i}]:\n", "sub=", special[i].subs);
            Write($"weRTypeSpecial[{i}]:\n", "rType=", special[i].rTypes);
            TavoLog.Info($"weAllSpecial[{i}]:\n" + special[i].all.Debug());
        }

        static void Write<K>(string head, string label, Dictionary<K, Draw> tables)
        {
            var text = new StringBuilder(head);
            foreach (var (key, table) in tables) text.Append($"{label}{key}\n{table.Debug()}");
            TavoLog.Info(text.ToString());
        }
    }
}
