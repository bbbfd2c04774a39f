using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>One of a row of buttons of which one is chosen: a layer, an item type, a filter.</summary>
[Needs(typeof(Button))]
public abstract class ChoiceButton : Component
{
    public SceneObject imageHighlight;
    public Image imageIcon;
    public Text textTitle;

    /// <summary>The opacity of the icon while another button is chosen; the title dims half as much.</summary>
    public float dimmed = 0.5f;

    public bool isChosen { get; private set; }

    protected abstract void OnClick();

    protected override void Created() => Get<Button>().Click += OnClick;

    protected void ShowChosen(bool chosen) => ShowChosen(chosen, dimmed);

    protected void ShowChosen(bool chosen, float otherwise)
    {
        isChosen = chosen;
        imageHighlight.IsOn = chosen;
        if (imageIcon != null) imageIcon.Alpha = chosen ? 1 : otherwise;
        if (textTitle != null) textTitle.Alpha = chosen ? 1 : (1 + otherwise) / 2;
    }
}
