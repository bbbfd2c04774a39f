using Lampwarden.Engine;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class DisplayEffectLevelTests
{
    [Theory]
    [InlineData(GameState.Lobby, 1, DisplayEffectLevel.High, 60)]    // outside battles always the richest
    [InlineData(GameState.BattleMovie, 0, DisplayEffectLevel.Middle, 60)]
    [InlineData(GameState.BattleKz, 0, DisplayEffectLevel.Middle, 60)]
    [InlineData(GameState.BattleKz, 1, DisplayEffectLevel.PowerSaving, 20)]
    public void The_picture_is_as_rich_as_scene_and_speed_ask_for(GameState scene, int speed, DisplayEffectLevel level, int frameRate)
    {
        KzOption.Load();
        SystemOptionHelper.Init();
        var camera = new SceneObject("Camera");
        var stack = camera.Add<PostProcessing>();
        camera.Add<DisplayEffectLevelPostProcessingSwitch>();
        KzOption.displayEffectLevelNormal.value = DisplayEffectLevel.Middle;
        KzOption.displayEffectLevelFastSpeed.value = DisplayEffectLevel.PowerSaving;
        KzOption.battlePlaySpeedBattleKz.value = speed;
        Common.InitScene(scene, "");
        SystemOptionHelper.ApplyDisplayEffectLevel(isBattleKz: true);

        Assert.Equal((level, frameRate, level == DisplayEffectLevel.High), (SystemOptionHelper.displayEffectLevel, Clock.TargetFrameRate, stack.On));

        Common.InitScene(GameState.Lobby, "");
        SystemOptionHelper.ApplyDisplayEffectLevel(isBattleKz: true);
        Assert.True(stack.On);
        camera.Destroy();
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 2)]
    public void The_pass_over_effects_lists_the_living_ones_only_when_it_is_switched_on(bool isOn, int listed)
    {
        var early = new SceneObject("Early").Add<Light2Effect>();
        EffectPostProcessingBehaviour.enableEffectPPOnly = isOn;
        try
        {
            new SceneObject("Camera").Add<EffectPostProcessingBehaviour>();
            var late = new SceneObject("Late").Add<Light2Effect>();
            Assert.Equal(listed, EffectPostProcessingBehaviour.effects.Count);
            early.Object.Destroy();
            late.Object.Destroy();
            GameLoop.Step(0.02f);
            Assert.Empty(EffectPostProcessingBehaviour.effects);
        }
        finally { EffectPostProcessingBehaviour.enableEffectPPOnly = false; }
    }
}
