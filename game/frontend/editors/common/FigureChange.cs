using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Beside one of a ship's figures: by how much it has just risen or fallen.</summary>
[Needs(typeof(Text))]
public class FigureChange : Component
{
    const float stayTime = 1.5f, fadeTime = 0.3f;

    public Color colorGain, colorLoss;

    Unit ship;
    int figure;

    /// <summary>Says nothing of another ship's figure, or of one that is no plain number.</summary>
    public void Follow(Unit unit, string value)
    {
        if (!int.TryParse(value, out var number)) return;
        if (unit != ship || !Object.IsActive) Clear();
        else if (number != figure) Show(number - figure);
        ship = unit;
        figure = number;
    }

    void Show(int change)
    {
        Tween.Kill(this);
        var text = Get<Text>();
        text.Content = $"{change:+0;-0}";
        text.Color = change > 0 ? colorGain : colorLoss;
        text.FadeTo(0, fadeTime).Delay(stayTime).OnRealTime().Tag(this);
    }

    void Clear()
    {
        Tween.Kill(this);
        Get<Text>().Content = "";
    }

    protected override void Disabled()
    {
        Clear();
        ship = null;
    }
}
