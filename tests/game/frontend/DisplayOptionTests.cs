using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Game;

namespace Lampwarden.Tests.Game;

public class DisplayOptionTests : EffectStage
{
    [Fact]
    public void The_dialog_shows_what_is_stored_and_stores_only_clicks()
    {
        Common.InitScene(GameState.Lobby, "KzLobby");
        KzOption.displayEffectLevelNormal.value = DisplayEffectLevel.PowerSaving;
        var box = Resources.Load<Template>("GUI/MessageBox/MessageBoxDisplayEffectOption").Original.Find("Box").Copy();
        Pass(0.1f);
        var usual = box.Find("Usual").Get<KzDisplayEffectLevelToggleGroup>();
        var fast = box.Find("Fast").Get<KzDisplayEffectLevelToggleGroup>();
        Assert.True(usual.powerSaveing.isOn && fast.middle.isOn);

        usual.high.SetValue(true, true);
        TavoToggle[] clicked = [fast.low, box.Find("Frames/Middle").Get<TavoToggle>(), box.Find("Pictures/Low").Get<TavoToggle>()];
        foreach (var toggle in clicked) toggle._ChangeState(true, true, TriggerType.UIClick);

        Assert.Equal(DisplayEffectLevel.PowerSaving, KzOption.displayEffectLevelNormal.value);
        Assert.Equal(DisplayEffectLevel.Low, KzOption.displayEffectLevelFastSpeed.value);
        Assert.Equal((DisplayEffectLevel.High, 30, "Low"), (SystemOptionHelper.displayEffectLevel, Clock.TargetFrameRate, Quality.Name));
    }
}
