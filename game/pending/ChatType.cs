namespace Lampwarden.Game;

public enum ChatType { Person, Guild }
