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
}
