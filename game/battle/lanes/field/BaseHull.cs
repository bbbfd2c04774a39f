using System.Collections;
using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>A side's base: three units, one in each lane, that share their hit points. When those are gone, the side has lost.</summary>
public class BaseHull : Component
{
    const int explosionCount = 5;
    const float latestExplosion = 0.5f, burningTime = 0.8f;

    /// <summary>Where the explosions of its end appear.</summary>
    public Collider explodeRange;

    [NotAuthored] public int hp, curHp, playerId, faction;
    public readonly SimpleUnitBase[] unitBase = new SimpleUnitBase[KzConst.battleKzMoveChannelCount];

    bool _destroyed;

    public virtual SimpleUnitBase midBase => unitBase[1];
    public virtual Part midBasePart => midBase.part;
    public virtual SimpleUnitBase GetBase(int channel) => unitBase[channel];
    public virtual Part GetBasePart(int channel) => unitBase[channel].part;

    /// <param name="turretName">Empty for a base without turrets.</param>
    public void Init(PlayerData player, string unitName, int level, int star, string turretName, int turretLevel, int turretStar)
    {
        playerId = player.playerId;
        faction = player.faction;
        var y = playerId == 0 ? -KzConst.battleKzBasePosY : KzConst.battleKzBasePosY;
        var angle = playerId == 0 ? 0 : 180;
        Object.Position = new Vector3(0, y, 0);
        Object.Angle = angle;
        Object.Layer = LayerManager.GetLayer(playerId).unitLayer;

        for (var lane = 0; lane < unitBase.Length; lane++)
        {
            unitBase[lane] = (SimpleUnitBase)UnitManager.CreateSimpleUnitNoReg(player, unitName, level, star, UnitHideFlag.Normal);
            unitBase[lane].ResetPosition(new Vector2(KzConst.battleKzmoveChannelPosX[lane], y), angle);
            unitBase[lane].Init(this, player, turretName, turretLevel, turretStar, lane);
        }
        hp = curHp = unitBase[0].hp;
        if (explodeRange != null) explodeRange.On = false;
    }

    public void LockTurretShield(bool locked)
    {
        foreach (var laneBase in unitBase) laneBase.LockTurretShield(locked);
    }

    protected override void Frame()
    {
        if (_destroyed || curHp > 0 || Kz2BattleMain.instance == null) return;
        SetDestroy();
        Kz2BattleMain.instance.BaseDestroy(playerId);
    }

    /// <summary>Blows it up without telling the battle, which knows how it has ended.</summary>
    public void SetDestroy()
    {
        _destroyed = true;
        curHp = 0;
        for (var i = 0; i < explosionCount; i++) Run(Explode(i));
        foreach (var laneBase in unitBase)
        {
            laneBase.BurnOut(burningTime);
            if (laneBase.turret != null) laneBase.turret.BurnOut(burningTime);
        }
    }

    // One explosion of the base's end; each has its own fifth of the width.
    IEnumerator Explode(int place)
    {
        yield return Wait.Seconds(Dice.Looks.Range(0, latestExplosion));
        var point = explodeRange.Bounds.At(new Vector2((place + Dice.Looks.Value) / explosionCount, Dice.Looks.Value));
        var size = place == explosionCount / 2 ? "VeryLarge" : "Large";
        EffectManager.CreateEffect("Explode", size, Color.White, midBase.style, new Vector3(point, 0));
    }
}
