using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>What helps the whole fleet comes first; the other points are spread evenly.</summary>
sealed class LearnsTalents : Habit
{
    public override bool Act()
    {
        var talents = WorldData.talentTech;
        if (Level < ConstTutorial.talentTechPointOpenLevel || talents.techPointLeft < 1) return false;
        var open = KzTalentTechDefine.inst.techs.Where(tech => talents.IsTechEnable(tech.type) && talents.GetTech(tech.type) < tech.maxLevel);
        var next = open.OrderByDescending(tech => tech.type == KzTalentTechType.CommonBuildPointRecoverAdd).ThenBy(tech => talents.GetTech(tech.type));
        talents.LevelUpTech(next.First().type);
        WorldData.player.CalcGlobal();
        return true;
    }
}
