namespace Lampwarden.Game;

public abstract class EmptyUnit : Unit;
