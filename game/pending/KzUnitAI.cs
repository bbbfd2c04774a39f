using Lampwarden.Engine;

namespace Lampwarden.Game;

public class KzUnitAI : Component;
