using System.Numerics;
using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Tells what a talent does and what it needs. A touch anywhere but on that talent closes it.</summary>
public class KzPopupTechInfoWindow : Component
{
    const float armingTime = 0.25f, margin = 20, gap = 12;

    public static KzPopupTechInfoWindow inst { get; private set; }

    public Text textName, textClassify, textFront, textDesc, textLevel;

    KzTalentTechType techType;
    float shownAt;

    public static bool isInShown => inst != null && inst.Object.IsOn;
    public static KzTalentTechType curTechType => inst.techType;

    InfoTalentTech tech => KzTalentTechDefine.Get(techType);

    protected override void Created()
    {
        inst = this;
        Hide();
    }

    /// <param name="cell">The window stands below this cell, or above it where the screen ends.</param>
    public static void ShowTech(KzTalentTechType techType, UiRect cell) => inst.Show(techType, cell);

    public static void HideTech()
    {
        if (inst != null) inst.Hide();
    }

    public void Hide() => Object.IsOn = false;

    public void Show(KzTalentTechType techType, UiRect cell)
    {
        this.techType = techType;
        shownAt = Clock.RealNow;
        Object.IsOn = true;
        textName.Content = NameOf($"{techType}");
        textClassify.Content = TavoLocalization.GetUI("TalentTech_Classify_" + tech.classify);
        textDesc.Content = TavoLocalization.FormatCore("TalentTechDesc", $"{techType}",
            tech.value, tech.value2, tech.value3, tech.valueLevelUpAdd, tech.value2LevelUpAdd);
        ShowLevel();

        var window = Object.Rect;
        var middle = window.Parent.FromScreen(cell.Object.Position2);
        var step = (cell.Height + window.Height) / 2 + gap;
        var fitsBelow = middle.Y - step - window.Height / 2 >= window.Parent.Min.Y + margin;
        window.LocalPosition = middle + new Vector2(0, fitsBelow ? -step : step);
        ClampToWindow();
    }

    public void ClampToWindow()
    {
        var window = Object.Rect;
        var inset = new Vector2(margin);
        window.LocalPosition = Vector2.Clamp(window.LocalPosition, window.Parent.Min - window.Min + inset, window.Parent.Max - window.Max - inset);
    }

    static string NameOf(string talent) => TavoLocalization.GetCore("TalentTech", talent);

    void ShowLevel()
    {
        var level = KzWorldData.talentTech.GetTech(techType);
        textLevel.Content = $"{level}/{tech.maxLevel}";
        var isOpen = KzWorldData.talentTech.IsTechEnable(techType);
        var hasPoints = KzWorldData.talentTech.techPointLeft > 0;
        textFront.Color = isOpen && (hasPoints || level == tech.maxLevel) ? Palette.Green : Palette.Red;
        textFront.Content = !isOpen ? Prerequisite()
            : level == tech.maxLevel ? KzUIUtils.Msg("MaxLevelLimit")
            : hasPoints ? TavoLocalization.GetUI("TalentTechClickAgainToAdd") : KzUIUtils.Msg("NoEnoughTalentTechPoint");
    }

    string Prerequisite() => tech.front.StartsWith("Classify")
        ? TavoLocalization.FormatUI("TalentTech_Front_" + tech.front, tech.frontParam)
        : TavoLocalization.FormatUI("TalentTech_Front", tech.frontParam, NameOf(tech.front));

    protected override void Frame()
    {
        if (Clock.RealNow - shownAt > armingTime && IsPointerTouchButNotOnButton()) Hide();
        else ShowLevel();
    }

    public bool IsPointerTouchButNotOnButton() =>
        Input.Touches.Any(touch => touch.Phase == TouchPhase.Began && !Pointer.HitsAt(touch.Position).Exists(hit => hit.Name == $"{techType}"));
}
