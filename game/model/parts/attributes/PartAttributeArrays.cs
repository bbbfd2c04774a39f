using Lampwarden.Framework;
using static Lampwarden.Game.AttributeValueFmt;

namespace Lampwarden.Game;

/// <summary>One value for each damage kind or target class, each with its icon.</summary>
public abstract class PartAttributeEntries(string name, string descKey, string[] icons) : PartAttributeLine(descKey), PartAttributeIcon
{
    public readonly string[] icons = icons;
    public readonly string attrName = name;

    /// <summary>Whether some entry says something; owners list the attribute only then.</summary>
    public bool valid
    {
        get
        {
            for (var i = 0; i < icons.Length; i++)
                if (IsSet(i)) return true;
            return false;
        }
    }

    protected abstract bool IsSet(int i);
    protected abstract string EntryText(int i);

    public override string GetValueText() => "";

    public override string ToTextString()
    {
        var line = GetNameText() + PartAttributeConfig.space;
        for (var i = 0; i < icons.Length; i++)
            if (IsSet(i)) line += Entry(icons[i], EntryText(i));
        return line;
    }

    protected static string Entry(string icon, string text) => ConfigInlineIcon.Get(icon) + text + PartAttributeConfig.space;
}

public class PartAttributeIntArray : PartAttributeEntries
{
    public readonly int[] baseArray, charArray;

    public PartAttributeIntArray(string name, string descKey, string category, string[] icons) : base(name, descKey, icons)
    {
        baseArray = new int[icons.Length];
        charArray = new int[icons.Length];
    }

    public int GetTotal(int i) => baseArray[i] + charArray[i];

    public void LoadChar(Part part, int index, CharType charAdd, CharType charAdd2) =>
        charArray[index] = part.charList.GetCharGain2Int(charAdd, charAdd2);
    public void LoadChar(Part part, int index, CharType charAdd) => charArray[index] = part.charList.GetCharGainInt(charAdd);

    public void Clear()
    {
        Array.Clear(baseArray);
        Array.Clear(charArray);
    }

    protected override bool IsSet(int i) => baseArray[i] != 0 || charArray[i] != 0;
    protected override string EntryText(int i) => Int(GetTotal(i), charArray[i]);

    public override string ToDetailDescText(Part part)
    {
        var totals = new int[icons.Length];
        for (var i = 0; i < totals.Length; i++) totals[i] = GetTotal(i);
        return Describe(part, totals);
    }
}

public class PartAttributePercentArray : PartAttributeEntries
{
    public readonly float[] baseArray, charArray;
    public readonly float limit;

    public PartAttributePercentArray(string name, string descKey, string category, string[] icons, float limit) : base(name, descKey, icons)
    {
        baseArray = new float[icons.Length];
        charArray = new float[icons.Length];
        this.limit = limit;
    }

    public float GetTotal(int i)
    {
        var sum = baseArray[i] + charArray[i];
        return limit > 0 && sum > limit ? limit : sum;
    }

    public void LoadChar(Part part, int index, CharType charAdd, CharType charAdd2) =>
        charArray[index] = part.charList.GetCharGain2Float(charAdd, charAdd2);
    public void LoadChar(Part part, int index, CharType charAdd) => charArray[index] = part.charList.GetCharGainFloat(charAdd);

    public void Clear()
    {
        Array.Clear(baseArray);
        Array.Clear(charArray);
    }

    protected override bool IsSet(int i) => baseArray[i] != 0 || charArray[i] != 0;
    protected override string EntryText(int i) => Percent(GetTotal(i), charArray[i]);
    protected virtual string DetailText(int i) => Percent(GetTotal(i));

    public override string ToDetailDescText(Part part)
    {
        var texts = new object[icons.Length];
        for (var i = 0; i < texts.Length; i++) texts[i] = DetailText(i);
        return Describe(part, texts);
    }
}

/// <summary>How much more or less damage a weapon does to each kind of target. What most hulls share stands first, once.</summary>
public class PartAttributePercentArrayAnti(float limit) : PartAttributePercentArray("", "WeaponAnti", "", keys, limit)
{
    static readonly string[] keys = ["AntiMini", "AntiLight", "AntiMiddle", "AntiHeavy", "AntiSuper", "AntiBuilding", "AntiShield", "AntiArmor"];
    const int hullCount = 5;

    // The order of the entries: hulls, then shield and armour; buildings come last.
    static readonly int[] order = [0, 1, 2, 3, 4, 6, 7, 5];

    protected override string EntryText(int i) => Sign(i) + base.EntryText(i);
    protected override string DetailText(int i) => Sign(i) + base.DetailText(i);
    string Sign(int i) => GetTotal(i) > 0 ? "+" : "";
    (float, float) Pair(int i) => (F(GetTotal(i)), F(charArray[i]));

    public override string ToTextString()
    {
        var common = 0;
        var mostHulls = 0;
        for (var i = 0; i < hullCount; i++)
        {
            var alike = 0;
            for (var j = 0; j < hullCount; j++)
                if (Pair(j) == Pair(i)) alike++;
            if (alike <= mostHulls) continue;
            common = i;
            mostHulls = alike;
        }
        if (mostHulls < 2) return base.ToTextString();

        var line = GetNameText() + PartAttributeConfig.space;
        if (Pair(common) != (0, 0)) line += Entry("AntiHull", Sign(common) + Percent(Pair(common).Item1, Pair(common).Item2));
        foreach (var i in order)
            if (IsSet(i) && Pair(i) != Pair(common)) line += Entry(icons[i], EntryText(i));
        return line;
    }
}

/// <summary>An attribute with a switch for each entry.</summary>
/// <param name="type">The text category in which the keys stand.</param>
public class PartAttributeBoolArray(string name, string descKey, string type, string[] keys) : PartAttributeEntries(name, descKey, keys)
{
    public readonly bool[] array = new bool[keys.Length];
    public readonly string type = type;
    public string[] keyArray => icons;

    public void LoadChar(Part part, int index, CharType c) => array[index] = part.charList.GetCharBool(c);
    public void Clear() => Array.Clear(array);

    protected override bool IsSet(int i) => array[i];
    protected override string EntryText(int i) => Highlight(TavoLocalization.Get(type, keyArray[i]));
    public override string ToDetailDescText(Part part) => Describe(part);
}
