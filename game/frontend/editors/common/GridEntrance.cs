using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How a paged grid arrives with things of another kind: it fades in while its cells grow.</summary>
public static class GridEntrance
{
    public static void Play(CanvasGroup grid, Action<Action<int, SceneObject>> forEachCell)
    {
        Tween.Complete(grid);
        grid.Alpha = 0;
        grid.FadeTo(1, 0.2f).OnRealTime().Tag(grid);
        forEachCell((_, cell) =>
        {
            cell.LocalScale = Vector2.Zero;
            cell.ScaleTo(1, 0.3f).OnRealTime().Tag(grid);
        });
    }
}
