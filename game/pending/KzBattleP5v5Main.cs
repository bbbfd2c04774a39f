namespace Lampwarden.Game;

public class KzBattleP5v5Main
{
    public static KzBattleP5v5Main instance { get; set; }
    public void Quit() { }
}
