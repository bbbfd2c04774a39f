using Lampwarden.Engine;

namespace Lampwarden.Game;

public class QualityEffectManager : Component { public static void Get(SceneObject parent, int quality, int star) { } }
