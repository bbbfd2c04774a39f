using System.Text;
using Lampwarden.Engine;

namespace Lampwarden.Game;

// For the log, when a battle finds a unit where none can be.
public partial class UnitManager
{
    public static string DebugMsg(Unit u)
    {
        if (u == null) return "[unit is null]";
        var (command, lane) = u.Get<KzUnitAI>() is { } ai ? (ai.PeekCmd().ToString(), ai.channel.ToString()) : ("", "");
        var tweens = Tween.Count(u.Object) > 0 ? "t=yes" : "t=no";
        return $"{u.Name}:pl={u.playerId}:id={u.id}:cl={u.channel}:st={u.state}:tp={u.Object.Position}:ps={u.position}:cm={command}"
            + $":ac={lane}:tl={u.inTelport}:hp={u.curHp}:tw={tweens}:fa={u.faceAngle}:up={u.Object.Up}:sc={u.Object.LocalScale.X}";
    }

    public static string Debug()
    {
        var text = new StringBuilder();
        for (var side = 0; side < 2; side++)
        {
            if (playerUnits.TryGetValue(side, out var units)) List($"playerUnits{side}", units, Entry);
            else text.Append($"~~playerUnits{side}=null\n");
        }
        List("allUnits", allUnits, Entry);
        List("m_RecycleDelay", m_RecycleDelay, Freed);
        text.Append("~~m_Recycle\n");
        foreach (var (key, pool) in m_Recycle) List($"m_Recycle: [{key}]", pool, Freed);
        text.Append('=', 34).Append('\n');
        Node("m_UnitNode", m_UnitNode);
        Node("m_DieNode", m_DieNode);
        Node("m_RecycleNode", m_RecycleNode);
        return text.ToString();

        static string Entry(Unit unit) => $"{unit.id}:{unit.Name}";
        static string Freed(Unit unit) => $"{Entry(unit)}:time={unit.freeTime}";

        void List(string name, IReadOnlyCollection<Unit> units, Func<Unit, string> entry) =>
            text.Append($"~~{name}={units.Count}\n{string.Concat(units.Select(unit => entry(unit) + ", "))}\n");

        void Node(string name, SceneObject node)
        {
            var children = node == null ? [] : node.Children;
            text.Append($"~~{name}={children.Length}\n");
            foreach (var child in children) text.Append(DebugMsg(child.Get<Unit>())).Append('\n');
        }
    }
}
