using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>
/// For whoever works on ships: every one of them, built as in a battle, with its size there. The arrow keys turn the pages.
/// </summary>
public class ShipyardScene : Component
{
    const float gap = 40, rowGap = 110, captionHeight = 60;
    const int alliance = KzConst.playerFaction, thren = KzConst.alienFaction, cinderFleet = KzConst.rebelFaction;

    public Camera camera;

    readonly List<SceneObject> shown = [];
    (string Title, float Width, Action Fill)[] pages;
    int page;
    float width, x, y, rowHeight;

    protected override void Start()
    {
        Common.InitConfigNow();
        pages =
        [
            ("Flagships", 1700, () =>
                ShowFlagships(alliance, PrefabUnitDefine.GetAllPrefabUnitsName().Where(n => n.StartsWith("Human") && !n.EndsWith("_Boss")))),
            ("Prizes", 1700, () =>
                ShowFlagships(cinderFleet, PrefabUnitDefine.GetAllPrefabUnitsName().Where(n => n.StartsWith("Alien") || n.EndsWith("_Boss")))),
            ("Empty hulls", 1700, ShowHulls),
            ("Lines", 2700, ShowLines),
            ("Alliance", 2700, () => ShowUnits(alliance, "Human_")),
            ("Thren", 2700, () => ShowUnits(thren, "Alien_")),
            ("Cinder Fleet", 2700, () => ShowUnits(cinderFleet, "Human_")),
        ];
        Show(0);
    }

    protected override void Frame()
    {
        if (Input.WasPressed(Key.Right)) Show(page + 1);
        if (Input.WasPressed(Key.Left)) Show(page + pages.Length - 1);
    }

    void Show(int number)
    {
        foreach (var thing in shown) thing.Destroy();
        shown.Clear();
        page = number % pages.Length;
        width = pages[page].Width;
        (x, y) = (0, 0);
        rowHeight = 0;
        Caption($"{pages[page].Title}", new Vector2(width / 2, 0), 50);
        y = -80 - captionHeight;
        pages[page].Fill();
        camera.Size = Math.Max(width / Screen.Area.Size.X * Screen.Area.Size.Y, rowHeight - y + 4 * captionHeight) / 2;
        camera.Object.Position = new Vector3(width / 2, -camera.Size + 60, -1000);
    }

    void ShowUnits(int faction, string prefix)
    {
        foreach (var name in SimpleUnitDefine.Names.Where(n => n.StartsWith(prefix)).Order())
            Place(Make(name, faction), name[prefix.Length..], faction);
    }

    void ShowFlagships(int faction, IEnumerable<string> names)
    {
        foreach (var name in names.Order())
        {
            var owner = Owner(name.StartsWith("Alien") ? thren : faction);
            Place(UnitManager.CreatePrefabUnitNoReg(owner, name, 1, 15, UnitHideFlag.ShowButNoBattle).Object, name, faction);
        }
    }

    void ShowHulls()
    {
        foreach (var name in PartDefine.Names.Where(n => PartDefine.GetType(n) == PartType.MainFrame))
        {
            var player = Owner(alliance);
            var hull = new DataPart { name = name, level = 1 };
            player.parts.AddInList(hull);
            var design = new DataCustomUnit { rootId = hull.id };
            player.customUnits.AddInList(design);
            Place(UnitManager.CreateCustomUnitNoReg(player, design.id, UnitHideFlag.ShowButNoBattle).Object, name, alliance);
        }
    }

    // Where the bases of both sides stand in a battle, close together.
    void ShowLines()
    {
        foreach (var (faction, line, kinds) in new[]
        {
            (thren, -300, "Alien_Base Alien_Redoubt Alien_Outpost"), (cinderFleet, -1300, "Human_Redoubt"), (alliance, -2900, "Human_Base"),
            (alliance, -4200, "Human_Outpost Human_Redoubt Human_Base"),
        })
            for (var lane = 0; lane < 3; lane++)
            {
                var names = kinds.Split(' ');
                var station = Make(names[lane % names.Length], faction);
                station.Position = new Vector3(lane * 800 + 550, line, 0);
                if (faction != alliance) station.Angle = 180;
                shown.Add(station);
                var turret = Make(faction == thren ? "Alien_TurretMissile" : "Human_TurretNormal", faction);
                turret.SetParent(station.Find("TurretPoint"), keepPlace: false);
            }
    }

    static SceneObject Make(string name, int faction) =>
        UnitManager.CreateSimpleUnitNoReg(Owner(faction), name, 1, 0, UnitHideFlag.ShowButNoBattle).Object;

    static PlayerData Owner(int faction) => new() { faction = faction, parts = new(), prefabUnits = new(), customUnits = new() };

    // From left to right in rows. The caption stands at the bow, the flames need the other side.
    void Place(SceneObject thing, string caption, int faction)
    {
        if (faction != alliance) thing.Angle = 180;
        var area = Renderer.BoundsOf(thing);
        if (x > 0 && x + area.Size.X > width) (x, y, rowHeight) = (0, y - rowHeight - rowGap - captionHeight, 0);
        var middle = new Vector2(x + area.Size.X / 2, y - area.Size.Y / 2);
        thing.LocalPosition = new Vector3(middle - area.Center, 0);
        shown.Add(thing);
        if (thing.Get<Unit>() is { } unit)
        {
            unit.mainFrame.ShowFlames();
            unit.mainFrame.flameCtrl.Start(FlameCtrl.MAIN);
        }
        Caption($"{caption}\n{area.Size.X:0} x {area.Size.Y:0}",
            new Vector2(middle.X, faction == alliance ? y + captionHeight / 2 : y - area.Size.Y - captionHeight / 2), width / 90);
        x += Math.Max(area.Size.X, 120) + gap;
        rowHeight = Math.Max(rowHeight, area.Size.Y);
    }

    void Caption(string text, Vector2 at, float size)
    {
        var thing = new SceneObject("Caption") { LocalPosition = new Vector3(at, 0) };
        var words = thing.Add<WorldText>();
        words.Content = text;
        words.Size = size;
        shown.Add(thing);
    }
}
