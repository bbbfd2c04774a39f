using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Content;

/// <summary>
/// The words that kinds of projectiles understand. They are read when one flies, which no check can try out; a new kind brings its words here.
/// </summary>
static class Vocabulary
{
    static readonly string[] shared = Words("""
        speed rotateSpeed distance distanceFlag damageType damageMode missileType
        ignoreUnitType attackArc hitEffect aoeEffect dsc hsType width bullet bullet2
        """);

    static readonly string[] ofProjectiles = [.. shared, .. Words("""
        fireSound weaponFireEffect weaponFireGuildingEffect
        weaponFireRotateStopCD weaponRotateSpeed weaponFireDistance weaponFireDistanceFlag critUnitKeys debuffName
        trailTime bridge callBaseUpdate callBaseSelfDestory callBaseOnCollisionEnter2D
        readyTimeMin readyTimeMax readyDistanceRate randomDelayTime
        shake maxRenderSize firePointPingPong growthDuration textureSpeed textureLength subType subCount subTextureCount playDuration
        textureV0 textureV1 lengthAdjust linkEndPoint1BoundRate linkEndPoint2BoundOutRate
        """)];

    static string[] Words(string text) => text.Split((char[])null, StringSplitOptions.RemoveEmptyEntries);

    public static void Check(Mistakes mistakes)
    {
        foreach (var (place, shot) in XmlReview.Things<InfoBullet>()) Check(place, shot.param, ofProjectiles);

        void Check(string place, Param words, string[] known)
        {
            foreach (var word in words.Keys)
                mistakes.UnlessKnown(place, "Word", word, known);
        }
    }
}
