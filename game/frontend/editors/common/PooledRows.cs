using Lampwarden.Engine;
using Lampwarden.Framework;

namespace Lampwarden.Game;

/// <summary>The children of a list, taken from the scene's pool and given back there.</summary>
public static class PooledRows
{
    public static T Add<T>(SceneObject list, Template template) where T : class => TavoInstancePool.AddTo(list, template).Get<T>();

    public static void Clear(SceneObject list)
    {
        TavoInstancePool.Init(null);
        foreach (var row in list.Children) TavoInstancePool.Free(row);
    }
}
