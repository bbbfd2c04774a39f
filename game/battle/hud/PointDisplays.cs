using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Shows a number from the player's purse, and draws itself anew only when that changes.</summary>
public abstract class PointDisplay<T> : Component where T : struct, IEquatable<T>
{
    T? shown;

    protected abstract T Read(Kz2PlayerBuilding purse);
    protected abstract void Show(T value);

    protected override void Frame()
    {
        if (LaunchHud.current == null) return;
        var value = Read(LaunchHud.current.player0Building);
        if (shown is { } old && old.Equals(value)) return;
        shown = value;
        Show(value);
    }
}

public class Kz2BattleLeftPointText : PointDisplay<int>
{
    protected override int Read(Kz2PlayerBuilding purse) => purse.point;
    protected override void Show(int points) => Get<Text>().Content = points.ToString();
}

public class Kz2BattleSkillPointText : Kz2BattleLeftPointText
{
    protected override int Read(Kz2PlayerBuilding purse) => purse.skillPoint;
}

/// <summary>A pip for every build point; its children are the pips.</summary>
public class Kz2BattleLeftPointGrid : PointDisplay<int>
{
    protected override int Read(Kz2PlayerBuilding purse) => purse.point;

    protected override void Show(int points)
    {
        for (var i = 0; i < Object.ChildCount; i++) Object.Child(i).IsOn = i < points;
    }
}

/// <summary>The skill points that ships hold, then those that are free.</summary>
public class Kz2BattleSkillPointGrid : PointDisplay<(int Held, int Usable)>
{
    public Color colorUserable, colorHold;

    protected override (int Held, int Usable) Read(Kz2PlayerBuilding purse) => (purse.skillPointHold, purse.skillPoint);

    protected override void Show((int Held, int Usable) points)
    {
        for (var i = 0; i < Object.ChildCount; i++)
        {
            var pip = Object.Child(i);
            pip.IsOn = i < points.Held + points.Usable;
            pip.Get<Image>().Color = i < points.Held ? colorHold : colorUserable;
        }
    }
}

/// <summary>The faster build points come, the more strokes.</summary>
public class Kz2BattleBuildPointRecoverText : PointDisplay<int>
{
    protected const int strokes = 36;

    protected override int Read(Kz2PlayerBuilding purse) =>
        (int)((purse.recoverSpeed + purse.techRecoverSpeedAdd + purse.captureRecoverSpeedAdd + purse.buffRecoverSpeedAdd) / 2.5f * strokes);

    protected override void Show(int count) => Get<Text>().Content = new string('|', Math.Max(count, 0));
}

public class Kz2BattleSkillPointRecoverText : Kz2BattleBuildPointRecoverText
{
    protected override int Read(Kz2PlayerBuilding purse)
    {
        var rate = purse.skillRecoverSpeed + purse.techSkillRecoverSpeedAdd + purse.captureSkillRecoverSpeedAdd + purse.buffSkillRecoverSpeedAdd;
        return (int)(rate * strokes);
    }
}
