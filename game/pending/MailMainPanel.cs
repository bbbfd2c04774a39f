using Lampwarden.Engine;

namespace Lampwarden.Game;

public class MailMainPanel : Component
{
    public void Show() { }
}
