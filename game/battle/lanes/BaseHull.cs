using Lampwarden.Engine;

namespace Lampwarden.Game;

public class BaseHull : Component
{
    public int hp, curHp, playerId, faction;
    public readonly SimpleUnitBase[] unitBase = new SimpleUnitBase[3];

    public virtual SimpleUnitBase midBase => unitBase[1];
    public virtual Part midBasePart => midBase.part;
    public virtual SimpleUnitBase GetBase(int channel) => unitBase[channel];
    public virtual Part GetBasePart(int channel) => unitBase[channel].part;

    public void Init(PlayerData player, string unitName, int level, int star, string turretName, int turretLevel, int turretStar) { }    // PENDING(lane)
    public void LockTurretShield(bool locked) { }    // PENDING(lane)
}
