namespace Lampwarden.Game;

public class KzBattleMovieMain
{
    public static KzBattleMovieMain instance { get; set; }
    public void Quit() { }
}
