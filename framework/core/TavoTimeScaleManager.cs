using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Whether the game stands still for everybody: missiles, areas and the release of units look here.</summary>
public static class TavoGlobal
{
    public static bool pause;
}

/// <summary>A wish for the time scale or the pause; it counts until it is given back.</summary>
public abstract class Wish<T>
{
    internal T value;

    /// <summary>The wish was given back while a newer one was in force.</summary>
    public bool cancel { get; internal set; }
}

public sealed class TavoTimeScaleSetting : Wish<float>
{
    public float timeScale => value;
}

public sealed class TavoPauseSetting : Wish<bool>
{
    public bool pause => value;
}

/// <summary>
/// Dialogs, guide steps and overlays slow or stop the game at the same time and let go in any order. The newest wish
/// counts; without any, the speed that the player has chosen.
/// </summary>
public static class TavoTimeScaleManager
{
    static readonly Wishes<float, TavoTimeScaleSetting> wishes = new(scale => Clock.Scale = scale, 1);

    public static float gameTimeScale { get => wishes.Basis; set => wishes.Basis = value; }

    /// <summary>Forgets all wishes; giving them back later changes nothing.</summary>
    public static void Clear(float gameTimeScale) => wishes.Clear(gameTimeScale);
    public static TavoTimeScaleSetting Set(float timeScale) => wishes.Add(timeScale);
    public static TavoTimeScaleSetting Pause() => wishes.Add(0);

    /// <summary>Gives a wish back. False while a newer one is in force.</summary>
    public static bool Unset(TavoTimeScaleSetting setting) => wishes.Remove(setting);
    public static bool Resume(TavoTimeScaleSetting setting) => wishes.Remove(setting);
}

/// <summary>The same for the pause of the whole game, <see cref="TavoGlobal.pause"/>.</summary>
public static class TavoPauseManager
{
    static readonly Wishes<bool, TavoPauseSetting> wishes = new(pause => TavoGlobal.pause = pause, false);

    public static bool gamePause { get => wishes.Basis; set => wishes.Basis = value; }

    public static void Clear(bool pause) => wishes.Clear(pause);
    public static TavoPauseSetting Set(bool pause) => wishes.Add(pause);
    public static TavoPauseSetting Pause() => wishes.Add(true);
    public static bool Unset(TavoPauseSetting setting) => wishes.Remove(setting);
    public static bool Resume(TavoPauseSetting setting) => wishes.Remove(setting);
}

sealed class Wishes<T, TWish>(Action<T> apply, T basis) where TWish : Wish<T>, new()
{
    readonly Stack<TWish> stack = [];

    public T Basis
    {
        get => basis;
        set
        {
            basis = value;
            Apply();
        }
    }

    public void Clear(T newBasis)
    {
        stack.Clear();
        Basis = newBasis;
    }

    public TWish Add(T value)
    {
        var wish = new TWish { value = value };
        stack.Push(wish);
        apply(value);
        return wish;
    }

    public bool Remove(TWish wish)
    {
        if (stack.Count == 0) return true;
        if (stack.Peek() == wish)
        {
            stack.Pop();
            Apply();
            return true;
        }
        if (stack.Contains(wish)) wish.cancel = true;
        return false;
    }

    void Apply()
    {
        while (stack.Count > 0 && stack.Peek().cancel) stack.Pop();
        apply(stack.Count > 0 ? stack.Peek().value : basis);
    }
}
