using Lampwarden.Engine;
using Lampwarden.Framework;
using Lampwarden.Tests.Engine;

namespace Lampwarden.Tests.Framework;

public class ToggleTests : InterfaceTest
{
    readonly List<string> told = [];
    readonly TavoToggleGroup group;
    readonly TavoToggle[] toggles;

    public ToggleTests()
    {
        Preferences.Set("TavoToggleGroup_tabs", "");
        Screen.Object.IsOn = false;
        group = Screen.Object.Add<TavoToggleGroup>();
        toggles = [.. "abc".Select((name, i) =>
        {
            var box = Box(name.ToString(), Screen, i * 100, 0, 100, 100);
            var toggle = box.Add<TavoToggle>();
            toggle.toggleGroup = group;
            toggle.imageOn = Box("On", box.Rect, 0, 0, 10, 10).Get<Image>();
            toggle.onValueChanged = (t, on, why) => told.Add($"{(on ? t.Name.ToUpper() : t.Name)} {why}");
            return toggle;
        })];
        toggles[1].defaultState = true;
    }

    void Begin()
    {
        Screen.Object.IsOn = true;
        GameLoop.Step(0.02f);
    }

    string State =>
        string.Concat(toggles.Select(t => t.isOn ? t.Name.ToUpper() : t.Name)) + string.Concat(toggles.Select(t => t.imageOn.On ? "*" : "."));

    [Fact]
    public void One_is_on_and_a_click_on_it_is_refused()
    {
        Begin();
        Assert.Equal(["a Start", "c Start", "B Start"], told);
        told.Clear();
        Tap(50, 50);
        Tap(50, 50);
        Assert.Equal(("Abc*..", "b UIClick, A UIClick"), (State, string.Join(", ", told)));

        toggles[2].interactable = false;
        toggles[2].SetValue(true, true);
        toggles[0].interactable = false;
        Assert.Equal("Abc...", State);
        toggles[0].interactable = true;
        Assert.Equal("Abc*..", State);
        group.allowAllOff = true;
        Tap(50, 50);
        Assert.Equal("abc...", State);
    }

    [Fact]
    public void The_choice_is_remembered()
    {
        group.perfName = "tabs";
        Preferences.Set("TavoToggleGroup_tabs", "c");
        Begin();
        Assert.Equal("abC..*", State);
        Tap(50, 50);
        Assert.Equal("a", Preferences.Text("TavoToggleGroup_tabs", ""));
        Preferences.Set("TavoToggleGroup_tabs", "nobody");
        group.EndManualRegister(null);
        Assert.Equal("aBc.*.", State);
    }

    [Fact]
    public void A_list_is_told_what_is_on_before_it_is_seen()
    {
        foreach (var toggle in toggles) toggle.fade = true;
        toggles[0].interactable = false;
        group.BeginManualRegister(true);
        foreach (var toggle in toggles) group.ManualRegister(toggle, true);
        group.EndManualRegister(toggles[2]);
        Begin();
        Assert.Equal([0, 0, 1], toggles.Select(t => t.imageOn.Alpha));
        toggles[1].SetValue(true, false);
        for (var i = 0; i < 10; i++) GameLoop.Step(0.02f);
        Assert.Equal([0, 1, 0], toggles.Select(t => t.imageOn.Alpha));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]    // its first frame must not choose again
    public void A_given_one_is_lit_before_and_after_the_group_has_begun(bool isEarly)
    {
        if (isEarly) Screen.Object.IsOn = true;
        else Begin();
        group.InitWithSpecialOn(toggles[2]);
        GameLoop.Step(0.02f);
        Assert.Equal("abC..*", State);
    }

    [Fact]
    public void A_switch_by_itself_goes_on_and_off_and_tells_who_did_it()
    {
        var single = Box("single", Screen, 0, 500, 100, 100).Add<TavoSingleToggle>();
        Begin();
        told.Clear();
        single.onValueChanged = (on, why) => told.Add($"{on} {why}");
        Tap(50, 550);
        single.SetValue(true, true);
        single.SetValue(false, false);
        Tap(50, 550);
        single.SetValue(false, true);
        Assert.Equal(["True UIClick", "True UIClick", "False SetState"], told);
    }
}
