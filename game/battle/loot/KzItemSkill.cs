using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>A bomb and a barrage that a base can fire for an item. Whoever hands out such an item fills in the damage.</summary>
public class KzItemSkill
{
    const float bombDelay = 0.5f, barrageTime = 2, barrageDepth = 100;

    public readonly AttackInfo attackInfoBomb = new(), attackInfoMissiles = new();
    public int missilesCount;
    public string missilesTypeName = "Missile";
    public int faction, playerId;
    public Style style;
    public Unit unitBase;

    public void Init(Unit unitBase, int levelAdd)
    {
        this.unitBase = unitBase;
        faction = unitBase.faction;
        playerId = unitBase.playerId;
        style = unitBase.style;
    }

    public void CreateBomb(Vector2 pos) => KzBattle.monoInstance.Run(Bomb(pos));

    /// <summary>Fires the barrage up the lane that is nearest to the point, from behind the base.</summary>
    public void CreateMissiles(Vector2 pos) => KzBattle.monoInstance.Run(Barrage(Lanes._CheckNearestChannel(pos.X)));

    IEnumerator Bomb(Vector2 pos)
    {
        yield return Wait.Seconds(bombDelay);
        BulletManager.CreateAOE(attackInfoBomb.aoeEffect, pos, attackInfoBomb, unitBase, faction, playerId);
    }

    IEnumerator Barrage(int lane)
    {
        const float halfWidth = KzConst.battleKzmoveChannelHalfWidth;
        var origin = new Vector2(KzConst.battleKzmoveChannelPosX[lane], -KzConst.battleKzBasePosY - barrageDepth);
        for (var i = 0; i < missilesCount; i++)
        {
            if (i > 0) yield return Wait.Seconds(barrageTime / (missilesCount - 1));
            var start = origin + new Vector2(TavoRandom.Range(-halfWidth, halfWidth), TavoRandom.Range(-barrageDepth, 0));
            BulletManager.CreateBullet(missilesTypeName, Vector2.UnitY, start, unitBase, attackInfoMissiles);
        }
    }
}
