namespace Lampwarden.Game;

/// <summary>The skills that three talents give to the player's plain ships, one for each weight of hull.</summary>
public static class KzTechSkillFunc
{
    const string remark = "Tech";

    /// <summary>Called whenever a ship is worked out anew, so a reset takes the skill away again.</summary>
    public static void Init(PlayerData player, Unit unit, Part part)
    {
        if (player.playerId == -1 || player.talentTech == null) return;
        if (part.partType != PartType.SimpleUnit || unit.unitType != UnitType.Ship) return;
        switch (unit.defenceType)
        {
            case DefenceType.Light: Teach(KzTalentTechType.CommonReinforceLight, "Tech3Penetrate", isOnlyShown: true); break;
            case DefenceType.Middle: Teach(KzTalentTechType.CommonReinforceMiddle, "TechMissileShooter", isOnlyShown: false); break;
            case DefenceType.Heavy: Teach(KzTalentTechType.CommonReinforceHeavy, "TechPerseverance", isOnlyShown: false); break;
        }

        void Teach(KzTalentTechType talent, string skill, bool isOnlyShown)
        {
            var skills = part.skillInfoList;
            if (player.talentTech.GetTech(talent) < 1) skills.Delete(skill);
            else if (skills.Contain(skill)) return;
            else if (isOnlyShown) skills.AddForShow(skill, part, remark);
            else skills.Add(skill, 0, 0, 0, remark, part);
        }
    }
}
