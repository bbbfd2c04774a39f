using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Sound, music, display and language. A new language is spoken from the next start on.</summary>
public class KzMsgBoxOption : ModalDialogMoveShow
{
    public DropDown dropdownLanguage;

    static List<TavoLocalization.LanguageSupport> languages => TavoLocalization.languageSupports;

    protected override void Created()
    {
        dropdownLanguage.Click += Feedback.Click;
        dropdownLanguage.ValueChanged += ChooseLanguage;
    }

    public override void Show()
    {
        base.Show();
        TavoPopupTextWindow.HideMsg();
        var panel = mainPanel.GetOrAdd<CanvasGroup>();
        panel.Interactable = false;
        Tween.After(0.25f, () => panel.Interactable = true).OnRealTime().Tag(this);
        dropdownLanguage.Options = languages.ConvertAll(language => language.desc);
        dropdownLanguage.SetSilently(Math.Max(0, languages.FindIndex(language => language.languageChoice == KzOption.languageChoice.value)));
    }

    void ChooseLanguage(int index)
    {
        Feedback.Click();
        KzOption.languageChoice.value = languages[index].languageChoice;
        KzUIUtils.PopText(dropdownLanguage, TavoLocalization.GetUI("Option", "LanguageResetApp"));
    }
}

/// <summary>Opens and closes the choice of how rich the picture is.</summary>
public static class KzMsgBoxDisplayEffectOption
{
    const string windowName = "MessageBoxDisplayEffectOption";

    public static void Show()
    {
        Hide();
        TavoModalDialogManager.ShowWindow(windowName);
    }

    public static void Hide() => TavoModalDialogManager.ExitWindow(windowName, ModalDialogExitCode.Close);
}
