using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Framework;

/// <summary>Things in a row or a grid, known by their names. No screen uses it at present.</summary>
public class KzGridItemPanel : Component
{
    public Template mpGridItemType;
    public SceneObject content;

    public SceneObject Add(string name)
    {
        var item = mpGridItemType.Copy(content);
        item.LocalScale = Vector2.One;
        item.Name = name;
        return item;
    }

    public void Delete(string unitName)
    {
        foreach (var item in content.Children)
            if (item.Name == unitName) item.Destroy();
    }
}
