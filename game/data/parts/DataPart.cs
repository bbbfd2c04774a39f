using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// A part that a player owns, or is about to get. What it is worth is worked out in DataPart.Worth.cs, what
/// its owner can do with it is in DataPart.Owner.cs.
/// </summary>
public partial class DataPart : IComparedData
{
    /// <summary>From 1 in the player's inventory; 0 for a part that belongs to nobody.</summary>
    public int id;
    public string name { get; set; } = "";
    public int quality { get; set; }
    public int ilvl { get; set; }
    public int level { get; set; }
    public int star { get; set; }
    public int potential { get; set; }

    /// <summary>A word of the server's own, kept for it.</summary>
    public string state { get; set; } = "";

    /// <summary>A "0" or "1" for each of the flags, which count from the left. What is missing is "0".</summary>
    public string userFlag = "";
    public List<string> affixIds = [];

    /// <summary>The flagship that carries it, 0 for none.</summary>
    public int installOn;

    public DataPart() { }

    public DataPart(Json partData) : this(partData["id"].Int, partData, InfoAffix.SplitIds(partData["a"].Text)) { }

    /// <summary>Reads the form with each affix under a key of its own.</summary>
    public DataPart(int id, Json partData)
        : this(id, partData, [.. Enumerable.Range(1, 8).Select(n => partData.Find("a" + n)).OfType<Json>().Select(affix => affix.Text)]) { }

    DataPart(int id, Json data, List<string> affixes)
    {
        this.id = id;
        name = data["n"].Text;
        quality = data["q"].Int;
        ilvl = data["i"].Int;
        level = data["l"].Int;
        star = data["s"].Int;
        potential = data["p"].Int;
        affixIds = affixes;
        state = TavoJSONObjectReader.ReadStr(data, "t", "");
        userFlag = TavoJSONObjectReader.ReadStr(data, "f", "");
    }

    /// <summary>Reads the short form, with the id before the rest.</summary>
    public DataPart(string simpleString) : this(0, simpleString[(simpleString.IndexOf('|') + 1)..]) =>
        id = TavoStrReader.ReadInt(simpleString.Split('|')[0], 0);

    public DataPart(int id, string simpleString)
    {
        this.id = id;
        var fields = simpleString.Split('|');
        name = fields[0];
        quality = TavoStrReader.ReadInt(fields[1], 0);
        ilvl = TavoStrReader.ReadInt(fields[2], 0);
        level = TavoStrReader.ReadInt(fields[3], 0);
        star = TavoStrReader.ReadInt(fields[4], 0);
        potential = TavoStrReader.ReadInt(fields[5], 0);
        affixIds = InfoAffix.SplitIds(fields[6]);
        state = fields[7];
        if (fields.Length > 8) userFlag = fields[8];
    }

    public Json ToJsonObject() => new()
    {
        { "id", id }, { "n", name }, { "q", quality }, { "i", ilvl }, { "l", level }, { "s", star }, { "p", potential },
        { "a", affixStr }, { "t", state }, { "f", userFlag }, { "baseValue", baseValue }, { "type", type.ToString() },
    };

    /// <summary>Writes the part in short, for long lists.</summary>
    public string ToSimpleString(bool containId) =>
        (containId ? id + "|" : "") + string.Join('|', name, quality, ilvl, level, star, potential, affixStr, state, userFlag);

    /// <summary>Compares the part with the server's copy. Flags are the player's own business and may differ.</summary>
    public bool CheckData(Json partData, out string msg)
    {
        var isSame = name == partData["n"].Text && quality == partData["q"].Int && ilvl == partData["i"].Int && level == partData["l"].Int
            && star == partData["s"].Int && potential == partData["p"].Int && affixStr == partData["a"].Text && state == partData["t"].Text;
        msg = isSame ? "" : $"[check]: {partData}\n[local]: {ToJsonObject()}";
        return isSame;
    }

    /// <summary>A part of the same kind that belongs to nobody.</summary>
    public DataPart Clone()
    {
        var copy = new DataPart
        {
            name = name, level = level, star = star, quality = quality, ilvl = ilvl, potential = potential, affixIds = [.. affixIds],
        };
        copy.CalcMemoryData();
        return copy;
    }

    // ---- what it says of itself ----

    public bool isInList => id > 0;
    public bool isInstalled => installOn > 0;

    /// <summary>Whether the part belongs to a ready-made ship that fights on the player's side. The server knows nothing of it.</summary>
    public bool isLent => installOn == Const.PREFAB_UNIT_ID;

    public string affixStr => string.Concat(affixIds);

    public string nameText => isValid ? TavoLocalization.GetCore(type.ToString(), name) : TavoLocalization.Get("UnknownPartName");
    public string descText => TextOf("Desc");
    public string subMarkText => TextOf("SubMark");

    string TextOf(string what) =>
        isValid ? TavoLocalization.GetEmptyIfNull(TavoLocalization.Core, type + what, name) : TavoLocalization.Get("UnknownPartDesc");

    /// <summary>Whether the part is of a quality that a definition asks for: "3", "1,2" or "4+", which means ranked at least as high.</summary>
    public bool QualityTest(string name, string qualityStr, out int q)
    {
        try
        {
            if (qualityStr.Contains(','))
            {
                foreach (var item in qualityStr.Split(','))
                    if ((q = int.Parse(item)) == quality) return true;
                q = 0;
                return false;
            }
            var isAtLeast = qualityStr.EndsWith('+');
            q = int.Parse(qualityStr.TrimEnd('+'));
            return isAtLeast ? PartQuality.sort[quality] >= PartQuality.sort[q] : q == quality;
        }
        catch (Exception)
        {
            TavoLog.Error($"装备[{name}]品质Char的quality配置有误:quality=[{qualityStr}]");
            q = 0;
            return false;
        }
    }

    public bool HasAffix(string affixId) => affixIds.Contains(affixId);

    /// <summary>Affixes of one group differ only in their rank; a part takes one of them.</summary>
    public bool HasAffixGroup(string affixId)
    {
        try
        {
            var group = GroupOf(affixId);
            return affixIds.Exists(id => InfoAffix.Get(id) != null && GroupOf(id) == group);
        }
        catch (Exception error)
        {
            TavoLog.Error($"Part.HasAffixGroup: exception: targetAffixId={affixId} :{error.Message}");
            return false;
        }
    }

    static string GroupOf(string affixId)
    {
        var affix = InfoAffix.Get(affixId);
        return affix.name[..^(affix.cate == InfoAffix.Category.Post ? 3 : 1)];
    }
}
