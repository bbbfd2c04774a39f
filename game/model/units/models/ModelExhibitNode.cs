using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>The place far out of sight where preview ships wait, through all scenes.</summary>
public class ModelExhibitNode : Component
{
    public static SceneObject nodeInvisible { get; private set; }
    public static ModelExhibitNode instance { get; private set; }

    public static void Init()
    {
        if (nodeInvisible != null) return;
        nodeInvisible = new SceneObject("ModelExhibitInvisible") { Position = new Vector3(20000, 20000, 0) };
        instance = nodeInvisible.Add<ModelExhibitNode>();
        Scene.Keep(nodeInvisible);
    }

    public static void Clear()
    {
        if (nodeInvisible != null) nodeInvisible.Destroy();
    }
}
