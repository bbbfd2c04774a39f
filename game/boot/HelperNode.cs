using System.Numerics;
using Lampwarden.Engine;

namespace Lampwarden.Game;

/// <summary>Carries whatever must go on while scenes come and go. It lies far away from all of them.</summary>
public class HelperNode : Component
{
    public static HelperNode instance;

    public static void Init()
    {
        if (instance != null) return;
        var holder = new SceneObject("HelperNode") { LocalPosition = new Vector3(20000, 20000, 0) };
        instance = holder.Add<HelperNode>();
        Scene.Keep(holder);
    }
}
