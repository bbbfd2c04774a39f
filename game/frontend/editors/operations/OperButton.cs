using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>Told after every click of an operation button of its panel: balances and levels may have changed.</summary>
public interface IOperButtonClickRefresh
{
    void MC_OperButtonClickRefresh();
}

/// <summary>A button that takes its icon, title, handlers and sounds from an <see cref="OperButtonInfo"/>.</summary>
public abstract class OperButtonBase : TavoNetButton, IOperButtonClickRefresh
{
    const string icons = "GUI/OperIcon/";
    const float priceHeight = 38;

    /// <summary>The folder below the common icons that holds the icons of this kind of button.</summary>
    protected virtual string iconFolder => "";
    protected abstract string TitleOf(string operation);

    /// <summary>The objects that are told after a click, with everything below them.</summary>
    protected abstract IEnumerable<SceneObject> refreshed { get; }

    protected void Show(OperButtonInfo info)
    {
        Object.Name = info.name;
        if (imageIcon != null) imageIcon.Sprite = Icon(iconFolder + info.name) ?? Icon(info.name);
        ShowWords(TitleOf(info.name), price: "");
        clickAudio = info.audioClick;
        errorAudio = info.audioError;
        errorMsg = "";
        ClickRspMode_No();

        if (info.onClickAsyncResult == null) AddListener(info.onClick + (_ => OnClickPostRefresh()), info.onCheck, KzUIUtils.ButtonClickError);
        else AddListener(info.onClick, info.onClickAsyncResult + ((_, _) => OnClickPostRefresh()), info.onCheck, KzUIUtils.ButtonClickError);
        UpdateState();
    }

    static Sprite Icon(string name) => Resources.Load<Sprite>(icons + name);

    /// <summary>What a click would buy now: money and the player's level may allow fewer levels than the button is named after.</summary>
    /// <returns>Why the button refuses, when it would buy the one level that the button beside it offers as well; else null.</returns>
    public string OfferLevels(int levels, string price)
    {
        const string one = "LevelUp";
        var repeats = levels == 1 && Name != one;
        if (levels < 1 || repeats) ShowWords(TitleOf(Name), "");
        else ShowWords(levels == 1 ? TitleOf(one) : TavoLocalization.FormatUIType("Default", "LevelsAdded", levels), price);
        return repeats ? KzUIUtils.Msg("OnlyOneLevel") : null;
    }

    void ShowWords(string title, string price)
    {
        if (textTitle != null) textTitle.Content = title;
        if (textTips != null) (textTips.Content, textTips.Rect.Height) = (price, price == "" ? 0 : priceHeight);
    }

    public void OnClickPostRefresh()
    {
        foreach (var target in refreshed.Where(target => target != null))
            target.Tell<IOperButtonClickRefresh, int>(0, static (receiver, _) => receiver.MC_OperButtonClickRefresh(), below: true);
    }

    public void MC_OperButtonClickRefresh() => UpdateState();
}

/// <summary>An operation button for windows whose operations need more than the panel to find what they act on.</summary>
public class OperButton : OperButtonBase
{
    [NotAuthored] public SceneObject parentWindow, srcObject;
    [NotAuthored] public object data1, data2, data3;

    protected override string TitleOf(string operation) => TavoLocalization.Get("OperButton", operation);
    protected override IEnumerable<SceneObject> refreshed => [parentWindow, srcObject];

    public void Show(SceneObject parentWindow, SceneObject srcObject, OperButtonInfo buttonInfo, object data1, object data2, object data3)
    {
        this.parentWindow = parentWindow;
        this.srcObject = srcObject;
        (this.data1, this.data2, this.data3) = (data1, data2, data3);
        Show(buttonInfo);
    }
}
