using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Ships that stand on a map.</summary>
public class KzMapUnitsData
{
    public const string filename = "KzMapUnits.xml";

    public enum Type { Player, Mission, Pirate }

    public class MapUnit
    {
        public Type type;
        public int palentId, missionId, faction;
        public Vector2 position;
        public float angle;
        public string unitName = "";
    }

    public readonly List<MapUnit> list = [];

    public MapUnit player => list.Find(unit => unit.type == Type.Player);

    public void Init() => list.Add(new MapUnit { type = Type.Player, faction = Common.playerFaction, unitName = "Human_BattleShip" });
}

/// <summary>A ship on a map, outlined in its faction's colour. When the player's ship comes close to another, the fleet's page opens.</summary>
public class KzMapUnit : Component
{
    const float nameHeight = 1.8f, squaredReach = 1.5f;

    /// <summary>Holds all ships of the map.</summary>
    public SceneObject unitsNode;
    public WorldText textName;
    public Unit unit;
    [NotAuthored] public KzMapUnitsData.MapUnit data;

    bool hasMet;

    public KzMapUnit Init(KzMapUnitsData.MapUnit data)
    {
        this.data = data;
        return this;
    }

    protected override void Start()
    {
        var outline = RTEffectRenderer.FindOrCreate(unit, RTEffectType.Outterline);
        outline.color = Common.factions[data.faction].mainColor;
        outline.Show();
    }

    protected override void Frame()
    {
        textName.Object.Position = unit.Object.Position + new Vector3(0, nameHeight * unit.boundRadius, -1);
        textName.Object.Angle = 0;
        if (hasMet || data.type != KzMapUnitsData.Type.Player) return;
        for (var i = 0; i < unitsNode.ChildCount; i++) hasMet |= unitsNode.Child(i) != Object && IsNear(unitsNode.Child(i));
        if (hasMet) KzLobbyMain.pageManager.Show("Fleet");
    }

    bool IsNear(SceneObject other) => Vector2.DistanceSquared(other.Position2, Object.Position2) < squaredReach * unit.boundRadius * unit.boundRadius;

    /// <param name="size">0 for large, more for small, below 0 to keep it.</param>
    public void MC_ShowNameText(int size)
    {
        textName.Object.IsOn = true;
        if (size >= 0) textName.CharacterSize = size == 0 ? 8 : 2;
    }

    public void MC_HideNameText() => textName.Object.IsOn = false;
}
