using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>The words that kinds of skills and projectiles understand. They are read when one is cast or flies, which no check can try out; a new kind brings its words here.</summary>
static class Vocabulary
{
    static readonly string[] shared = Words("""
        speed rotateSpeed distance distanceFlag damageType damageMode missileType ignoreUnitType attackArc hitEffect aoeEffect dsc hsType width bullet bullet2
        """);

    static readonly string[] ofSkills = [.. shared, .. Words("""
        attack attackCount aoeRadius critProb critAttackAddPercent defencePenetration armorPenetration resistancePenetration hitStrengthAddPercent
        armorDestroyAddPercent armorIgnore shieldIgnore dodgeIgnore shieldAbsorptivityIgnore armorDeflectionIgnore attackMode duration cooldown
        bulletSpeed bulletRotateSpeed bulletDistance bulletDistanceFlag auraRadius auraAreaType includeSelf

        isAttack castType castRadius skillPoint circleCount count isAll unitName lifeTimeAfterArrive lifeDuration pointAdd recoverAdd
        buff debuff buffName holderBuff attackPercent hpVampirePercent shieldHpVampirePercent armorHpVampirePercent effectiveRange effectTime money prob cdTime
        useUnitDodgeAdd allDodgeTime allDodgeReduce dodge speedAdd backSpeed buffDuration textShow upPercent
        attackUpPercent attackUpDuration attackAddPercent attackDownPercent targetHpLessPerent defenceUpPercent defenceDownPercent defenceDownLimit
        shieldDefenceDownPercent armorDownPercent speedUpPercent speedDownPercent
        hpRecoverPercent hpRecoverPerSec recover restorePercent radius value linkName
        delay randomTime randomPoint angleDiff attackAngleDelta sequence shootDuration firePointCount firePoint firePoint2 fireRange fireDirForward fireRate
        fireUpdateTime fireCooldown fireDuration avoidAttackSameUnitLevel lanceCount skillPointName attack2scale attackDistance2 speed2 circleTimeInterval
        unitSummonSubType unitSummonDuation unitRenewDuration destoryUnitOnDie maxCount
        """)];

    static readonly string[] ofProjectiles = [.. shared, .. Words("""
        weaponFireEffect weaponFireGuildingEffect weaponFireRotateStopCD weaponRotateSpeed weaponFireDistance weaponFireDistanceFlag critUnitKeys debuffName
        trailTime bridge callBaseUpdate callBaseSelfDestory callBaseOnCollisionEnter2D readyTimeMin readyTimeMax readyDistanceRate randomDelayTime
        shake maxRenderSize firePointPingPong growthDuration textureSpeed textureLength subType subCount subTextureCount playDuration textureV0 textureV1
        lengthAdjust linkEndPoint1BoundRate linkEndPoint2BoundOutRate
        """)];

    static string[] Words(string text) => text.Split((char[])null, StringSplitOptions.RemoveEmptyEntries);

    public static void Check(Mistakes mistakes)
    {
        foreach (var (place, skill) in XmlReview.Things<InfoSkill>())
            foreach (var words in new[] { skill.info, skill.attrBase, skill.attrLevelUp, skill.attrStarUp }) Check(place, words, ofSkills);
        foreach (var (place, shot) in XmlReview.Things<InfoBullet>()) Check(place, shot.param, ofProjectiles);

        void Check(string place, Param words, string[] known)
        {
            foreach (var word in words.Keys)
                mistakes.UnlessKnown(place, "Word", word, known);
        }
    }
}
