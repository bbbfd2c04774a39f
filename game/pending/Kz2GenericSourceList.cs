namespace Lampwarden.Game;

public class Kz2GenericSourceList
{
    public void Load(PlayerData player) { }
    public void Recalc() { }
    public void Clear() { }
}
