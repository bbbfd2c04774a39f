using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Bench;

/// <summary>A ship of 20 objects: copied from its template, and put together by code.</summary>
static class Copies
{
    public sealed class Hull : Component
    {
        public int hp;
        public float speed;
        public string role = "";
        public SceneObject? muzzle;
    }

    public sealed class Lamp : Component
    {
        public float strength, period;
        public Hull? hull;
    }

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("lampwarden-bench-").FullName;
        File.WriteAllText(folder + "/Ship.xml", """
            <Object name="Ship" layer="8">
              <Hull hp="900" speed="120" role="Scout" muzzle="Lamp1"/>
              <Object name="Lamp1" at="0 20" repeat="19 4 0"><Lamp strength="0.5" period="2" hull=".."/></Object>
            </Object>
            """);
        Registry.Add(typeof(Copies).Assembly);
        Resources.SetRoots(folder);
        var template = Resources.Load<Template>("Ship")!;
        var root = new SceneObject("copies");

        void Copy() => template.Copy(root);
        void Build() => ByHand(root);
        double Measure(Action make)
        {
            var time = Meter.Time(() => { for (var i = 0; i < 100; i++) make(); }, 100) / 100;
            foreach (var ship in root.Children) ship.Destroy();
            return time;
        }
        Measure(Copy);
        Measure(Build);
        var (copy, build) = (Measure(Copy), Measure(Build));
        Goals.Tell("a copy of a template of 20 objects", copy);
        Goals.Report("that copy, against building the same by hand", copy / build, 2, "x");
        root.Destroy();
        Directory.Delete(folder, recursive: true);
    }

    static void ByHand(SceneObject root)
    {
        var ship = new SceneObject("Ship", root) { Layer = 8 };
        var hull = ship.Add<Hull>();
        (hull.hp, hull.speed, hull.role) = (900, 120, "Scout");
        for (var i = 0; i < 19; i++)
        {
            var thing = new SceneObject("Lamp" + (i + 1), ship) { LocalPosition = new Vector3(i * 4, 20, 0) };
            var lamp = thing.Add<Lamp>();
            (lamp.strength, lamp.period, lamp.hull) = (0.5f, 2, hull);
            if (i == 0) hull.muzzle = thing;
        }
    }
}
