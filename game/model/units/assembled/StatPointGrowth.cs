using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>How a ship's stat points grow with its level, and where the player has put the free ones.</summary>
public class StatPointGrowth
{
    public readonly int[] base0StatPoints = new int[StatPoint.statCount];
    public readonly int[] levelUpStatPoints = new int[StatPoint.statCount];
    public readonly int[] baseStatPoints = new int[StatPoint.statCount];
    public readonly int[] charStatPoints = new int[StatPoint.statCount];
    public readonly int[] freeAddStatPoints = new int[StatPoint.statCount];
    public int totalFreePoint;

    public int freeUsed => freeAddStatPoints.Sum();
    public int freeLeft => totalFreePoint - freeUsed;

    public void Load(XmlNode statPointNode, int level)
    {
        var stat = 0;
        var freeLevelUp = 0;
        foreach (var child in statPointNode.Children)
        {
            child.WasUsed = true;
            if (child.Name == "Free") freeLevelUp = KzUtils.ReadAttrInt(child, "levelUp", 0);
            if (child.Name != "Stat" || stat == StatPoint.statCount) continue;
            base0StatPoints[stat] = KzUtils.ReadAttrInt(child, "base", 0);
            levelUpStatPoints[stat++] = KzUtils.ReadAttrInt(child, "levelUp", 0);
        }
        for (var i = 0; i < StatPoint.statCount; i++) baseStatPoints[i] = base0StatPoints[i] + (level - 1) * levelUpStatPoints[i];
        totalFreePoint = freeLevelUp * (level - 1);
    }

    // Characteristics that give stat points have no effect at present.
    public void LoadChar(Part part) => Clear();
    public void Clear() => Array.Clear(charStatPoints);

    public void LoadData(DataAssembleUnit dataAssembleUnit) => dataAssembleUnit.spAdds.CopyTo(freeAddStatPoints, 0);

    public void Apply(Unit unit)
    {
        unit.statPoint = new StatPoint();
        for (var i = 0; i < StatPoint.statCount; i++) unit.statPoint.statPoints[i] = Total(i);
    }

    int Total(int stat) => baseStatPoints[stat] + charStatPoints[stat] + freeAddStatPoints[stat];

    public string ToValueText(int i) => AttributeValueFmt.Int(Total(i), charStatPoints[i]);
    public string ToValueAddText(int i) => AttributeValueFmt.IntAddOnly(charStatPoints[i]);

    /// <summary>Where the points of a stat come from.</summary>
    public string ToInfoText(int i)
    {
        var text = $"{Caption("BaseValue")} {baseStatPoints[i]}\n{Caption("FreeAddValue")} {freeAddStatPoints[i]}";
        if (charStatPoints[i] > 0) text += $"\n{Caption("CharValue")} {AttributeValueFmt.Highlight(charStatPoints[i].ToString())}";
        return text;

        static string Caption(string key) => TavoLocalization.Get("StatPointMisc", key);
    }
}
