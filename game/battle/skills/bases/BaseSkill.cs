using System.Numerics;
using Lampwarden.Framework;

namespace Lampwarden.Game;

public delegate void KzBaseSkillCastNotifyDelegate(BaseSkill skill);

/// <summary>
/// The one skill of a whole side, cast from its base. It never casts by itself: the player's button or the computer opponent
/// sets the aim and calls <see cref="Cast"/>. The battle updates it.
/// </summary>
public abstract class BaseSkill(BaseSkill.CastType usualCastType) : Skill
{
    /// <summary>Dragged onto a lane, dragged onto a point, or tapped.</summary>
    public enum CastType { Channel, Position, Click }

    public KzBaseSkillCastNotifyDelegate onCastNotify;

    /// <summary>What a cast costs the computer. The player's is free.</summary>
    public int skillPoint;
    public CastType castType = usualCastType;
    public int castChannel;
    public Vector2 castPosition;
    public int playerId;

    public bool isPlayer0 => playerId == 0;

    protected Vector2 Forward => isPlayer0 ? Vector2.UnitY : -Vector2.UnitY;
    protected float LaneX => KzConst.battleKzmoveChannelPosX[castChannel];
    protected static bool IsLaneBattle => Common.isInBattle && Kz2BattleMain.instance != null;

    protected Vector2 BehindBase(float x, float distance) => new(x, -Forward.Y * (KzConst.battleKzBasePosY + distance));

    protected override void OnNew()
    {
        autoCast = false;
        castType = attr.info.GetEnum("castType", castType);
        castRadius = attr.info.GetFloat("castRadius", 0);
        skillPoint = attr.info.GetInt("skillPoint", 0);
    }

    protected override void OnEndCast() { }

    public override bool Cast()
    {
        if (!base.Cast()) return false;
        KzAudioPlayer.PlayOneShot(KzAudio.SkillCast);
        var shownName = TavoLocalization.GetCore("Skill", name);
        TavoMsgScrollManager.ShowMsg(TavoLocalization.FormatScene(isPlayer0 ? "MyCastSkillBase" : "EnemyCastSkillBase", shownName));
        onCastNotify?.Invoke(this);
        return true;
    }

    /// <summary>Called once, when the side is known. A kind that sends a unit passes its own bonus on to it.</summary>
    public virtual void ApplySkillAttrToUnitAttr() { }

    protected void PassBonusTo(string unitName, params CharType[] types)
    {
        var chars = KzBattle.players[playerId].globalChars.GetOrCreateUnitNameChars(unitName);
        chars.Clear();
        foreach (var type in types) chars.Add(DriverCharProvider.Bonus(type, skillInfo.attrAddPercentChar));
    }

    /// <summary>A unit of the skill's level, in the middle of a lane and a little ahead of the start line.</summary>
    protected Unit Send(string unitName, int lane) =>
        Kz2BattleMain.instance.CreateUnit(unit.playerId, new DataGenericUnit(unitName, level, star), lane, -400, true, 0, true);
}

/// <summary>A base skill with an attack and a projectile.</summary>
public abstract class BaseShootingSkill(BaseSkill.CastType usualCastType, string usualBullet) : BaseSkill(usualCastType)
{
    public AttackInfo attackInfo;
    public string flyerTypeName = usualBullet;
    protected int attackCount;

    protected override void OnNew()
    {
        base.OnNew();
        attackInfo = SkillAttackInfoLoader.LoadAttackInfo(this);
        flyerTypeName = attr.info.GetStr("bullet", flyerTypeName);
        attackCount = attr.GetInt("attackCount");
    }

    protected IBullet Fire(Vector2 from, Vector2 direction, AttackInfo shot) =>
        BulletManager.CreateBullet(flyerTypeName, direction, from, unit, shot);
}
