using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The game's own parts, and a player who has some.</summary>
static class Shipyard
{
    static bool isOpen;

    /// <summary>Loads the tables that parts live on, once.</summary>
    public static void Open()
    {
        if (isOpen) return;
        TavoLocalization.Load("en");
        Assert.True(ConfigCommon.Init() & ConfigPartQuality.Init() & ConfigPartRandom.Init() & ConfigPartGrowth.Init());
        Assert.True(PartDefine.Init() & InfoAffix.Init() & InfoStatGain.Init() & InfoBullet.Init() & InfoSkill.Init());
        Assert.True(InfoPartTemplate.Init() & InfoPartSet.Init() & InfoPartStarUpMapping.Init());
        Assert.True(CustomUnitTemplateDefine.Init() & PrefabUnitDefine.Init());
        Common.qualityColors = ConfigPartQuality.color;
        Common.factions = new() { [1] = new InfoFaction { faction = 1, mainColor = Color.White } };
        isOpen = true;
    }

    public static DataPart Record(string name, int quality = 0, int level = 1, int star = 0) =>
        new() { name = name, quality = quality, level = level, star = star };

    public static Part OnShelf(string name, int quality = 0, int level = 1, int star = 0, params string[] affixes)
    {
        Open();
        var record = Record(name, quality, level, star);
        record.affixIds.AddRange(affixes);
        record.CalcMemoryData();
        return Part.CreateSinglePartForShow(record);
    }
}
