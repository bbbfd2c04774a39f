using Lampwarden.Engine;

namespace Lampwarden.Game;

public class Kz2ChannelCapture : Component
{
    public enum Own { Player, Enemy, Neutral }

    public Own curOwn = Own.Neutral;
    public int captureLevel;
    // PENDING(lane)
}
