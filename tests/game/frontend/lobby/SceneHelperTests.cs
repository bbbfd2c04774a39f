using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

/// <summary>The small components that a scene may carry, each as a scene file would name it.</summary>
public sealed class SceneHelperTests : IDisposable
{
    readonly ContentFolder content = new(onTop: true);

    public void Dispose() => content.Dispose();

    void Open(string name, string objects)
    {
        content.Write($"Scenes/{name}.xml", $"<Scene>{objects}</Scene>");
        Scene.Load(name);
        for (var i = 0; i < 3; i++) GameLoop.Step(0.02f);
    }

    [Fact]
    public void A_scene_wakes_its_dialogs_sets_the_clock_right_and_leaves_a_keepsake_to_the_next()
    {
        TavoTimeScaleManager.gameTimeScale = 2;
        Open("First", """
            <Object name="Dialogs" on="false"/>
            <Object name="Main"><ModalDialogCtrlMgr modalDialogCtrl="/Dialogs"/><TimeScaleRecover/></Object>
            <Object name="Keepsake"><NotDestroy/></Object>
            """);
        var (dialogs, keepsake) = (Scene.Find("Dialogs"), Scene.Find("Keepsake"));
        Assert.Equal((true, 1), (dialogs.IsOn, Clock.Scale));
        Open("Second", "");
        Assert.Equal((false, true), (dialogs != null, keepsake != null));
    }

    [Fact]
    public void A_second_camera_sees_as_much_as_the_first_and_the_safe_area_is_the_window()
    {
        Open("Cameras", """
            <Object name="First"><KzBattleCameraAdjust cameraSize1="1234" cameraSize2="1234"/></Object>
            <Object name="Second"><KzBattleMovieCameraAdjustFollower main="/First"/></Object>
            <Object name="Third"><KzBattleCameraAdjustFollower main="/First"/></Object>
            <Object name="Careful"><Camera viewport="0 0 0.5 0.5"/><TavoCameraScreenSafeRectAdjust/></Object>
            """);
        Assert.Equal(1234, Scene.Find("Second").Get<Camera>().Size);
        Assert.Equal(1234, Scene.Find("Third").Get<Camera>().Size);
        Assert.Equal(Vector2.One, Scene.Find("Careful").Get<Camera>().Viewport.Size);
    }

    [Fact]
    public void The_first_prize_is_noted_when_it_appears()
    {
        KzProgressSetting.instance = new();
        Open("Prize", """<Object name="Prize"><Tutorial_Pass1Reward/></Object>""");
        Assert.True(KzProgressSetting.instance.GetFirstReward);
    }

    [Fact]
    public void A_ring_for_a_tap_is_laid_ready_unseen()
    {
        var ring = new SceneObject("Ring").Add<KzMissionClickEffect>().Init(128, new Vector3(30, 40, 0));
        Assert.Equal((new Vector2(30, 40), new Vector2(0.5f), false), (ring.Object.Position2, ring.Object.LocalScale, ring.Get<SpriteRenderer>().On));
    }
}
