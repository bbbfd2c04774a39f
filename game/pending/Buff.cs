namespace Lampwarden.Game;

public class Buff;
