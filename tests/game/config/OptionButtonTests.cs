using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class OptionButtonTests : IDisposable
{
    readonly SceneObject thing = SceneObject.Asleep("Sound");
    readonly SceneObject light;

    public OptionButtonTests()
    {
        KzOption.Load();
        SystemOptionHelper.Init();
        light = new SceneObject("Light", thing);
        thing.Add<KzOptionSoundButton>().highlight = light;
    }

    public void Dispose()
    {
        thing.Destroy();
        KzOption.soundEnable.Set(true);
        KzOption.displayEffectLevelNormal.Set(DisplayEffectLevel.High);
        Common.InitScene(GameState.Lobby, "Lobby");
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
    }

    [Theory]
    [InlineData(DisplayEffectLevel.Middle, true)]
    [InlineData(DisplayEffectLevel.Low, false)]
    [InlineData(DisplayEffectLevel.PowerSaving, false)]
    public void Sounds_go_off_and_on_while_there_is_power(DisplayEffectLevel level, bool works)
    {
        Common.InitScene(GameState.BattleKz, "Battle");
        KzOption.displayEffectLevelNormal.Set(level);
        SystemOptionHelper.ApplyDisplayEffectLevel(true);
        thing.Enter(null);
        Assert.Equal((works, works), (thing.Get<Button>().Interactable, light.IsOn));

        thing.Get<Button>().Click();
        Assert.Equal((!works, false), (KzOption.soundEnable.value, light.IsOn));
        thing.Get<Button>().Click();
        Assert.Equal((true, works), (KzOption.soundEnable.value, light.IsOn));
    }
}
