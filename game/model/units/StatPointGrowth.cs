using Lampwarden.Engine;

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

    public void LoadData(DataAssembleUnit dataAssembleUnit) => dataAssembleUnit.spAdds.CopyTo(freeAddStatPoints, 0);

    public void Apply(Unit unit)
    {
        unit.statPoint = new StatPoint();
        for (var i = 0; i < StatPoint.statCount; i++)
            unit.statPoint.statPoints[i] = baseStatPoints[i] + charStatPoints[i] + freeAddStatPoints[i];
    }
}
