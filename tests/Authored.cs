using Lampwarden.Engine;

namespace Lampwarden.Tests;

static class Authored
{
    /// <summary>Adds a component whose fields are set before it wakes, as a content file sets them.</summary>
    public static T Add<T>(this SceneObject thing, Action<T> write) where T : Component, new()
    {
        thing.IsOn = false;
        var component = thing.Add<T>();
        write(component);
        thing.IsOn = true;
        return component;
    }
}
