using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Where the battle is fought: the sky of the chapter, and the mission's planet.</summary>
public class KzBattleScene : Component
{
    const int piratePlanet = 0;

    static readonly string[] chapterSkies = ["Lowlanes", "Drowned", "Quiet", "Lamp"];

    public SpriteRenderer sky, planet;

    /// <summary>The planet's object, when there is one to see.</summary>
    public SceneObject plant { get; private set; }

    protected override void Start()
    {
        var mode = KzBattle.gameMode;
        var id = KzBattle.missionId;
        sky.Sprite = Picture("Background", SkyOf(mode, id));
        var number = PlanetOf(mode, mode == KzGameMode.Endless ? KzWorldData.endless.levelId : id);
        planet.Sprite = number == null ? null : Picture("Planet", number.ToString());
        if (planet.Sprite != null) plant = planet.Object;
    }

    static Sprite Picture(string folder, string name) => TavoResourceManager.instance.LoadAsset<Sprite>(folder, name);

    static string SkyOf(KzGameMode mode, int id) => mode switch
    {
        KzGameMode.Mission => chapterSkies[Math.Clamp(MissionNumbers.ChapterOf(id) - 1, 0, chapterSkies.Length - 1)],
        KzGameMode.Pirate => "Cinder",
        KzGameMode.Endless => "Thren",
        _ => chapterSkies[0],
    };

    public static int? PlanetOf(KzGameMode mode, int id) => mode switch
    {
        KzGameMode.Mission => MissionNumbers.PlanetOf(id),
        KzGameMode.Endless => KzEndlessPlanetHelper.PlanetOf(id),
        KzGameMode.Pirate => piratePlanet,
        _ => null,
    };
}

/// <summary>Scatters stars over the field, in loose clusters.</summary>
public class KzBattleBackground : Component
{
    const int cellSize = 200, spread = 400, emptyPercent = 90, depthLayers = 3;

    public SceneObject[] starType = [];

    protected override void Start()
    {
        if (starType.Length == 0) return;
        for (var x = -KzConst.battleFieldHalfX; x < KzConst.battleFieldHalfX; x += cellSize)
            for (var y = -KzConst.battleFieldHalfY; y < KzConst.battleFieldHalfY; y += cellSize)
                for (var left = StarsOfCell(); left > 0; left--) AddStar(x, y);
    }

    static int StarsOfCell() => Dice.Looks.Range(0, 100) < emptyPercent ? 0 : KzStar.ClusterSize();

    void AddStar(float x, float y)
    {
        var star = starType[Dice.Looks.Range(0, starType.Length)].Copy(Object);
        star.LocalPosition = new(Near(x), Near(y), 0);
        star.IsOn = true;
        star.Get<KzStar>().SetDepthLayer(Dice.Looks.Range(0, depthLayers));

        static float Near(float cellEdge) => Dice.Looks.Range(cellEdge - spread, cellEdge + cellSize + spread);
    }
}
