namespace Lampwarden.Game;

public class Effect : Lampwarden.Engine.Component
{
    public virtual void Play() { }
    public virtual void Stop() { }
}
