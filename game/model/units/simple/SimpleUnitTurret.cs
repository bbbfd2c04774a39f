using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>What stands on a base and guards it. With the right talent, the player's turrets salvage points from their kills.</summary>
public class SimpleUnitTurret : SimpleUnit
{
    const int salvagedBuildPoints = 2, salvagedSkillPoints = 1;

    /// <summary>Build points' worth of ships that the turrets, all together, must still kill before the next salvage.</summary>
    public static int skillPoinGetCounter;

    public bool invincible = true;
    int? salvageTalent;

    /// <summary>Sets the counter anew at the start of a battle.</summary>
    public static void ClearSkillPointGetCounter() => skillPoinGetCounter = TavoRandom.Range(3, 6);

    public void Invincible(bool yes)
    {
        invincible = yes;
        if (shield != null) shield.Invincible(yes);
    }

    public override void TakeDamage(Unit attacker, TargetPick target, Vector2 attackFromPos, AttackInfo info, bool crit, int damage,
        bool overflow, IDamageSource damageSource)
    {
        if (!invincible) base.TakeDamage(attacker, target, attackFromPos, info, crit, damage, overflow, damageSource);
    }

    public override void OnKillEnemy(Unit unitKilled) => Salvage(unitKilled);
    public override void OnKillAssist(Unit unitKilled) => Salvage(unitKilled);

    void Salvage(Unit wreck)
    {
        if (playerId != 0 || wreck == null) return;
        salvageTalent ??= player.talentTech?.GetTech(KzTalentTechType.CommonTurretGetSkillPoint) ?? 0;
        if (salvageTalent <= 0) return;

        skillPoinGetCounter -= KzUnitConfigDefine.Get(wreck.unitName)?.buildPoint ?? 0;
        if (skillPoinGetCounter > 0) return;
        skillPoinGetCounter = TavoRandom.Range(3, 9);
        if (Kz2BattleMain.instance == null) return;

        var stock = Kz2BattleMain.instance.player0Building;
        stock.point += salvagedBuildPoints;
        stock.skillPoint += salvagedSkillPoints;
        var text = TavoLocalization.FormatScene("ItemBuildPoint", salvagedBuildPoints)
            + TavoLocalization.FormatScene("ItemSkillPoint", salvagedSkillPoints);
        BattleTextPopManager.Draw(text, Color.White, new Vector3(wreck.position, 0), true, -1);
    }
}
