using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>An empty battle at the richest display, with the game's own tables. Nothing may be logged unless a test expects it.</summary>
public abstract class EffectStage : IDisposable
{
    protected const float frame = 0.02f;
    protected static readonly Color red = new(1, 0, 0);

    protected readonly LogWatch log;

    protected EffectStage()
    {
        Tables.Load();
        KzOption.Load();
        SystemOptionHelper.Init();
        Common.InitScene(GameState.BattleKz, "KzBattle");
        SetLevel(DisplayEffectLevel.High);
        log = new LogWatch();
    }

    public void Dispose()
    {
        log.Dispose();
        Common.InitScene(GameState.Lobby, "");
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
        Assert.Empty(log.Lines);
    }

    protected static void SetLevel(DisplayEffectLevel level)
    {
        KzOption.displayEffectLevelNormal.value = level;
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
    }

    protected static void Pass(float seconds)
    {
        for (var i = Maths.Round(seconds / frame); i > 0; i--) GameLoop.Step(frame);
    }

    protected static Effect Make(string type, Style style = Style.Human) => EffectManager.CreateEffect(type, "", red, style, Vector3.Zero);

    /// <summary>An object with a sprite and a component whose fields are set before it wakes, as a template's are.</summary>
    protected static T Authored<T>(Action<T> write, SceneObject parent = null) where T : Component, new()
    {
        var thing = new SceneObject(typeof(T).Name, parent) { IsOn = false };
        thing.GetOrAdd<SpriteRenderer>();
        return thing.Add(write);
    }

    protected static SpriteRenderer Picture(Component owner) => new SceneObject("Picture", owner.Object).Add<SpriteRenderer>();

    protected static SceneObject Nodes(params string[] names)
    {
        var hull = new SceneObject("Hull");
        foreach (var name in names) _ = new SceneObject(name, hull);
        return hull;
    }
}
