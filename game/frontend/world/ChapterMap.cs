using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Builds the map of a chapter as <see cref="ChapterLayout"/> has it, and lights the route as far as the player has come.</summary>
public class ChapterMap : Component
{
    const int planetsOfArea = 5;
    const float paintedRadius = 200, paintedOrbit = 252, routeStep = 16;

    public int chapter = 1;
    public Template planetTemplate, missionTemplate, arrowTemplate, mistTemplate;
    public SceneObject initPos;
    public LineRenderer routeLit;
    public DottedLine routeDark;

    int first => MissionNumbers.FirstOf(chapter);
    int last => first + MissionNumbers.perChapter - 1;

    protected override void Created()
    {
        for (var id = first; id <= last; id += MissionNumbers.perPlanet) AddPlanet(ChapterLayout.PlanetOf(id));
        for (var id = first; id <= last; id++) AddMission(id);
        const int missionsOfArea = planetsOfArea * MissionNumbers.perPlanet;
        for (var id = first; id <= last; id += missionsOfArea) AddArrow(id, Math.Min(id + missionsOfArea, last));
        AddArrow(last, first);
        AddMist();
    }

    SceneObject Add(Template template, string name, Vector2 place)
    {
        var thing = template.Copy(Object);
        thing.Name = name;
        thing.LocalPosition = new Vector3(place, 0);
        return thing;
    }

    void AddPlanet(ChapterLayout.Planet planet)
    {
        var thing = Add(planetTemplate, "Planet" + planet.Number, planet.Place);
        var ball = thing.Find("Ball").Get<SpriteRenderer>();
        ball.Sprite = Resources.Load<Sprite>("Planet/" + planet.Number);
        ball.Object.LocalScale = new Vector2(planet.Radius / paintedRadius * ball.Sprite.PixelsPerUnit);
        thing.Find("Orbit").LocalScale = new Vector2((planet.Radius + ChapterLayout.orbitGap) / paintedOrbit);
    }

    void AddMission(int id)
    {
        var place = ChapterLayout.PlaceOf(id);
        var node = Add(missionTemplate, id.ToString(), place);
        node.GetBelow<KzMissionIcon>().TurnLabelTo(ChapterLayout.LabelSideOf(id));

        // The planet's lamp, and whoever holds it, go with its last mission.
        var planet = ChapterLayout.PlanetOf(id);
        foreach (var holder in (SceneObject[])[node.Find("AlienUnit"), node.Find("HumanUnit")])
        {
            holder.LocalPosition = new Vector3(planet.Place - place + new Vector2(planet.Side * (planet.Radius + 70), 0), 0);
            if (MissionNumbers.PlaceOnPlanet(id) < MissionNumbers.perPlanet - 1) holder.Destroy();
        }
    }

    // Lays mist over the last planet, until its lamp burns.
    void AddMist()
    {
        var mist = mistTemplate.Copy(new SceneObject("Mist", Object));
        mist.Name = last.ToString();
        mist.LocalPosition = new Vector3(ChapterLayout.PlanetOf(last).Place, 0);
    }

    void AddArrow(int fromMission, int toMission)
    {
        var (from, to) = (ChapterLayout.PlanetOf(fromMission), ChapterLayout.PlanetOf(toMission));
        var start = new SceneObject("ArrowStart", Object) { LocalPosition = new Vector3(-from.Side * 330, from.Place.Y + 190, 0) };
        var goal = new SceneObject("ArrowGoal", Object) { LocalPosition = new Vector3(0, to.Place.Y, 0) };
        var caption = TavoLocalization.FormatUIType("Map", "ToPlanet", TavoLocalization.Get(Common.Book, "Default", "M" + to.Number));
        Add(arrowTemplate, "To" + toMission, Vector2.Zero).Get<KzWorldMapChapterSwitch>().Init(start, goal, caption);
    }

    protected override void Enabled()
    {
        var reached = first;
        while (reached < last && KzWorldData.missionPass.IsPass(reached, -1)) reached++;
        initPos.LocalPosition = new Vector3(ChapterLayout.PlaceOf(reached), 0);
        routeLit.Points.Clear();
        routeDark.points.Clear();
        for (var id = first; id < last; id++)
            (id < reached ? routeLit.Points : routeDark.points).AddRange(ChapterLayout.RouteFrom(id, routeStep).Select(Object.ToWorld));
        routeLit.Points.Add(initPos.Position2);
    }
}

/// <summary>Draws a line as a dot at each of its points, which lie in the world.</summary>
public class DottedLine : Renderer
{
    public Sprite dot;
    [NotAuthored] public readonly List<Vector2> points = [];

    public override Area Bounds => Camera.Main != null ? Camera.Main.Seen() : default;

    protected override void Draw(Batch batch)
    {
        var seen = Bounds;
        var size = Matrix3x2.CreateScale(Object.Scale);
        foreach (var point in points)
            if (seen.Contains(point)) batch.Sprite(dot, size * Matrix3x2.CreateTranslation(point), Color);
    }
}
