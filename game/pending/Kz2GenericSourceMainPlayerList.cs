namespace Lampwarden.Game;

public class Kz2GenericSourceMainPlayerList : Kz2GenericSourceList;
