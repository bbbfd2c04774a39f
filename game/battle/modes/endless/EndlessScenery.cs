using System.Collections;
using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Shows the planet of the stage at which the player stands.</summary>
public class KzEndlessPlanetHelper : Component
{
    /// <summary>The planets of the endless stages, in turn.</summary>
    public static readonly int[] plants = [1, 2, 4, 5, 8, 9, 13, 14, 16, 18, 23, 25, 28, 31, 33, 37, 38, 39];

    public SpriteRenderer plant;

    public static int PlanetOf(int stage) => plants[stage % plants.Length];

    public void Show() => plant.Sprite = KzUIUtils.LoadSprite("Planet", PlanetOf(KzWorldData.endless.curLevel).ToString());
}

/// <summary>A cloud in the stage's colour.</summary>
public class KzEndlessNebula() : Nebula(slowest: 10, fastest: 16, leftEnd: -1300, rightEnd: 1400)
{
    protected override void Created()
    {
        base.Created();
        alpha = 0.7f;
    }

    public void Tint()
    {
        if (Color.TryParse(KzWorldData.endless.colorNebulaColor, out var tint)) cloud.Color = tint.WithAlpha(cloud.Color.A);
    }
}

/// <summary>A stone that tumbles across the screen from the left. The small ones are the fast ones.</summary>
[Needs(typeof(SpriteRenderer))]
public class KzEndlessAsteroid : Component
{
    const int largeSprites = 5;
    const float margin = 50;

    public TavoCameraScreenAdjust cameraScreen;
    public Sprite[] sprites = [];

    float _rotateSpeed;
    Vector3 _vec, _orignPos;

    public bool inFly { get; private set; }
    float edge => cameraScreen.screenHalfWidth + margin;

    protected override void Created() => Get<SpriteRenderer>().On = false;

    public void Fly()
    {
        var dice = Dice.Looks;
        var kind = dice.Range(0, sprites.Length);
        var isLarge = kind < largeSprites;
        Object.LocalPosition = _orignPos = Object.LocalPosition with { X = -edge };
        Object.Angle = dice.Range(0, 360);
        _rotateSpeed = isLarge ? dice.Range(10, 20) : dice.Range(40, 60);
        _vec = new Vector3(isLarge ? dice.Range(20, 40) : dice.Range(60, 90), dice.Range(2, 5) * (dice.Range(0, 2) * 2 - 1), 0);
        Get<SpriteRenderer>().Sprite = sprites[kind];
        inFly = Get<SpriteRenderer>().On = true;
    }

    protected override void Frame()
    {
        if (!inFly) return;
        Object.Angle -= _rotateSpeed * Clock.Delta;
        Object.LocalPosition += _vec * Clock.Delta;
        if (Object.LocalPosition.X <= edge) return;
        Object.LocalPosition = _orignPos;
        inFly = Get<SpriteRenderer>().On = false;
    }
}

/// <summary>Keeps two thin streams of stones going.</summary>
public class KzEndlessAsteroidManager : Component
{
    /// <summary>The next stone of a stream waits until the last has come this far.</summary>
    const float clearX = 400;

    public KzEndlessAsteroid[] group1 = [], group2 = [];

    protected override void Enabled()
    {
        StopAll();
        Run(Stream(group1));
        Run(Stream(group2));
    }

    static IEnumerator Stream(KzEndlessAsteroid[] stones)
    {
        yield return Wait.Seconds(Dice.Looks.Range(0f, 3f));
        while (stones.Length > 0)
        {
            var stone = stones[Dice.Looks.Range(0, stones.Length)];
            var isLaunched = !stone.inFly;
            if (isLaunched) stone.Fly();
            yield return Wait.Seconds(Dice.Looks.Range(5f, 12f));
            while (isLaunched && stone.inFly && stone.Object.LocalPosition.X <= clearX) yield return null;
        }
    }
}
