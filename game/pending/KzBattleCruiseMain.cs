namespace Lampwarden.Game;

public class KzBattleCruiseMain
{
    public static KzBattleCruiseMain instance { get; set; }
    public void Quit() { }
}
