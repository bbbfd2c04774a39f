using Lampwarden.Game;

namespace Lampwarden.Tests.Campaign;

/// <summary>Learns the talents for more build points first; the other points are spread evenly.</summary>
sealed class LearnsTalents : Habit
{
    const KzTalentTechType Favourite = KzTalentTechType.CommonBuildPointRecoverAdd;

    public override bool Act()
    {
        var talents = KzWorldData.talentTech;
        if (Level < ConstTutorial.talentTechPointOpenLevel || talents.techPointLeft < 1) return false;
        var open = KzTalentTechDefine.inst.techs.Where(tech => talents.IsTechEnable(tech.type) && talents.GetTech(tech.type) < tech.maxLevel);
        talents.LevelUpTech(open.Select(tech => tech.type).MinBy(type => type == Favourite ? -1 : talents.GetTech(type)));
        KzWorldData.player.CalcGlobal();
        return true;
    }
}
