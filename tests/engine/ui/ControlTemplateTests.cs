/*
 * Makes each control of the gallery once on its own and then loads the whole Gallery scene,
 * expecting a silent log and a layout that comes to rest.
 */
using Lampwarden.Engine;

namespace Lampwarden.Tests.Engine;

public class ControlTemplateTests
{
    [Fact]
    public void Every_control_of_the_gallery_can_be_made_and_lives()
    {
        using var log = new LogWatch();
        var root = new SceneObject("Root");
        root.Add<UiRoot>();
        foreach (var (_, template) in Resources.LoadAll<Template>("GUI/Controls")) template.Copy(root);
        GameLoop.Step(0.02f);
        log.Lines.RemoveAll(line => line.Contains("toggleGroup == null"));    // a tab alone misses the others
        root.Destroy();

        Scene.Load("Gallery");
        for (var i = 0; i < 4; i++) GameLoop.Step(0.02f);
        Assert.Equal("Gallery", Scene.Active.Name);
        log.Expect();
        // Nothing changes any more after the first four frames, so this one must lay out no
        // rectangle.
        GameLoop.Step(0.02f);
        Assert.Equal(0, UiLayout.LastCount);    // thousands of rectangles, and all at rest
        Scene.Unload("Gallery");
        GameLoop.Step(0.02f);
    }
}
