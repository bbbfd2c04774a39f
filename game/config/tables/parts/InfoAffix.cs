using System.Text;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>
/// What random parts roll: a characteristic or two, or a skill. The draw for a living part is in InfoAffix.Random.cs.
/// </summary>
public partial class InfoAffix
{
    public enum Category { Pre, Post }
    public enum Type { Characteristics, Skill }

    // The kinds of parts, in the order of the table's last columns.
    public const int enableMainFrame = 1, enableShieldGen = 4, enableArmor = 8;
    public const int enableWeaponAttackModeFast = 16, enableWeaponAttackModeNormal = 32, enableWeaponAttackModeSlow = 64;
    public const int enableWeaponAttackModeDPC = 128, enableWeaponAttackModeCooldown = 256;
    public const int enableWeaponKinetic = 512, enableWeaponEnergy = 1024, enableWeaponExplosive = 2048;
    public const int enableWeaponParticle = 4096, enableWeaponQuantum = 8192;
    public const int enableWeaponHeavy = 16384, enableWeaponLight = 32768, enableModuleNormal = 65536, enableModuleSkill = 131072;
    const int firstSwitch = 15, lastSwitch = 31, idLength = 4;

    public string id = "", name = "", version = "";
    public Category cate = Category.Post;
    public int quality, ilvl;
    public float weight;
    public Type type;
    public CharType charType1, charType2;
    public float baseValue1, baseValue2;
    public CharScope scope1, scope2;
    public string skillName = "";
    public int skillLevelAdd;
    public bool active = true;
    public int enableFlag, enableHalfFlag;

    static Dictionary<string, InfoAffix> _dict = [];
    static List<InfoAffix> _list = [];    // lowest item level first

    public static IReadOnlyCollection<string> Ids => _dict.Keys;

    public static bool Init() => TableFile.Load(nameof(InfoAffix), () =>
    {
        var text = TavoResourceManager.instance.LoadText("Data/Info", "affix", "csv", true);
        if (string.IsNullOrEmpty(text)) return false;
        var affixes = new Dictionary<string, InfoAffix>();
        foreach (var line in text.Split('\n'))
            if (line.Trim() is { Length: > 0 } row && row[0] != '#') _LoadLine(row, affixes);
        _dict = affixes;
        _list = [.. affixes.Values.OrderBy(a => a.ilvl)];
        return true;
    });

    // Reads one row of the table. A bad one is left out, and the others stay.
    static void _LoadLine(string line, Dictionary<string, InfoAffix> affixes)
    {
        try
        {
            if (Read(line.Split(',')) is { } affix) affixes.Add(affix.id, affix);
        }
        catch (Exception)
        {
            TavoLog.Error("Affix._LoadLine fail: " + line);
        }
    }

    static InfoAffix Read(string[] columns)
    {
        var affix = new InfoAffix
        {
            active = columns[0] is "1" or "",
            id = columns[1],
            version = columns[2],
            name = columns[3],
            cate = columns[4] == "Q" ? Category.Pre : Category.Post,
            quality = Whole(columns[5]),
            ilvl = Whole(columns[6]),
            weight = Number(columns[7]),
        };
        if (affix.quality is < 0 or > 5) throw new FormatException("quality");
        for (var i = firstSwitch; i <= lastSwitch; i++)
        {
            // The switch's bit. The second bit belongs to no kind of part.
            var kind = i == firstSwitch ? enableMainFrame : enableMainFrame << i - firstSwitch + 1;
            if (columns[i] == "Y") affix.enableFlag |= kind;
            if (columns[i] == "H") affix.enableHalfFlag |= kind;
        }

        switch (columns[8])
        {
            case "C" when columns[9] != "":
                affix.type = Type.Characteristics;
                affix.charType1 = Word(columns[9], CharType.None);
                affix.baseValue1 = Number(columns[10]);
                affix.scope1 = Word(columns[11], CharScope.Self);
                affix.charType2 = Word(columns[12], CharType.None);
                affix.baseValue2 = Number(columns[13]);
                affix.scope2 = Word(columns[14], CharScope.Self);
                return affix;
            case "S":
                affix.type = Type.Skill;
                affix.skillName = columns[9];
                affix.skillLevelAdd = Whole(columns[10]);
                return affix;
            default:
                return null;
        }
    }

    static float Number(string text) => text.Trim() == "" ? 0 : float.Parse(text);
    static int Whole(string text) => text.Trim() == "" ? 0 : int.Parse(text);
    static T Word<T>(string text, T otherwise) where T : struct, Enum => TavoStrReader.ReadEnum(text, otherwise);

    /// <summary>
    /// The single ids out of a part's row of affixes: parts are stored with the ids of all their affixes written together.
    /// </summary>
    public static List<string> SplitIds(string ids) =>
        [.. Enumerable.Range(0, ids.Length / idLength).Select(n => ids.Substring(n * idLength, idLength))];

    public static InfoAffix Get(string affixId) => _dict.GetValueOrDefault(affixId);

    /// <summary>Whether a stored affix may be put on a part; how a weapon fires is not known yet, so all ways count.</summary>
    public static bool Check(string affixId, DataPart dataPart)
    {
        if (Get(affixId) is not { active: true } affix)
        {
            TavoLog.Debug("affixId is not found or unactive:" + affixId);
            return false;
        }
        return !dataPart.HasAffix(affixId) && !dataPart.HasAffixGroup(affixId) &&
            ((affix.enableFlag | affix.enableHalfFlag) & _GetEnableFlag(dataPart)) != 0;
    }

    static int _GetEnableFlag(DataPart dataPart)
    {
        const int anyWeapon = enableWeaponHeavy - enableWeaponAttackModeFast;
        return dataPart.type switch
        {
            PartType.MainFrame => enableMainFrame,
            PartType.ShieldGen => enableShieldGen,
            PartType.Armor => enableArmor,
            PartType.Weapon =>
                anyWeapon | dataPart.sub switch { PartSub.WeaponHeavy => enableWeaponHeavy, PartSub.WeaponLight => enableWeaponLight, _ => 0 },
            _ => dataPart.sub switch { PartSub.ModuleNormal => enableModuleNormal, PartSub.ModuleSkill => enableModuleSkill, _ => 0 },
        };
    }

    public static string Debug(string affixId) => Get(affixId) is { } a
        ? $"{a.id}: {TavoLocalization.GetCore("Affix", a.name)}: [{a.quality}][{a.ilvl}][{a.cate}]"
        : affixId;

    public static string Debug(IEnumerable<string> affixIds)
    {
        var text = new StringBuilder();
        foreach (var id in affixIds) text.Append(Debug(id)).Append('\n');
        return text.ToString().Trim();
    }
}
