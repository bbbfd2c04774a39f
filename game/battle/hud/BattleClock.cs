using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Shows how long the battle has lasted. In the last minute before its limit it blinks.</summary>
[Needs(typeof(Text))]
public class BattleClock : Component
{
    const int lastSeconds = 60;
    const float blinkTime = 0.2f;
    static readonly Color red = new(1, 0, 0), yellow = new(1, 0.92156863f, 0.015686275f), green = new(0, 1, 0);

    /// <summary>False in a battle that may last as long as it likes.</summary>
    public bool hasLimit = true;

    int secondsShown = -1;

    protected override void Frame()
    {
        var text = Get<Text>();
        var seconds = (int)KzBattle.gameTimer;
        var isRunningOut = hasLimit && KzBattle.gameTime - seconds <= lastSeconds;
        text.Color = isRunningOut ? Color.Lerp(red, yellow, Maths.PingPong(Clock.Now, blinkTime) / blinkTime) : green;
        if (seconds != secondsShown) text.Content = $"{seconds / 60}:{seconds % 60:00}";
        secondsShown = seconds;
    }
}
