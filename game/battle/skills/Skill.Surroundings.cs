using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// What kinds ask of their unit: its lane, the points of its model, and beams that stay on them.
public abstract partial class Skill
{
    static readonly LinkedList<KzUnitAI> nobody = [];
    KzUnitAI ai;
    List<SceneObject> fittings;

    /// <summary>Null until the battle has given the unit its pilot.</summary>
    protected KzUnitAI Pilot => ai != null ? ai : ai = unit.Get<KzUnitAI>();

    protected bool HasLane => Pilot != null && Pilot.channel >= 0 && KzBattle.chlUnits != null;
    protected LaneUnits FriendsInLane => InLane(unit.playerId);
    protected LaneUnits EnemiesInLane => InLane(1 - unit.playerId);

    LaneUnits InLane(int side) => new(HasLane ? KzBattle.chlUnits[side][Pilot.channel] : nobody);

    /// <summary>The unit's children whose names begin so; none for an empty prefix.</summary>
    protected SceneObject[] PointsNamed(string prefix) => prefix == "" ? [] : [.. unit.Object.ChildrenWithPrefix(prefix)];

    /// <summary>A beam or an area that the skill keeps for its whole life. Without it the skill cannot be made.</summary>
    protected T Mount<T>(string bulletName, string objectName, SceneObject holder, float depth = 0) where T : Projectile
    {
        var mounted = BulletManager.CreateUnmanaged<T>(bulletName, unit, holder, depth);
        if (mounted == null) throw new InvalidOperationException($"the projectile \"{bulletName}\" is no {typeof(T).Name}");
        Keep(mounted.Object).Name = objectName;
        return mounted;
    }

    /// <summary>An object that the skill has put on its unit, and that goes with the skill.</summary>
    protected SceneObject Keep(SceneObject fitting)
    {
        (fittings ??= []).Add(fitting);
        return fitting;
    }

    void DestroyFittings()
    {
        if (fittings == null) return;
        foreach (var fitting in fittings)
            if (fitting != null) fitting.Destroy();
        fittings.Clear();
    }

    protected bool IsWithin(float radius, Unit other) => Vector2.DistanceSquared(unit.position, other.position) < radius * radius;

    protected static Vector2 DirectionTo(Unit other, Vector2 from) => Maths.Direction(Maths.AngleOf(other.position - from));
}
