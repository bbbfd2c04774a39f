namespace Lampwarden.Game;

public class ChatPersonSessionManager
{
    public bool hasNewMsg => false;
}
