using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>How the rows of friends, messages, mails and ranks come and go.</summary>
static class ListRows
{
    public static void Grow(SceneObject row)
    {
        Tween.Kill(row);
        row.LocalScale = Vector2.Zero;
        row.ScaleTo(1, 0.125f).OnRealTime().Tag(row);
    }

    /// <summary>Takes a row away. Its place in the list is free at once.</summary>
    public static void Destroy(SceneObject row)
    {
        row.IsOn = false;
        row.Destroy();
    }

    public static void DestroyAll(SceneObject list)
    {
        foreach (var row in list.Children) Destroy(row);
    }
}
