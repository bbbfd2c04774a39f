namespace Lampwarden.Game;

public class Kz2GenericSource
{
    public string name;
}
