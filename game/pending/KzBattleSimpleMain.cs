namespace Lampwarden.Game;

public class KzBattleSimpleMain
{
    public static KzBattleSimpleMain instance { get; set; }
    public void Quit() { }
}
