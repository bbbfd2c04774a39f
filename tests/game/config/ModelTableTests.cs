using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public sealed class ModelTableTests : IDisposable
{
    readonly Tables tables = new();
    readonly LogWatch log = new();

    public void Dispose()
    {
        log.Dispose();
        tables.Dispose();
    }

    [Fact]
    public void A_model_goes_by_its_folder_and_the_first_skin_is_its_own()
    {
        tables.Set("Data/Info/Model/SimpleUnit/Wick", """
            <Model><SkinList><Skin/><Skin name="Soot" slot="2"/><Skin name="Snow"/></SkinList></Model>
            """, InfoModel.Init);
        Assert.Equal("SimpleUnit/Wick", InfoModel.Get("SimpleUnit/Wick").name);
        var skin = InfoModel.Get("SimpleUnit/Wick").skinList.defaultSkin;
        Assert.Equal(("Soot", 2), (skin.name, skin.slot));
        Assert.Null(InfoModel.GetIfHas("Wick"));
        Assert.Empty(InfoModel.Get("SimpleUnit/Wick").animList);
        log.Expect();
        Assert.Null(InfoModel.Get("Wick"));
        log.Expect("Get info fail: Wick");
    }

    [Theory]
    [InlineData("Wick")]
    [InlineData("Hull/Mini/Wick")]
    public void A_template_is_named_by_a_folder_and_a_name(string path)
    {
        Assert.Null(InfoModel.LoadModelType(path));
        Assert.EndsWith("model path is invalid:" + path, log.Lines.Single());
    }

    [Fact]
    public void A_merged_effect_takes_the_place_of_the_old_one()
    {
        InfoEffectList own = new() { ["Explode"] = new() { effectName = "Small" }, ["Attack"] = new() };
        InfoEffectList more = new() { ["Explode"] = new() { effectName = "Large" } };
        own.Merge(null);
        own.Merge(more);
        Assert.Equal((2, "Large"), (own.Count, own.Get("Explode").effectName));
        Assert.Throws<ArgumentException>(() => own.Copy(more));
    }
}
